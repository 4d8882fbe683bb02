/*
 * Puts a presenter's missions on a screen, whichever screen that is. MissionBoardWidgets::Of
 * gathers the widgets from the screen's own properties, and Connect ties them to the presenter and
 * to a host component. From then on the presenter's events drive the board: a load fills the rows,
 * a tap selects one for the banner, and a collection animates its row.
 */
#pragma once

#include "app/clubs/ClubRows.h"
#include "app/clubs/missions/MissionItem.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

// The widgets of a screen that lists missions.
struct MissionBoardWidgets {
  // List is the parent that the rows are put under, and Row is the prefab they are made from.
  Lumen::Handle<Lumen::Object> List, Row, Banner, Timer, CompleteTicker, SeasonRewards;
  Lumen::Handle<Lumen::Label> NoMissions, NoMissionsBanner, Description, Completed, TimeLeft, Coins,
      SeasonCoins;
  Lumen::Handle<Lumen::Button> CollectSeasonRewards;
  Lumen::Handle<Lumen::Animator> SeasonRewardsAnimator;
  // Only some screens have these.
  Lumen::Handle<Lumen::Object> NotificationIcon = {}, Loading = {};

  // Works for any properties class that has fields with these names, so screens need no common
  // base.
  template <class Properties>
  static MissionBoardWidgets Of(const Properties& screen) {
    MissionBoardWidgets widgets{.List = &screen.ClubMissionsContentTransform->Owner(),
                                .Row = screen.MissionListItem,
                                .Banner = screen.MissionsBannerParent,
                                .Timer = screen.MissionsTimerParent,
                                .CompleteTicker = screen.MissionCompleteTicker,
                                .SeasonRewards = screen.SeasonMissionsUncollectedRewardsParent,
                                .NoMissions = screen.NoMissionsText,
                                .NoMissionsBanner = screen.NoMissionsBannerText,
                                .Description = screen.MissionsBannerCoinDescriptionText,
                                .Completed = screen.MissionsCompletedBannerText,
                                .TimeLeft = screen.MissionTimerText,
                                .Coins = screen.MissionCoinText,
                                .SeasonCoins = screen.MissionsUncollectedRewardsCoinText,
                                .CollectSeasonRewards = screen.MissionsUncollectedRewardsButton,
                                .SeasonRewardsAnimator = screen.SeasonUncollectedRewardsAnimator};
    // Checked at compile time, so a screen without the icon still compiles and leaves both handles
    // empty. The check covers only the icon: a screen that has it must have Loading too.
    if constexpr (requires { screen.ClubMissionsNotificationIcon; }) {
      widgets.NotificationIcon = screen.ClubMissionsNotificationIcon;
      widgets.Loading = screen.Loading;
    }
    return widgets;
  }
};

// A list of missions with a banner about the chosen one. First come those whose reward waits, then the
// others, last the completed ones.
class MissionBoard : public Tracked {
 public:
  // The host runs the countdown.
  void Connect(Lumen::Component& host, const Lumen::Handle<ClubMissionsPresenter>& presenter,
               MissionBoardWidgets widgets);

  void CollectSeasonRewards();  // the button's press

 private:
  using Row = Lumen::Handle<MissionItemView>;

  void OnMissionsItemsLoading();
  void OnMissionsItemsLoaded();
  // Runs when the presenter has collected the reward; it starts the animation, whose end calls
  // OnCollectedMission.
  void OnMissionsItemCollected(const ClubMissionsPresenter::Row& row);
  void OnCollectedMission(const Lumen::Handle<Lumen::Object>& row);

  // Sets up a new row and moves it to its place. Relies on waitingRewards_ counting the rows
  // filled before it.
  void Fill(const Row& row, const IMissionItemDecorator& mission);
  void Select(const Row& row);
  void Play(const DataContracts::Missions::IMission& mission);
  void CheckSeasonRewards();
  void ShowNotificationIcon();
  Lumen::Routine CountDown(DateTime end);

  // Has to be set by Connect before a row is selected, since Select starts and stops the countdown
  // on it.
  Lumen::Handle<Lumen::Component> host_;
  Lumen::Handle<ClubMissionsPresenter> presenter_;
  MissionBoardWidgets widgets_;
  ClubRows<MissionItemView, IMissionItemDecorator> rows_;
  // Also the index at which a mission in progress is inserted, so it must match the number of such
  // rows at the top.
  std::int32_t waitingRewards_ = 0;  // rows that can be collected
  // The countdown of the selected mission, replaced with each selection.
  Lumen::RoutineHandle countdown_;
};

}  // namespace Veltro
