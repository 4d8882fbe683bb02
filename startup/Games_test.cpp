#include <gmock/gmock.h>

#include <cstdlib>

#include "app/economy/IWalletModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/mvp/IModelLocator.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"
#include "games/kit/native/PavexMethod.h"
#include "games/kit/native/PavexPlatformAndroid.h"
#include "lumen/drawing/Texture.h"
#include "lumen/ui/Label.h"
#include "sandbox/services/BackendServer.h"
#include "startup/AppTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class GamesTest : public AppTest {
 protected:
  template <class T>
  static Lumen::Handle<T> Get() {
    return Lumen::World::Find<IModelLocator>()->Get<T>();
  }

  static Lumen::Handle<Lumen::Object> FindButtonOf(const std::string& game) {
    for (const auto& button : Find("Screen/View_Lobby/Games/Scroller/ScrollerContents")->Children()) {
      if (button->GetBelow<Lumen::Label>()->Text() == game) return button;
    }
    throw Exception("The lobby doesn't offer " + game);
  }

  void Open(const std::string& game) {
    Wait(.1);  // until the list has got its places
    finger.Tap(FindButtonOf(game));
  }
  void Play(const std::string& game) {
    Open(game);
    Lumen::StepUntil([] { return Find("Screen/View_Game").operator bool(); });
    Wait(.3);  // it can be touched, and the monitor has gone
    Get<IPavexModel>()->SetGameSpeed(Speed);
  }
  void GoHome() {
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });  // between rounds
    const Lumen::Vector2 home = Lumen::TestFinger::MiddleOf(Find("Screen/View_Game/HomeButton/Button"));
    for (int press = 0; press < 2; ++press) {  // once more than needed
      finger.Down(home);
      finger.Up();
    }
    Lumen::StepUntil([] { return Find("Screen/View_Lobby").operator bool(); });
    EXPECT_FALSE(Find("Popup/Popup_ExitApplication"));
  }

  // Which symbol of each reel is to stop in the top row.
  static void SetNextNumbers(const std::string& numbers) {
    PavexPlatformAndroid().LumenHandleCall(std::string(PavexTestMethod::SetRandomNumbers.Name),
                                           "[true," + numbers + "]");
  }
  void PressSpin() {
    finger.Down({1080, 88});
    finger.Up();
  }

  static std::int64_t Shown() { return Get<IWalletModel>()->DisplayBalance().Value(); }
  std::int64_t Booked() {
    return sandbox->Backend().Change([](BackendWorld& world) { return world.Accounts[0].Balance; });
  }
  std::size_t Calls(const std::string& path) { return sandbox->Network().Requests(path).size(); }

  static constexpr float Speed = 10;
};

TEST_F(GamesTest, ADayAtTheMachine) {
  const auto downloads = [&] {
    return std::pair(Calls("/files/packages/harbour_lights.zip"), Calls("/files/packages/pavex.zip"));
  };
  Play("Harbour Lights");
  EXPECT_THAT(downloads(), testing::Pair(1, 1));
  EXPECT_EQ(Shown(), 100'000);

  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() != 100'000; });
  EXPECT_EQ(Shown(), 99'900);
  Lumen::StepUntil([] { return Shown() != 99'900; });
  EXPECT_EQ(Shown(), 100'220);
  EXPECT_EQ(Booked(), 100'220);
  EXPECT_EQ(Calls("/api/process_spin"), 1);

  GoHome();
  Play("Harbour Lights");
  EXPECT_THAT(downloads(), testing::Pair(1, 1));
  EXPECT_EQ(Shown(), 100'220);

  StartAgain();
  EXPECT_EQ(Shown(), 100'220);
}

// With PICTURES=folder in the environment, also writes what they look like.
TEST_F(GamesTest, EachMachineTurnsAndWins) {
  const auto save = [](const std::string& game, const std::string& moment) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::filesystem::create_directories(folder);
    Lumen::Screen::Capture()->SavePng(std::filesystem::path(folder) / (game + ", " + moment + ".png"));
  };
  const std::pair<std::string, std::string> machines[] = {{"Harbour Lights", "[0,0,0]"},
                                                          {"Clockwork Crown", "[7,19,10,14,15]"},
                                                          {"Orchard Row", "[8,18,5,16,9]"},
                                                          {"Paper Lanterns", "[4,13,16,7,0]"}};
  for (const auto& [game, wins] : machines) {
    Play(game);
    const std::int64_t before = Shown();
    save(game, "at rest");
    SetNextNumbers(wins);
    PressSpin();
    Lumen::StepUntil([&] { return Shown() < before; });
    save(game, "turning");
    Lumen::StepUntil([&] { return Shown() > before; });
    save(game, "winning");
    GoHome();
  }
}

TEST_F(GamesTest, ARestartWhileAGameLoadsLeavesRoomForTheNext) {
  WatchStates();
  Open("Harbour Lights");
  Lumen::StepUntil([] { return Get<IPavexModel>()->CurrentGame().operator bool(); });
  Get<IApplicationModel>()->RestartApplication();
  Lumen::StepUntil([&] { return !entered.empty() && entered.back() == "Lobby"; });
  Play("Orchard Row");
  EXPECT_THAT(entered,
              ElementsAre("GamePreloader", "ApplicationPreloader", "Lobby", "GamePreloader", "Game"));
}

TEST_F(GamesTest, APackageThatCannotBeHadIsToldAndTriedAgain) {
  const std::string package = "/files/packages/harbour_lights.zip";
  for (int attempt = 0; attempt < 6; ++attempt) sandbox->Network().AnswerNext(package, {.Status = 404});
  Open("Harbour Lights");
  Lumen::StepUntil([] { return Find("Errors")->ChildCount() == 1; });
  const auto popup = Find("Errors")->ChildAt(0);
  EXPECT_EQ(popup->Find("MessageText")->Get<Lumen::Label>()->Text(), "The game has stopped.");

  WatchStates();
  finger.Tap(popup->Find("ButtonArea/Button"));
  Lumen::StepUntil([&] { return !entered.empty() && entered.back() == "Lobby"; });
  Play("Harbour Lights");
}

TEST_F(GamesTest, ARoundThatTheProcessDidNotSurviveIsFinishedWhenItsGameStartsAgain) {
  Play("Harbour Lights");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([] { return Shown() == 99'900; });
  StartAgain();

  int rounds = 0;
  Get<IPavexModel>()->WaitingForLobby.Add([&] { ++rounds; });
  Play("Harbour Lights");
  Lumen::StepUntil([&] { return rounds == 1; });
  EXPECT_EQ(Shown(), 100'220);
  EXPECT_EQ(Booked(), 100'220);
}

}  // namespace
}  // namespace Veltro
