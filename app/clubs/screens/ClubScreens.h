#pragma once

#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "framework/ui/animation/WidgetAnimations.h"

// Screens of a club with little on them but ways to others.
namespace Veltro {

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
  void RequestLeaveClub() { LeaveClub.Fire(); }
  std::vector<std::string> GetCurrentAdminMessages() const;
};

// With a drawer for what the admins have to say.
class ClubSettingsView final
    : public ViewBehaviour<ClubSettingsPresenter, Prefabs::Views::ClubSettingsProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  using Drawer = ClubSettngsMessagesAnimationState;

  void ToggleAdminMessages();
  void ClearAdminMessages();

  std::vector<Lumen::Handle<Lumen::Object>> messages_;
  Drawer drawer_ = Drawer::Opened;
  bool isMoving_ = false;
};

class InviteUserPresenter final : public PresenterBehaviour {
 public:
  Trigger<> Back;

  void GoBack() { Back.Fire(); }
};

class InviteUserView final : public ViewBehaviour<InviteUserPresenter, Prefabs::Views::InviteUserProperties> {
 public:
  void OnEnterState() override;
};

}  // namespace Veltro
