/*
 * Runs the board on a small popup built from a template, with a fake missions service in place of
 * the backend. A test first sets which rewards wait, then connects the board and calls Show, which
 * loads the missions and dispatches the answers by hand. The results are read back from the
 * widgets in the order of the screen. One test covers order, progress and countdown, the other a
 * mission with two rewards.
 */
#include "app/clubs/missions/MissionBoard.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/clubs/missions/MissionItem.h"
#include "app/clubs/missions/MissionsPopup.h"
#include "app/competitions/missions/TestMissions.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "games/locale/LocaleModel.h"
#include "lumen/ui/PlainLabel.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// The empty override keeps the base's own start-up from running.
class MissionBoardTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {}
};

class MissionBoardModels final : public TestModels {
 public:
  // Shared with the tests, which set its Waiting to the ids of the rewards that can be collected
  // and dispatch its answers.
  const Ref<TestMissions> Missions = MakeRef<TestMissions>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    Context->Register<IMissionsService>(ServiceType::Public, Missions);
    AddModel<MissionBoardTexts>();
  }
};

// Lists them as the backend does.
class ListedMissions final : public ClubMissionsPresenter {
  std::vector<ActiveObjective> ListMissions(
      const List<Ref<DataContracts::Missions::IMission>>& missions) override {
    return MissionsObjectiveHelper::InitializeMissionList(missions, nullptr);
  }
  // Not needed here: the tests raise MissionRewardCollected themselves instead of going through
  // CollectReward.
  Ref<Promise<>> Collect(const List<Ref<IReward>>&) override { return nullptr; }
};

class MissionBoardTest : public testing::Test {
 protected:
  MissionBoardTest() { models->Get<IModel>(); }  // which makes them

  // Holds the widgets that the board uses without a check. The animator of the season rewards is
  // left out, as the board tests for it before use.
  static Ref<Lumen::Template> Popup() {
    // The animation's rootParent is the row itself, and OnCollectedMission looks for the
    // MissionItemView on the object it is handed.
    const std::string row =
        Part("MissionListItem", "Prefabs.Views.MissionItemProperties",
             {Each("Lumen.PlainLabel", "ObjectiveUnselectedText ObjectiveSelectedText"),
              Each("Lumen.Label",
                   "MissionPercentageText MissionPercentageSelectedText MissionCollectText PlayText "
                   "CompletedText SelectedCompletedText CloseToExpire MissionExpired"),
              Each("Lumen.Button", "MissionCollectButton MissionSelectButton PlayButton"),
              Each("Lumen.RectTransform",
                   "MissionProgressBar MissionExpiredProgressBar MissionCompletedProgressBar "
                   "CompletedMission SelectedBackground HardLevel ButtonsContainer"),
              R"({"name": "CollectMissionAnimation", "components": [{"class": "Lumen.Animator"},
                  {"class": "ClubMissionCollectAnimation", "Animator": "#MissionListItem/CollectMissionAnimation",
                   "rootParent": "#MissionListItem"}]})"});
    return Design(
        "Prefabs.Popups.MissionsPopupProperties",
        {row, Each("Lumen.Button", "MissionsUncollectedRewardsButton"),
         Each("Lumen.Label",
              "MissionsUncollectedRewardsCoinText MissionTimerText MissionCoinText NoMissionsText "
              "NoMissionsBannerText MissionsBannerCoinDescriptionText MissionsCompletedBannerText"),
         Each("Lumen.RectTransform",
              "ClubMissionsContentTransform SeasonMissionsUncollectedRewardsParent MissionsBannerParent "
              "MissionsTimerParent MissionCompleteTicker")});
  }

  // The load has to be under way before the answers are dispatched: first the rewards, then the
  // missions.
  void Show(const std::string& missions) {
    presenter->LoadMissions();
    models->Missions->Rewards->Dispatch();
    models->Missions->Missions->Dispatch(Read<MissionsData>(missions));
  }
  Lumen::Handle<Lumen::Object> List() const { return screen->Find("ClubMissionsContentTransform"); }
  // Gives one text for each row from top to bottom, such as "A 75%, selected". The percentage
  // comes from the unselected label, which Fill sets whether or not the row is selected.
  std::vector<std::string> Rows() const {
    std::vector<std::string> rows;
    for (const auto& row : List()->Children()) {
      rows.push_back(row->Find("ObjectiveUnselectedText")->Get<Lumen::PlainLabel>()->Text() + " " +
                     TextOf(row, "MissionPercentageText") +
                     (row->Find("SelectedBackground")->Active() ? ", selected" : ""));
    }
    return rows;
  }

  // Members are made from top to bottom, so the screen is there before the presenter is added to
  // it. The board comes last and is therefore destroyed first.
  TestClock clock;
  Lumen::Handle<MissionBoardModels> models = Lumen::Object::Make("Models")->Add<MissionBoardModels>();
  Lumen::Handle<Lumen::Object> screen = Lumen::Instantiate(Popup());
  Lumen::Handle<ListedMissions> presenter = screen->Add<ListedMissions>();
  MissionBoard board;
};

TEST_F(MissionBoardTest, WhatCanBeCollectedComesFirst) {
  // The end lies 26 hours, 3 minutes and 4 seconds ahead. The target is 4 for each mission, and
  // doubled braces stand for single ones in the format.
  const auto mission = [&](const char* name, const char* status, std::int64_t value, std::int32_t reward) {
    const DateTime end = clock.UtcNow() + TimeSpan::FromSeconds(((24 + 2) * 60 + 3) * 60 + 4);
    return Format(R"({{"end_time": {0}, "objectives": [{{"description": "{1}", "status": "{2}",
                       "targets": [{{"value": {3}, "target_value": 4}}], {4}}}]}})",
                  end.UnixSeconds(), name, status, value, Pays({reward}));
  };
  // These are the rewards of B and D. One mission is in progress and the other completed, so both
  // kinds of waiting row are covered.
  models->Missions->Waiting = {2, 4};
  board.Connect(*presenter, &*presenter,
                MissionBoardWidgets::Of(*screen->Get<Prefabs::Popups::MissionsPopupProperties>()));
  Show(Format(R"({{"missions": [{0}, {1}, {2}, {3}]}})", mission("A", "in_progress", 3, 1),
              mission("B", "in_progress", 1, 2) /* done in another club */, mission("C", "in_progress", 5, 3),
              mission("D", "completed", 4, 4)));
  // A is placed first, B goes above it, C goes to index 1 below B, and D goes to the top. A has 3
  // of 4, which is 75%. C's 5 of 4 stops at 100%, and B shows 100% despite 1 of 4 because its
  // reward waits.
  EXPECT_THAT(Rows(), ElementsAre("D 100%, selected", "B 100%", "C 100%", "A 75%"));

  // The fourth row is A. Selecting it moves the mark but leaves the order as it was.
  Press(List()->ChildAt(3), "MissionSelectButton");
  EXPECT_THAT(Rows(), ElementsAre("D 100%", "B 100%", "C 100%", "A 75%, selected"));
  // The 26 hours are split into one day and two hours.
  EXPECT_EQ(TextOf(screen, "MissionTimerText"), "01:02:03:04");
}

TEST_F(MissionBoardTest, AMissionIsDoneWhenNothingIsLeftToCollect) {
  models->Missions->Waiting = {1, 2};
  board.Connect(*presenter, &*presenter,
                MissionBoardWidgets::Of(*screen->Get<Prefabs::Popups::MissionsPopupProperties>()));
  Show(R"({"missions": [{"objectives": [{"status": "completed", "rewards": [
      {"id": 1, "type": "coins", "value": 500}, {"id": 2, "type": "coins", "value": 700}]}]}]})");
  // Looks the row up each time, because a rebuilt list has a new one in its place.
  const auto isDone = [this] { return List()->ChildAt(0)->Find("CompletedMission")->Active(); };
  // Plays one collection through. What is left has to be set before the animation ends, as that is
  // when the board asks whether another reward waits.
  const auto collect = [this](std::set<std::int32_t> left) {
    const auto row = List()->ChildAt(0);
    models->Missions->Waiting = std::move(left);
    presenter->MissionRewardCollected.Raise(row->Get<Prefabs::Views::MissionItemProperties>());
    EXPECT_FALSE(row->Find("MissionCollectButton")->Get<Lumen::Button>()->Interactable());
    // Ends the animation by hand, which leads to OnCollectedMission.
    row->Find("CollectMissionAnimation")->Get<ClubMissionCollectAnimation>()->AnimationComplete();
  };
  // Both rewards wait, and the first one gives the amount.
  EXPECT_EQ(TextOf(screen, "MissionCoinText"), "500");
  // Reward 2 is still waiting, so the list is rebuilt: the mission isn't marked as done and the
  // banner moves on to 700.
  collect({2});
  EXPECT_FALSE(isDone());
  EXPECT_EQ(TextOf(screen, "MissionCoinText"), "700");
  // With nothing left the same row is marked as completed without a rebuild.
  collect({});
  EXPECT_TRUE(isDone());
}

}  // namespace
}  // namespace Veltro
