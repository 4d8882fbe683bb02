/*
 * Asks whether to leave the application and passes the answer on: yes goes straight to
 * IApplicationModel, no fires Closed through Dismiss. The texts depend on no payload, so
 * Initialize sets them, while the clicks are bound at each entry to the state.
 */
#include "app/lobby/messages/ExitApplicationScreen.h"

#include "framework/app/IApplicationModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::ExitApplicationProperties, (PrefabBehaviour),
         (Message, YesText, NoText, YesButton, NoButton))
DESCRIBE(ExitApplicationPresenter, (PresenterBehaviour), (Closed, QuitApplication, Dismiss))
DESCRIBE(ExitApplicationView, (ExitApplicationView::Base), ())

void ExitApplicationPresenter::QuitApplication() { Get<IApplicationModel>()->QuitApplication(); }

void ExitApplicationView::Initialize() {
  Prefab()->Message->SetText(Translate(TranslationKeys::POPUP_EXIT_APPLICATION_MESSAGE));
  Prefab()->YesText->SetText(Translate(TranslationKeys::POPUP_EXIT_APPLICATION_YES_BUTTON));
  Prefab()->NoText->SetText(Translate(TranslationKeys::POPUP_EXIT_APPLICATION_NO_BUTTON));
}

void ExitApplicationView::OnEnterState() {
  // Quitting does not fire Closed, so a listener to that trigger hears only of a refusal.
  Prefab()->YesButton->Clicked.Add(Entered(), Presenter().Get(), &ExitApplicationPresenter::QuitApplication);
  Prefab()->NoButton->Clicked.Add(Entered(), Presenter().Get(), &ExitApplicationPresenter::Dismiss);
}

}  // namespace Veltro
