/*
 * Tells the player about her removal and asks the backend to clear the flag behind it. A click
 * runs Press, which locks the button and calls RemoveUser on the presenter. The presenter fires
 * Completed in the continuation of that request, not when it is sent.
 */
#include "app/lobby/messages/UserRemovedFromClubScreen.h"

#include "app/clubs/IUserFlagsModel.h"
#include "core/promises/EndOf.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::UserRemovedFromClubProperties, (PrefabBehaviour),
         (TitleText, MessageText, ButtonText, ButtonArea, CloseButton))
DESCRIBE(UserRemovedFromClubPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(UserRemovedFromClubView, (UserRemovedFromClubView::Base), ())

// If the backend doesn't hear of it, she is told once more at the next start.
void UserRemovedFromClubPresenter::RemoveUser() {
  constexpr auto Patience = TimeSpan::FromSeconds(5);
  EndOf(Get<IUserFlagsModel>()->SetUserRemovedFromClub(false), Patience)->Then(this, [this] {
    Completed.Fire();
  });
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
  // Locked before the request goes out, so a second click while it is under way can't send
  // another.
  Prefab()->CloseButton->SetInteractable(false);
  Presenter()->RemoveUser();
}

}  // namespace Veltro
