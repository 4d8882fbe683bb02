/*
 * Shows the errors waiting in IErrorModel one after the other in a single popup. The presenter
 * puts the error it peeks at into a bindable property, the view listens and redraws, and a press
 * leads back to Dismiss, which shows the next error or ends the popup.
 */
#include "app/lobby/messages/ErrorScreen.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::ErrorProperties, (PrefabBehaviour),
         (TitleText, MessageText, ButtonText, ButtonArea, Button))
DESCRIBE(ErrorPresenter, (PresenterBehaviour), (Dismiss))
DESCRIBE(ErrorView, (ErrorView::Base), ())

void ErrorPresenter::Initialize() {
  errors_ = Get<IErrorModel>();
  errors_->NotifyErrorDisplayed();
  ShowError();
}

void ErrorPresenter::ShowError() { currentError_.Set(errors_->Peek()); }

void ErrorPresenter::Dismiss() {
  errors_->Pop();
  if (errors_->Any()) return ShowError();
  errors_->Clear();
  errors_->NotifyErrorDismissed();  // before a callback can lead to the next popup
  errors_->Enable();
  // The property still holds the error just popped, as no other took its place, so only the
  // callbacks of the last one shown are run.
  for (const Listener<>& callBack : currentError_.Value()->CallBack()) callBack();
}

void ErrorView::Initialize() {
  Prefab()->Button->SetInteractable(false);
  Prefab()->Button->Clicked.Add(this, &ErrorView::Press);
  Presenter()->CurrentError().AddListenerAndCallIt(this, &ErrorView::Show);
}

void ErrorView::Show(const Ref<const Error>& error) {
  if (!error) return;
  Prefab()->TitleText->SetText(Translate(error->Title));
  Prefab()->MessageText->SetText(Translate(error->Description));
  Prefab()->ButtonText->SetText(Translate(TranslationKeys::ERROR_BUTTON_OK));
  Prefab()->Button->SetInteractable(error->IsDismissable);
  Prefab()->ButtonArea->SetActive(error->IsDismissable);
}

void ErrorView::Press() {
  // Off before Dismiss, which may show the next error at once and turn the button on again; the
  // other way round that error would be stuck.
  Prefab()->Button->SetInteractable(false);
  Presenter()->Dismiss();
}

}  // namespace Veltro
