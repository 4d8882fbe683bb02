/*
 * Joins the buttons of the wall, the settings and the invitation to their presenters' triggers.
 * Listeners added in Initialize last as long as their owner, those tied to Entered() as long as
 * the visit. The settings also list messages anew on each entry and move a drawer, where drawer_
 * and isMoving_ keep track of the animation.
 */
#include "app/clubs/screens/ClubScreens.h"

#include "base/Classes.h"
#include "lumen/assets/Template.h"

namespace Veltro {

DESCRIBE(Prefabs::Views::ClubWallProperties, (PrefabBehaviour),
         (ClubHomeButton, LobbyButton, ClubChatProperties, ChatButtonText, ChatAnimationBehaviour))
DESCRIBE(Prefabs::Views::ClubSettingsProperties, (PrefabBehaviour),
         (AdminMessagesButton, ClubAdminButton, ViewOtherClubsButton, LeaveClubButton, BackButton,
          AdminMessagesAnimation, AdminMessagesGameObject, AdminMessagesScrollContent))
DESCRIBE(Prefabs::Views::InviteUserProperties, (PrefabBehaviour),
         (BackButton, InviteUserButton, SpecificUserInputField, UserListContentTransform, UserListItem))
DESCRIBE(Prefabs::AdminMessageBoxProperties, (PrefabBehaviour), (MessageText))
DESCRIBE(Prefabs::MemberItemProperties, (PrefabBehaviour), (PlayerIcon, PlayerInfo, InviteButton))
DESCRIBE(ClubWallPresenter, (PresenterBehaviour),
         (BackToLobby, ClubHome, ClubAdmin, ClubSettings, HallOfFame, TriggerBackToLobby, TriggetClubHome,
          TriggerOpenClubAdmin, TriggerOpenClubSettings, GoToHallOfFame))
DESCRIBE(ClubWallView, (ClubWallView::Base),
         (OnLobbyButtonClicked, OnClubHomeButtonClicked, OnClubAdminButtonClicked,
          OnClubSettingsButtonClicked, OnHallOfFameClicked))
DESCRIBE(ClubSettingsPresenter, (PresenterBehaviour), (Closed, LeaveClub, TriggerClosed, RequestLeaveClub))
DESCRIBE(ClubSettingsView, (ClubSettingsView::Base), ())
DESCRIBE(InviteUserPresenter, (PresenterBehaviour), (Back, GoBack))
DESCRIBE(InviteUserView, (InviteUserView::Base), ())

// ---- The wall

void ClubWallView::Initialize() {
  // Bound to the view, so these buttons do nothing once it is destroyed.
  Prefab()->LobbyButton->Clicked.Add(this, &ClubWallView::OnLobbyButtonClicked);
  Prefab()->ClubHomeButton->Clicked.Add(this, &ClubWallView::OnClubHomeButtonClicked);
}

// ---- The settings

// Only their number is shown so far.
std::vector<std::string> ClubSettingsPresenter::GetCurrentAdminMessages() const {
  return {"Message 1", "Message 2", "Message 3", "Message 4"};
}

void ClubSettingsView::Initialize() {
  // Goes straight to the presenter, which must therefore exist by the time of Initialize.
  Prefab()->BackButton->Clicked.Add(Presenter().Get(), &ClubSettingsPresenter::TriggerClosed);
  Prefab()->AdminMessagesButton->Clicked.Add(this, &ClubSettingsView::ToggleAdminMessages);
}

void ClubSettingsView::OnEnterState() {
  // Copies from the last visit go first; otherwise a second entry would show eight messages
  // instead of four.
  ClearAdminMessages();
  for (std::size_t i = 0; i < Presenter()->GetCurrentAdminMessages().size(); ++i) {
    const auto message = Lumen::Instantiate(Prefab()->AdminMessagesGameObject);
    // Kept before the check below, so that a copy without a message box is destroyed with the
    // others, although it never gets into the list.
    messages_.push_back(message);
    if (!message->Get<Prefabs::AdminMessageBoxProperties>()) continue;
    message->SetParent(&Prefab()->AdminMessagesScrollContent->Owner(), Lumen::Object::Keep::LocalPlacement);
  }
}

void ClubSettingsView::ClearAdminMessages() {
  // The member is emptied before anything is destroyed. Copies that are already gone are skipped.
  for (const auto& message : std::exchange(messages_, {})) {
    if (message) message->Destroy();
  }
}

void ClubSettingsView::ToggleAdminMessages() {
  // Reads the flag and sets it in one step: the first press goes on, and further ones are dropped
  // until the animation has ended.
  if (std::exchange(isMoving_, true)) return;
  const Drawer way = drawer_ == Drawer::Closed ? Drawer::Opened : Drawer::Closed;
  const auto animation = Prefab()->AdminMessagesAnimation;
  // Added before the animation is played, so that even an immediate end would be heard.
  animation->AddListener(way, this, [this, animation, way] {
    animation->RemoveListener(way);
    // The drawer counts as moved only at the end. Until then drawer_ holds the state it left.
    drawer_ = way;
    isMoving_ = false;
  });
  animation->PlayAnimation(way);
}

// ---- The invitation

void InviteUserView::OnEnterState() {
  Prefab()->BackButton->Clicked.Add(Entered(), [this] { Presenter()->GoBack(); });
}

}  // namespace Veltro
