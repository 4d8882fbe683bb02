#pragma once

#include <set>

#include "app/clubs/ClubScreenPresenter.h"
#include "app/competitions/IMissionsService.h"
#include "app/competitions/missions/ActiveObjective.h"
#include "contracts/clubs/Club.h"
#include "contracts/leagues/Leaderboard.h"
#include "contracts/leagues/League.h"
#include "framework/mvp/BindableProperty.h"
#include "games/catalogue/GameTile.h"

namespace Veltro {

namespace Analytics {
class IAnalyticsModel;
}
namespace Prefabs::Views {
class MissionItemProperties;
}

struct MissionItemDecorator {
  ActiveObjective ActiveMissionObjective;
  std::int32_t Index = 0;
};
using IMissionItemDecorator = const MissionItemDecorator;

// What the club's home and the popup with its missions share: they load the club with its league, list
// missions, and pay what those have brought.
class ClubMissionsPresenter : public ClubScreenPresenter {
 public:
  using Row = Lumen::Handle<Prefabs::Views::MissionItemProperties>;
  using Prizes = List<Ref<IUncollectedReward>>;

  Trigger<Ref<IGameTile>> GameSelected;
  Trigger<> BackToLobby;
  Trigger<Prizes> ShowLeagueReward;
  Trigger<Prizes> ShowTournamentReward;

  Event<> MissionsItemsLoading;
  Event<> MissionsItemsLoaded;  // or what there was before, if they couldn't be had
  Event<Row> MissionRewardCollected;
  Event<> SeasonRewardsCollected;
  Event<> LeagueLoaded;

  Ref<IClubObject> ClubInfo;
  Ref<ILeague> League;
  Ref<LeaguesClient::ILeaderboard> Leaderboard;

  void Initialize() override;
  void OnEnterState() override { ReloadElements(); }
  void OnStartState() override;

  IBindableProperty<bool>& UiEnabled();
  DateTime CurrentServerTime();
  const std::vector<Ref<IMissionItemDecorator>>& MissionsItems() const { return missionsItems_; }
  virtual bool HasPlayButton(const DataContracts::Missions::IMission&) { return true; }

  void LoadMissions();  // joins one that is under way
  void TriggerOpenClubMissions() { LoadMissions(); }
  void TriggerBackToLobby() { BackToLobby.Fire(); }
  void LoadGameFromMission(std::optional<std::int32_t> gameId);  // the lobby, if it isn't on offer
  void SendMissionsAnalyticsEvent();
  std::string GetMissionObjectiveLocalisedDescription(const Text& description);

  // The first one that can be collected, or none.
  Ref<IReward> AreAnyRewardsToCollect(const List<Ref<IReward>>& rewards);
  void CollectReward(const Ref<IReward>& reward, const Row& row);
  bool IsCollecting() const { return isCollecting_; }

  // What was earned by missions that the screen doesn't list.
  bool CheckSeasonUncollectedRewards();
  std::int64_t AmountSeasonUncollectedRewards() const;
  void CollectSeasonUncollectedRewards();

 protected:
  // In the order of the screen. What the listed missions pay has to be told to Know.
  virtual std::vector<ActiveObjective> ListMissions(
      const List<Ref<DataContracts::Missions::IMission>>& missions) = 0;
  virtual Ref<Promise<>> Collect(const List<Ref<IReward>>& seasonRewards) = 0;
  virtual void OnClubInfoUpdated() {}
  virtual void OnLeaderboardUpdated() {}
  virtual void OnLeagueClubsUpdated() {}

  void LogWithClub(void (Analytics::IAnalyticsModel::*event)(std::int32_t clubId));  // if there is one

  void ForgetKnownRewards() { knownRewards_.clear(); }
  void Know(const List<Ref<IReward>>& rewards);
  void ReloadElements();

 private:
  void NextSeasonStarted(const Ref<ILeague>& league);
  void AnnouncePrizes();
  void UpdateMissions();
  void TellMissions();
  // One collection at a time; what is tapped meanwhile is ignored.
  void CollectOnce(const std::function<Ref<Promise<>>()>& collect,
                   const std::function<void()>& whenCollected);

  bool isLoading_ = false;
  bool isCollecting_ = false;
  std::vector<Ref<IMissionItemDecorator>> missionsItems_;
  std::set<std::int32_t> knownRewards_;
  std::vector<Ref<IReward>> seasonUncollectedRewards_;
};

}  // namespace Veltro
