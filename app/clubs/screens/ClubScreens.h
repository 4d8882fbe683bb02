/*
 * Declares the wall, the settings and the invitation of a club, each as a holder of widgets, a
 * presenter and a view. Control runs one way: a button calls the view or the presenter, the
 * presenter fires a trigger, and whoever listens to that changes the screen. Beyond that, the
 * settings keep a list of message objects and the state of their drawer.
 */
#pragma once

#include "app/clubs/chat/ClubChatView.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

// Screens of a club with little on them but ways to others.
namespace Veltro::Prefabs::Views {

class ClubWallProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> ClubHomeButton, LobbyButton;
  Lumen::Handle<Prefabs::Views::ClubChatProperties> ClubChatProperties;
  Lumen::Handle<Lumen::Label> ChatButtonText;
  Lumen::Handle<AnimationBehaviour> ChatAnimationBehaviour;
};

class ClubSettingsProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> AdminMessagesButton, ClubAdminButton, ViewOtherClubsButton, LeaveClubButton,
      BackButton;
  Lumen::Handle<ClubSettingsMessagesAnimation> AdminMessagesAnimation;
  // The pattern for a message. It is copied for each one and isn't put into the list itself.
  Lumen::Handle<Lumen::Object> AdminMessagesGameObject;
  // The object that owns this becomes the parent of the copies.
  Lumen::Handle<Lumen::RectTransform> AdminMessagesScrollContent;
};

class InviteUserProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Button> BackButton, InviteUserButton;
  Lumen::Handle<Lumen::InputField> SpecificUserInputField;
  Lumen::Handle<Lumen::RectTransform> UserListContentTransform;
  Lumen::Handle<Lumen::Object> UserListItem;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro::Prefabs {

class AdminMessageBoxProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> MessageText;
};

class MemberItemProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> PlayerIcon;
  Lumen::Handle<Lumen::Label> PlayerInfo;
  Lumen::Handle<Lumen::Button> InviteButton;
};

}  // namespace Veltro::Prefabs

namespace Veltro {

// Holds no state. Each method fires one trigger, and where that leads is up to its listeners.
class ClubWallPresenter final : public PresenterBehaviour {
 public:
  Trigger<> BackToLobby;
  Trigger<> ClubHome;
  Trigger<> ClubAdmin;
  Trigger<> ClubSettings;
  Trigger<> HallOfFame;

  void TriggerBackToLobby() { BackToLobby.Fire(); }
  void TriggetClubHome() { ClubHome.Fire(); }
  void TriggerOpenClubAdmin() { ClubAdmin.Fire(); }
  void TriggerOpenClubSettings() { ClubSettings.Fire(); }
  void GoToHallOfFame() { HallOfFame.Fire(); }
};

// Its template may call the handlers that no button of the holder does.
class ClubWallView final : public ViewBehaviour<ClubWallPresenter, Prefabs::Views::ClubWallProperties> {
 public:
  // Binds the lobby and home buttons only.
  void Initialize() override;

  void OnLobbyButtonClicked() { Presenter()->TriggerBackToLobby(); }
  void OnClubHomeButtonClicked() { Presenter()->TriggetClubHome(); }
  void OnClubAdminButtonClicked() { Presenter()->TriggerOpenClubAdmin(); }
  void OnClubSettingsButtonClicked() { Presenter()->TriggerOpenClubSettings(); }
  void OnHallOfFameClicked() { Presenter()->GoToHallOfFame(); }
};

class ClubSettingsPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Closed;
  Trigger<> LeaveClub;

  void TriggerClosed() { Closed.Fire(); }
  // Only passes the wish on. The club is left, if at all, by whoever listens to LeaveClub.
  void RequestLeaveClub() { LeaveClub.Fire(); }
  // Builds a new list at every call, so the result can be kept or changed freely.
  std::vector<std::string> GetCurrentAdminMessages() const;
};

// With a drawer for what the admins have to say.
class ClubSettingsView final
    : public ViewBehaviour<ClubSettingsPresenter, Prefabs::Views::ClubSettingsProperties> {
 public:
  void Initialize() override;
  // Lists the messages anew, so it may run any number of times. The buttons are bound in
  // Initialize instead, and thus not once more with each visit.
  void OnEnterState() override;

 private:
  using Drawer = ClubSettngsMessagesAnimationState;

  void ToggleAdminMessages();
  void ClearAdminMessages();

  // The copies made for the present visit. The view has to destroy them itself, which it does at
  // the next entry.
  std::vector<Lumen::Handle<Lumen::Object>> messages_;
  // Where the drawer last came to rest. It starts as opened, so the prefab has to start that way
  // too, and the first press closes it.
  Drawer drawer_ = Drawer::Opened;
  // True from a press until the animation reports its end. If that report never came, the drawer
  // would take no further presses.
  bool isMoving_ = false;
};

class InviteUserPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Back;

  void GoBack() { Back.Fire(); }
};

class InviteUserView final : public ViewBehaviour<InviteUserPresenter, Prefabs::Views::InviteUserProperties> {
 public:
  // Binds the back button for the length of a visit, so that it does nothing after the state is
  // left.
  void OnEnterState() override;
};

}  // namespace Veltro
