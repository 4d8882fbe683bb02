#include <gmock/gmock.h>

#include <csignal>

#include "games/kit/host/IPavexModel.h"
#include "lumen/web/TestPage.h"
#include "sandbox/services/world/GameServer.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

constexpr const char* Game = "Copper Canyon";

// A game that runs in a real browser, whose reels turn in real time.
class WebGameTest : public MachineTest {
 protected:
  WebGameTest() {
    sandbox->Backend().Change([](BackendWorld& world) { world.Keep<GameServerRules>().Speed = 20; });
  }

  // Which wins 250.
  void Spin() {
    sandbox->Backend().Change([](BackendWorld& world) {
      world.Keep<GameServerRules>().NextStops = {0, 0, 0, 0, 0};
    });
    PressSpin();
    Lumen::StepUntil([] { return Shown() != 100'000; });
    EXPECT_EQ(Shown(), 99'900);
  }
  // Up to where it is booked, but the page doesn't know.
  void SpinWithoutAnswer() {
    Play(Game, "100");
    sandbox->Network().Hold(Round);
    Spin();
    Lumen::StepUntil([&] { return Booked() != 100'000; });
  }
  // After an accident, when the game starts again.
  void ExpectRoundToBeShown() {
    EXPECT_EQ(Shown(), 100'150);
    const std::size_t rounds = Calls(Round);
    Play(Game, "100");
    Lumen::StepUntil([&] { return Calls("/gs/seen") == 1; });
    GoHome();
    EXPECT_EQ(Calls(Round), rounds);
    EXPECT_EQ(Shown(), 100'150);
    EXPECT_EQ(Booked(), 100'150);
  }

  // Since the servers were started.
  std::ptrdiff_t Downloads() {
    return std::ranges::count_if(sandbox->Network().Requests("/files/engine/*"), [](const auto& request) {
      return request.Target.find("/resources/") != std::string::npos;
    });
  }

  static constexpr const char* Round = "/gs/spin";
};

TEST_F(WebGameTest, ADayInTheCanyon) {
  Play(Game, "100");
  EXPECT_EQ(Downloads(), 2) << "a manifest and a pack";
  EXPECT_EQ(Shown(), 100'000);
  Picture("Copper Canyon, at rest");
  sandbox->Network().Hold(Round);
  Spin();
  Picture("Copper Canyon, turning");
  sandbox->Network().Release(Round);
  Lumen::StepUntil([] { return Shown() != 99'900; });
  EXPECT_EQ(Shown(), 100'150);
  Picture("Copper Canyon, winning");
  Lumen::StepUntil([&] { return Calls("/gs/seen") == 1; });
  GoHome();
  EXPECT_EQ(Booked(), 100'150);
  EXPECT_EQ(Calls(Round), 1);
  EXPECT_EQ(Calls("/api/process_spin"), 0);

  Play(Game, "100");
  EXPECT_EQ(Downloads(), 2);
  StartAgain();
  EXPECT_EQ(Shown(), 100'150);
  Play(Game, "100");
  EXPECT_EQ(Downloads(), 0);
}

TEST_F(WebGameTest, ALostAnswerIsAskedForAgain) {
  std::vector<std::string> told;
  Get<IPavexModel>()->ConnectionDropped.Add([&](const auto&) { told.emplace_back("dropped"); });
  Get<IPavexModel>()->ConnectionRecovered.Add([&](const auto&) { told.emplace_back("recovered"); });
  Play(Game, "100");
  sandbox->Network().CutNext(Round, 10);
  Spin();
  GoHome();
  EXPECT_THAT(told, testing::ElementsAre("dropped", "recovered"));
  EXPECT_EQ(Calls(Round), 2);
  EXPECT_EQ(Shown(), 100'150);
  EXPECT_EQ(Booked(), 100'150);
}

TEST_F(WebGameTest, AnAnswerWithoutARoundEndsTheGame) {
  Play(Game, "100");
  sandbox->Network().AnswerNext(Round, {200, "{}"});
  PressSpin();
  RestartByError();
  EXPECT_EQ(Shown(), 100'000);
}

TEST_F(WebGameTest, ARoundOutlivesItsPage) {
  SpinWithoutAnswer();
  kill(Lumen::FindBrowser(), SIGKILL);
  RestartByError();
  sandbox->Network().Release(Round);
  ExpectRoundToBeShown();
}

TEST_F(WebGameTest, ARoundOutlivesTheApp) {
  SpinWithoutAnswer();
  StartAgain();
  ExpectRoundToBeShown();
}

}  // namespace
}  // namespace Veltro
