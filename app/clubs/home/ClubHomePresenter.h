/*
 * Declares the presenter behind the home of a club, built on the one for club missions. The
 * private overrides are the points where the base class hands over new data or asks for missions
 * and rewards. Results are kept in public lists and announced by events, while triggers ask for
 * other screens and popups.
 */
#pragma once

#include "app/clubs/ClubsUserProfile.h"
#include "app/clubs/IClubsModel.h"
#include "app/clubs/missions/ClubMissionsPresenter.h"
#include "app/clubs/rows/ClubMember.h"
#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/views/LeagueClub.h"
#include "contracts/bonuses/UnscheduledBonus.h"
#include "contracts/campaigns/CrmTarget.h"

namespace Veltro {

struct ChatPrivilegeUpdate;

// The home of the player's club: its members in their tournament, the table of its league, and the missions
// to which all members add.
class ClubHomePresenter final : public ClubMissionsPresenter {
 public:
  Trigger<> OpenClubAdmin;
  Trigger<PlayerInfoWithContext> OpenPlayerProfile;
  Trigger<Ref<IClubParticipationBonus>> ShowClubParticipationBonus;
  Trigger<> ShowPayoutsPopup;
  Trigger<> ShowLeaguePayoutsPopup;
  Trigger<> ShowLeagueProgress;

  // Raised at the end of UpdateMembers, so it comes later than the club data itself.
  Event<> ClubInfoLoaded;  // and with it the members
  Event<> LeaderboardLoaded;
  // Not raised when the leaderboard or its participants are missing, though LeagueClubItems has
  // been replaced by then.
  Event<> LeagueClubsUpdated;

  // Cleared and refilled at each update, so don't hold on to positions or iterators across
  // ClubInfoLoaded.
  std::vector<Ref<IClubMemberDecorator>> MembersItems;
  std::vector<Ref<ILeagueClubDecorator>> LeagueClubItems;  // in the order of rank

  void Initialize() override;
  void OnStartState() override;
  void Dispose() override;

  Lumen::Handle<IClubsModel> ClubsModel() { return Get<IClubsModel>(); }
  Lumen::Handle<ILeaguesModel> LeaguesModel() { return Get<ILeaguesModel>(); }
  bool ShowRoundStandings();
  std::int64_t CurrentLeaguePoints();
  bool CurrentMemberHasPoints();
  bool IsCurrentClub(std::optional<std::int64_t> clubId);
  CrmUiElementType GetCrmUiElementType();
  void ResetCrmUiElementType();

  // Goes through OpenProfile instead of firing directly as the triggers below do.
  void TriggerOpenPlayerProfile(const PlayerInfoWithContext& player) {
    OpenProfile(OpenPlayerProfile, player);
  }
  void TriggerOpenClubAdmin() { OpenClubAdmin.Fire(); }
  void TriggerLeagueProgress() { ShowLeagueProgress.Fire(); }
  void TriggerPayoutsPopup();
  void TriggerLeaguePayoutsPopup();

  void LogLeagueTabEnteredEvent();
  void SendLeaderboardFindMeAnalyticsEvent();
  void SendLeaguesClubFindMeAnalyticsEvent();

 private:
  std::vector<ActiveObjective> ListMissions(
      const List<Ref<DataContracts::Missions::IMission>>& missions) override;
  Ref<Promise<>> Collect(const List<Ref<IReward>>& seasonRewards) override;
  void OnClubInfoUpdated() override;
  // Rebuilds no list of its own and just passes the news on.
  void OnLeaderboardUpdated() override { LeaderboardLoaded.Raise(); }
  void OnLeagueClubsUpdated() override;

  void UpdateMembers();
  void OnBonuses(const List<Ref<IBonus>>& bonuses);
  // Called when the club arrives, when bonuses arrive and when the state starts. Calling it
  // repeatedly is fine, as a bonus equal to the last one told is held back.
  void TellClubParticipation();
  void OnChatPrivelegeUpdate(const Ref<const ChatPrivilegeUpdate>& update);

  // The last bonus handed to the trigger, null until there has been one. It is compared as a Ref.
  Ref<IClubParticipationBonus> toldBonus_;
};

}  // namespace Veltro
