/*
 * Fills the title and message labels from translations and hands the quit call on to the
 * application model.
 */
#include "app/lobby/messages/UserBlockedScreen.h"

#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::UserBlockedProperties, (PrefabBehaviour), (TitleText, MessageText))
DESCRIBE(UserBlockedPresenter, (PresenterBehaviour), (ApplicationQuit))
DESCRIBE(UserBlockedView, (UserBlockedView::Base), ())

void UserBlockedPresenter::ApplicationQuit() { Get<IApplicationModel>()->QuitApplication(); }

void UserBlockedView::Initialize() {
  Prefab()->TitleText->SetText(Translate(TranslationKeys::POPUP_USER_BLOCKED_HEADER));
  // The presenter reads through its payload here, so SetPayload must have run with a non-null
  // status before this.
  Prefab()->MessageText->SetText(
      Translate(TranslationKeys::POPUP_USER_BLOCKED_MESSAGE, Presenter()->UserBlockedMessage()));
}

}  // namespace Veltro
