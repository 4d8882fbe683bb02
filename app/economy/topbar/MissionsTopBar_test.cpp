/*
 * Plays the backend, the push channel and the clock for the missions bar and reads its title and
 * percentage back from the widgets. Open() builds the bar, Receive() answers its requests, Push()
 * sends progress for a club and Pass() lets time go by. Json() writes the objectives for both
 * answers and pushes, so the same name gives the same instance id and a push finds its row.
 * Requests stay open until a test answers them, which makes the time before an answer visible too.
 */
#include "app/economy/topbar/MissionsTopBar.h"

#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "app/competitions/missions/MissionsModel.h"
#include "app/competitions/missions/TestMissions.h"
#include "app/lobby/TestScreens.h"
#include "framework/app/TestModels.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "games/catalogue/TestGameSession.h"
#include "games/kit/game/TestPavexGame.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/locale/LocaleModel.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

// The club and the push channel in one model: Push() publishes here what the presenter has
// subscribed to.
class OurClub final : public Model, public TestClubsModel, public virtual IFayeDispatcherModel {
 public:
  const Ref<ClubsClient::Club> Ours = MakeRef<ClubsClient::Club>();

  Ref<ClubsClient::IClub> Club() const override { return Ours; }

 private:
  RouterCollection& Routers() override { return routers_; }

  RouterCollection routers_;
};

class MissionHost final : public TestPavexModel {
 public:
  // Null until a test sets it, so the bar is in the lobby by default.
  Ref<IPavexGame> Game;
  Ref<IPavexGame> CurrentGame() const override { return Game; }
};

class MissionTexts final : public Norvik::LocaleModel {
  void Initialize() override {
    locale_ = {{"NOT_LOCALISED", "{0}"}, {"MISSIONS_TOP_BAR_JOIN_CLUB", "Join a club"}};
  }
};

class MissionModels final : public TestModels {
 public:
  const Ref<TestMissions> Missions = MakeRef<TestMissions>();

 private:
  void CreateModels() override {
    TestModels::CreateModels();
    // The presenter gets its service from the context, not from the models, so it is registered
    // there.
    Context->Register<IMissionsService>(ServiceType::Public, Missions);
    AddModel<MissionTexts>();
    AddModel<OurClub>();
    AddModel<MissionHost>();
    AddModel<MissionsModel>();
  }
};

class MissionsTopBarTest : public testing::Test {
 protected:
  struct Objective {
    const char* Name;
    // 999 makes 99.9 percent, and 2000 goes beyond the target.
    std::int64_t Value;  // of 1000
    const char* Status = "in_progress";
  };

  // The club's id is 7 unless a test says otherwise, and Push() has to name the same one to be
  // heard. An empty id means no club.
  void Open(std::optional<std::int32_t> club = 7) {
    models->Get<OurClub>()->Ours->Id = club;
    bar = ShowScreen(R"({"name": "Missions",
      "components": [{"class": "Prefabs.Components.TopBar.MissionsTopBarProperties"}], "children": [
        {"name": "NoClubJoinNowText", "components": [{"class": "Lumen.Label"}]},
        {"name": "ViewSelector", "components": [{"class": "ActiveViewSelector"}], "children": [
          {"name": "MissionsWidget", "components": [
            {"class": "Prefabs.Components.MissionsWidgetTopBarProperties"}], "children": [
            {"name": "MissionProgressText", "components": [{"class": "Lumen.Label"}]},
            {"name": "MissionWidgetButton", "components": [{"class": "Lumen.Button"}]},
            {"name": "MissionTitleTextContainer", "components": [
              {"class": "Lumen.RectTransform", "AnchorMax": [0, 0], "SizeDelta": [200, 20]}], "children": [
              {"name": "MissionTitleText", "components": [{"class": "Lumen.PlainLabel"}]}]},
            {"name": "ProgressBar", "components": [{"class": "GradientImage"}], "children": [
              {"name": "MissionProgressFillTransform"}]},
            {"name": "MissionWidgetAnimation", "components": [{"class": "SwitcherAnimation"}], "children": [
              {"name": "Animator", "components": [{"class": "Lumen.Animator"}]}]}]},
          {"name": "NoClub"}]}]})");
  }
  static std::string Json(const std::vector<Objective>& objectives) {
    std::string items;
    for (const Objective& objective : objectives) {
      // Doubled braces come out as single ones. The name serves as the description, which becomes
      // the title, and with "/1" as the id.
      items += Format(R"({0}{{"instance_id": "{1}/1", "description": "{1}", "status": "{2}",
                             "targets": [{{"value": {3}, "target_value": 1000}}]}})",
                      items.empty() ? "" : ", ", objective.Name, objective.Status, objective.Value);
    }
    return "[" + items + "]";
  }
  // A mission for each.
  void Receive(const std::vector<Objective>& objectives, DateTime end = {}) {
    // The presenter asks for the missions only after this answer, so the two have to be dispatched
    // in this order.
    models->Missions->Rewards->Dispatch();
    const auto answer = MakeRef<MissionsData>();
    std::vector<Ref<DataContracts::Missions::IMission>> missions;
    const auto json = KeptJson::Parse(Json(objectives));
    for (const JsonValue item : json->EachItem()) {
      const auto mission = MakeRef<DataContracts::Missions::Mission>();
      mission->EndTime = end;
      // One objective in each mission, so each name becomes one row.
      mission->Objectives = MakeList<Ref<IMissionObjective>>({ToObject<MissionObjective>(item)});
      missions.push_back(mission);
    }
    answer->Missions = MakeList(std::move(missions));
    models->Missions->Missions->Dispatch(answer);
  }
  void Push(std::int32_t club, const std::vector<Objective>& objectives) {
    const auto json =
        KeptJson::Parse(Format(R"({{"club_id": {0}, "objectives": {1}}})", club, Json(objectives)));
    models->Get<OurClub>()->Publish<IMissionProgressUpdate>(ToObject<MissionProgressUpdate>(*json));
  }
  std::string Shown() const {
    const std::string widget = "ViewSelector/MissionsWidget/";
    return TextOf(bar, widget + "MissionTitleTextContainer/MissionTitleText") + " " +
           TextOf(bar, widget + "MissionProgressText");
  }
  static void Pass(int seconds) {
    // One step more than the seconds need: the cycle spends a frame on measuring the title before
    // it starts its five seconds. Pass(5) makes 51 steps, one for the frame and 50 for the pause,
    // and so ends just as the next mission appears.
    for (int i = 0; i < 10 * seconds + 1; ++i) Lumen::World::Step(.1);
  }

  Lumen::Handle<MissionModels> models = Lumen::Object::Make("Models")->Add<MissionModels>();
  Lumen::Handle<Lumen::Object> bar;
};

TEST_F(MissionsTopBarTest, MissionsTakeTurnsInTheLobby) {
  Open();
  EXPECT_EQ(Shown(), " ");
  Receive({{"a", 999}, {"b", 500}, {"c", 2000}});
  // The furthest comes first: 2000, then 999, then 500.
  EXPECT_EQ(Shown(), "c 100%");
  const auto& fill = bar->Find("ViewSelector/MissionsWidget/ProgressBar/MissionProgressFillTransform");
  EXPECT_EQ(fill->Rectangle().AnchorMax(), Lumen::Vector2(1, 1)) << "It stays within its bar";
  for (const char* next : {"a 99%", "b 50%", "c 100%"}) {
    Pass(5);
    EXPECT_EQ(Shown(), next);
  }

  // Another answer begins no second round beside the first.
  bar->Get<MissionsTopBarPresenter>()->ExitState();
  // Entering again sends a new request, which Receive() then answers with the second list.
  bar->Get<MissionsTopBarPresenter>()->EnterState();
  Receive({{"a", 300}, {"b", 200}, {"c", 100}});
  EXPECT_EQ(Shown(), "a 30%");
  Pass(5);
  EXPECT_EQ(Shown(), "b 20%");
  // Three seconds are less than a mission's turn. A cycle left over from the first answer could
  // change the title within them.
  Pass(3);
  EXPECT_EQ(Shown(), "b 20%");
}

TEST_F(MissionsTopBarTest, TheNextBarBeginsWithTheLastMissions) {
  Open();
  Receive({{"a", 500}, {"b", 400}});
  // Moves "b" ahead of "a", so the next bar can prove that it got the rows with their progress and
  // not as they were first received.
  Push(7, {{"b", 600}});
  bar->Get<MissionsTopBarPresenter>()->Dispose();
  Open();
  // No answer has been given to this bar yet; these are the rows that Dispose() has kept.
  EXPECT_EQ(Shown(), "b 60%");
  Receive({{"a", 700}});
  EXPECT_EQ(Shown(), "a 70%");
}

TEST_F(MissionsTopBarTest, ALongTitleIsShownToItsEnd) {
  Open();
  const auto widget = bar->Find("ViewSelector/MissionsWidget");
  // Wider than the container's 200, so the cycle waits for the ticker animation instead of the
  // five seconds.
  widget->Find("MissionTitleTextContainer/MissionTitleText")->Rectangle().SetSize({300, 20});
  Receive({{"a", 2}, {"b", 1}});
  Pass(20);
  // Four turns would have passed by now. The 2 of 1000 are cut off to 0%.
  EXPECT_EQ(Shown(), "a 0%");
  // Reports the end by hand, in place of an animation that has run through.
  widget->Find("MissionWidgetAnimation")
      ->Get<SwitcherAnimation>()
      ->AnimationComplete(SwitcherAnimationState::StartTitleAnimation);
  // The cycle looks at its flag once a frame, so it needs a step to go on.
  Lumen::World::Step(.1);
  EXPECT_EQ(Shown(), "b 0%");
}

TEST_F(MissionsTopBarTest, InAGameItsMissionStays) {
  const auto game = MakeRef<GameConfiguration>();
  const auto host = models->Get<MissionHost>();
  // The game's id is found only with both a running game and its session, so both are set.
  host->Session = SessionOf(game);
  host->Game = MakeRef<TestPavexGame>();
  Open();
  Receive({{"a", 500}, {"b", 400}});
  // Enough for two turns in the lobby.
  Pass(12);
  EXPECT_EQ(Shown(), "a 50%");
}

TEST_F(MissionsTopBarTest, PushesMoveTheMissionsOfThePlayersOwnClub) {
  Open();
  Push(7, {{"a", 900}});  // nothing is known of it yet
  Receive({{"a", 500}, {"b", 400}});
  // Another club's push: if it counted, "b" with 90% would come first.
  Push(8, {{"b", 900}});
  EXPECT_EQ(Shown(), "a 50%");
  Push(7, {{"b", 600}, {"unknown", 700}});
  EXPECT_EQ(Shown(), "b 60%");
  // "a" is full, so the new order waits two seconds and "b" stays in its place for now.
  Push(7, {{"a", 1000, "completed"}});  // the player first sees that
  EXPECT_EQ(Shown(), "b 60%");
  Pass(2);
  EXPECT_EQ(Shown(), "b 60%") << "What is done goes behind what isn't";
  // "a" is completed again, but "b" comes last in the push and isn't, so the bar is redrawn at
  // once.
  Push(7, {{"a", 1000, "completed"}, {"b", 700}});
  EXPECT_EQ(Shown(), "b 70%") << "The last one that moved decides";
}

TEST_F(MissionsTopBarTest, WhenMissionsEndTheNextAreAskedForUntilTheyCome) {
  TestClock clock;
  // One minute after the bar opens, so the missions end later than the first request.
  const DateTime midnight = clock.UtcNow() + TimeSpan::FromMinutes(1);
  Open();
  Receive({{"yesterday", 500}}, midnight);
  // A different object here later on is the sign that the bar has asked again.
  const auto first = models->Missions->Rewards;
  Pass(10);
  EXPECT_EQ(models->Missions->Rewards, first);
  clock.Advance(TimeSpan::FromMinutes(2));
  // The check is made once in each round, so this has to be longer than one turn of five seconds.
  Pass(6);
  const auto second = models->Missions->Rewards;
  EXPECT_NE(second, first);
  // The answer still has the old end, which now lies before the latest request. No minute has
  // passed since then, so the bar keeps quiet.
  Receive({{"still yesterday", 500}}, midnight);
  Pass(10);
  EXPECT_EQ(models->Missions->Rewards, second);

  // Now the minute is over, and the same old end leads to a third request.
  clock.Advance(TimeSpan::FromMinutes(1));
  Pass(6);
  const auto third = models->Missions->Rewards;
  EXPECT_NE(third, second);
  Receive({{"today", 500}}, midnight + TimeSpan::FromDays(1));
  // Well past the pause, but the new mission ends a day later, so nothing is due.
  clock.Advance(TimeSpan::FromMinutes(2));
  Pass(10);
  EXPECT_EQ(models->Missions->Rewards, third);
  EXPECT_EQ(Shown(), "today 50%");
}

TEST_F(MissionsTopBarTest, WithoutAClubThePlayerIsAskedToJoinOne) {
  const auto isAsked = [&] {
    return bar->Find("ViewSelector/NoClub")->Active() && !bar->Find("ViewSelector/MissionsWidget")->Active();
  };
  Open({});
  EXPECT_TRUE(isAsked());
  EXPECT_EQ(TextOf(bar, "NoClubJoinNowText"), "Join a club");

  Open();
  EXPECT_FALSE(isAsked());
  models->Get<OurClub>()->Ours->Id = {};
  // The view looks at the club again when this event is raised; removing the id alone changes
  // nothing on the screen.
  models->Get<OurClub>()->ClubChanged.Raise();
  EXPECT_TRUE(isAsked());
}

}  // namespace
}  // namespace Veltro
