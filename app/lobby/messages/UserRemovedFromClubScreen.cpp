#include "app/lobby/messages/UserRemovedFromClubScreen.h"

#include "app/clubs/IUserFlagsModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::UserRemovedFromClubProperties, (PrefabBehaviour),
         (TitleText, MessageText, ButtonText, ButtonArea, CloseButton))
DESCRIBE(UserRemovedFromClubPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(UserRemovedFromClubView, (UserRemovedFromClubView::Base), ())

void UserRemovedFromClubPresenter::RemoveUser() {
  Get<IUserFlagsModel>()
      ->SetUserRemovedFromClub(false)
      ->Then(this, [this] { Completed.Fire(); })
      // Nobody handles this one, so the player reads that something went wrong, and the app starts anew.
      ->Fail(this,
             [](const Failure& why) { throw Exception("The removal from the club stays unread", why); });
}

void UserRemovedFromClubView::Initialize() {
  Prefab()->CloseButton->Clicked.Add(this, &UserRemovedFromClubView::Press);
}

void UserRemovedFromClubView::OnEnterState() {
  Prefab()->TitleText->SetText(Translate(TranslationKeys::POPUP_REMOVED_FROM_CLUB_TITLE));
  Prefab()->MessageText->SetText(Translate(TranslationKeys::POPUP_REMOVED_FROM_CLUB_MESSAGE));
  Prefab()->ButtonText->SetText(Translate(TranslationKeys::POPUP_REMOVED_FROM_CLUB_BUTTON));
}

void UserRemovedFromClubView::Press() {
  Prefab()->CloseButton->SetInteractable(false);
  Presenter()->RemoveUser();
}

}  // namespace Veltro
