#pragma once

#include <vector>

#include "app/competitions/ILeaguesModel.h"
#include "app/competitions/views/LeagueClub.h"
#include "app/lobby/widgets/ClubWidgets.h"
#include "core/promises/PromiseChain.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "lumen/scene/Routine.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

// The small table in games: the player's club in the round of its league, between its neighbours.
namespace Veltro::Prefabs::Views {

class LeaguesLeaderboardWidgetProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> RoundText, RoundTimeLeft, ToNextRoundTimeLeft;
  Lumen::Handle<Lumen::Object> RoundTimerParent, NextRoundTimerParent;
  Lumen::Handle<ChangeLeaderboardRankingsAnimation> ChangeRankingsAnimation;
  std::vector<Lumen::Handle<LeagueClubProperties>> WidgetLeaguesClubProperties;
  Lumen::Handle<Lumen::Button> ShowWidget;
};

}  // namespace Veltro::Prefabs::Views

namespace Veltro {

// How the table moves when the club has another place. The ends of the table have ways of their own.
enum class LeaderboardAnimationRanking : std::int32_t { Up, UpTop, Down, DownBottom };

class LeaguesLeaderboardWidgetPresenter final : public ClubWidgetPresenter {
 public:
  Ref<ILeague> League;
  std::int32_t MyPosition = 0;                             // from 1; 0 while the club isn't in the table
  std::vector<Ref<ILeagueClubDecorator>> LeagueClubItems;  // in the order of rank

  Event<LeaderboardAnimationRanking> StartAnimatingRanking;
  Event<std::int64_t> UpdatePoints;
  Event<> LeagueClubsUpdated;
  Event<> LeaderboardLoaded;
  Event<> LeagueLoaded;

  void Initialize() override;

  bool HasClub() { return IsInClub(); }
  bool HasLeaderboard();
  DateTime CurrentServerTime();
  bool IsOwn(const ILeagueClubDecorator& club);

  void ReloadElements();
  Ref<Promise<>> LoadLeaderboard();
  Ref<Promise<>> UpdateLeagueClubs();
  void LoadComplete();
  LeaderboardAnimationRanking GetTypeAnimation(std::int64_t oldRank, std::int64_t newRank) const;
  void PromiseLoadFailed(const Failure& failure);

 private:
  void OnParticipantStatusUpdated(const Ref<IParticipantStatus>& status);
  void OnLeagueUpdated(const Ref<ILeague>& league);
  void Load(const PromiseStep& leaderboard);
  void ShowMove(std::int64_t oldRank);
  void BuildTable();

  Ref<Promise<>> table_;                 // the last one that was asked for
  Ref<IParticipantStatus> laterStatus_;  // came meanwhile
};

class LeaguesLeaderboardWidgetView final
    : public ViewBehaviour<LeaguesLeaderboardWidgetPresenter,
                           Prefabs::Views::LeaguesLeaderboardWidgetProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void EachFrame() override;

  bool HasTable() const { return Presenter()->HasClub() && Presenter()->HasLeaderboard(); }
  void ShowOrHide();
  void ShowHideWidget();
  void PopulateLeagueClubs();
  void SetLeagueClubProperties(const ILeagueClubDecorator& club,
                               const Prefabs::Views::LeagueClubProperties& row, bool isOwn);
  void ShowPoints(std::int64_t points);
  void AnimateRanking(LeaderboardAnimationRanking move);
  void FollowTime();
  Lumen::Routine ShowSeasonTimeLeft();
  void ShowTime();

  Lumen::RoutineHandle showSeasonTimeLeft_;
  bool hasRoom_ = true;  // beside the reels
  bool isFolded_ = false;
  std::int32_t myPositionIndex_ = -1;  // the own row, -1 without one
};

}  // namespace Veltro
