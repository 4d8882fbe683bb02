#pragma once

#include "app/clubs/ClubScreenPresenter.h"
#include "app/clubs/IClubsModel.h"
#include "app/clubs/rows/ClubMember.h"
#include "app/lobby/messages/ConfirmationScreen.h"

namespace Veltro {

// Where a club's owner and admins manage its members.
class ClubAdminPresenter final : public ClubScreenPresenter {
 public:
  Trigger<> BackToLobby;
  Trigger<> BackToClubHome;
  Trigger<> BackToEditClub;
  Trigger<PlayerInfoWithContext> OpenPlayerProfile;
  Trigger<ConfirmationDetails> ConfirmationPopup;

  Event<> ClubMembersUpdated;
  std::vector<Ref<IClubMemberDecorator>> MembersItems;

  void OnEnterState() override;

  bool ShowRoundStandings();
  IBindableProperty<bool>& UIEnabled();
  void EnableUI();

  // Without a value for who isn't a member.
  std::optional<Roles> CurrentPlayerRole();
  std::optional<Roles> PlayerRole(std::int32_t userId);

  void GetClubMembers();  // from the backend
  void UpdateMembers();   // as they are known
  void UpdateRole(Roles role, std::optional<std::int32_t> memberId);
  void RemoveMember(std::optional<std::int32_t> memberId);  // if the player confirms it

  void TriggerOpenPlayerProfile(const PlayerInfoWithContext& player) {
    OpenProfile(OpenPlayerProfile, player);
  }
  void GoBackToLobby() { BackToLobby.Fire(); }
  void GoBackToClubHome() { BackToClubHome.Fire(); }
  void GoBackToEditClub() { BackToEditClub.Fire(); }

 private:
  void ReloadClubMembers();

  bool shouldReloadClubMembers_ = false;
  std::optional<Tracked> reading_;  // of the members. It ends with a change, which its answers don't know yet
};

}  // namespace Veltro
