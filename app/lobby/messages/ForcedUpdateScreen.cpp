/*
 * Tells the player that this version must be updated, with the message from the version data, and
 * opens the upgrade address on a press. SetPayload has to come before Initialize, which already
 * reads the message through Version().
 */
#include "app/lobby/messages/ForcedUpdateScreen.h"

#include "base/Classes.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/App.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::ForceUpdateProperties, (PrefabBehaviour),
         (HeaderText, MainText, UpdateButtonText, UpdateButton))
DESCRIBE(ForcedUpdatePresenter, (PresenterBehaviour), ())
DESCRIBE(ForcedUpdateView, (ForcedUpdateView::Base), ())

void ForcedUpdatePresenter::GoToUpgradeUrlLink() { Lumen::App::OpenUrl(version_->UpgradeUrl.value_or("")); }

void ForcedUpdateView::Initialize() {
  Prefab()->HeaderText->SetText(Translate(TranslationKeys::POPUP_FORCE_UPDATE_HEADER));
  Prefab()->MainText->SetText(
      Translate(TranslationKeys::POPUP_FORCE_UPDATE_MESSAGE, Presenter()->Version()->Message));
  Prefab()->UpdateButtonText->SetText(Translate(TranslationKeys::POPUP_FORCE_UPDATE_CONFIRM_BUTTON));
}

void ForcedUpdateView::OnEnterState() {
  // Nothing here closes the popup or turns the button off, so it can be pressed again after the
  // player comes back from the page.
  Prefab()->UpdateButton->Clicked.Add(Entered(), Presenter().Get(),
                                      &ForcedUpdatePresenter::GoToUpgradeUrlLink);
}

}  // namespace Veltro
