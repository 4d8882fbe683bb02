/*
 * Builds a loading screen over test models and drives its presenter by hand: the state is started,
 * the service answers or refuses, and the clock is moved on. Checked is what a player would see,
 * the texts and the bar, together with the moment at which Completed fires. The fixture makes its
 * models before the screen, because the presenter asks for them as soon as it runs.
 */
#include "app/lobby/start/LobbyPreloader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/competitions/TestLeagues.h"
#include "app/lobby/TestScreens.h"
#include "backend/api/GameUpdateResponse.h"
#include "backend/api/RequestRecords.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/Scheduler.h"
#include "framework/app/OrientationModel.h"
#include "framework/app/TestModels.h"
#include "games/locale/LocaleModel.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class LoadingTexts final : public Norvik::LocaleModel {
 public:
  void Initialize() override {
    // The bare pattern gives back its argument unchanged, so a percentage reaches the label just
    // as it was formatted.
    locale_ = {{"NOT_LOCALISED", "{0}"},
               {"VIEW_APPLICATION_PRELOADER_LOADING_DEFAULT", "Loading..."},
               {"VIEW_APPLICATION_PRELOADER_LOADING_ASSET_BUNDLES", "Opening the lobby..."},
               {"VIEW_APPLICATION_PRELOADER_LOADING_COMMON_ASSETS", "Loading the games..."},
               {"VIEW_APPLICATION_PRELOADER_LOADING_GAME_ASSETS", "Loading {0}..."}};
  }
};

class LoadingLeagues final : public Model, public TestLeagues {
 public:
  // Has succeeded already unless a test puts another promise here, which it must do before the
  // chain reaches the leaderboard.
  Ref<Promise<>> Outcome = PromiseUtil::CreateSuccessfulPromise();

  Ref<Promise<>> UpdateLeaderboard() override { return Outcome; }
};
class LoadingClub final : public Model, public TestClubsModel {};

class LoadingModels : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<LoadingTexts>();
    AddModel<OrientationModel>();
    AddModel<LoadingLeagues>();
    AddModel<LoadingClub>();
  }
};

class LobbyPreloaderTest : public testing::Test {
 protected:
  const Lumen::Handle<LoadingModels> models = Lumen::Object::Make("Models")->Add<LoadingModels>();
  // The JSON names just the holder of the widgets; the presenter is found on the same object
  // afterwards.
  const Lumen::Handle<Lumen::Object> screen = ShowScreen(R"({"name": "Preloader", "components": [
      {"class": "Prefabs.Views.LobbyPreloaderProperties"}], "children": [
      {"name": "LoadingText", "components": [{"class": "Lumen.Label"}]},
      {"name": "PercentageText", "components": [{"class": "Lumen.Label"}]},
      {"name": "LoadingBar", "components": [{"class": "Lumen.Image", "Kind": "Filled"}]},
      {"name": "GameLogo", "components": [{"class": "Lumen.Image"}]}]})");
  const Lumen::Handle<LobbyPreloaderPresenter> presenter = screen->Get<LobbyPreloaderPresenter>();
};

TEST_F(LobbyPreloaderTest, TheLobbyOpensWithFreshDataOrWithTheOldOnes) {
  std::vector<std::string> texts;
  // The view has been listening since the screen was shown, so the label holds the new text by the
  // time it is read here.
  presenter->LoadingProgress().OnChange.Add(
      [&](float) { texts.push_back(TextOf(screen, "PercentageText")); });
  std::string calls;  // of the wallet, and when the screen was left
  // Notes what the wallet had been asked up to this moment, so the resulting string proves the
  // order of the two.
  presenter->Completed.Add([&] { calls = models->Get<TestWallet>()->Calls + "completed"; });
  EXPECT_EQ(TextOf(screen, "LoadingText"), "Opening the lobby...");

  presenter->OnStartState();
  const auto request = models->Ebrix->Calls.back().Argument<Ref<GameUpdateRequest>>();
  EXPECT_TRUE(request->User && request->Bonuses && request->Jackpots && request->GameCategories);
  EXPECT_EQ(calls, "");
  models->Ebrix->Reply(MakeRef<GameUpdate>());
  // Three steps give 1/3, 2/3 and 1: the first two are rounded down to 33 and 66, and the last is
  // above 0.99 and turns into words.
  EXPECT_THAT(texts, ElementsAre("33%", "66%", "Loading..."));
  EXPECT_EQ(calls, "synchronise completed");

  texts.clear();
  calls.clear();
  models->Get<TestWallet>()->Calls.clear();
  presenter->OnStartState();
  // The refusal ends the chain at its first step: no progress is reported, yet the wallet is
  // synchronised and Completed fires.
  models->Ebrix->Refuse("Nobody answers");
  EXPECT_THAT(texts, testing::IsEmpty());
  EXPECT_EQ(calls, "synchronise completed");
}

TEST_F(LobbyPreloaderTest, ALeagueThatIsSilentHoldsTheLobbyUpForSecondsOnly) {
  TestClock clock;
  Scheduler::Instance();
  // This promise is never settled, so nothing but the end of the patience can finish the
  // leaderboard step.
  models->Get<LoadingLeagues>()->Outcome = MakeRef<Promise<>>();
  bool isCompleted = false;
  presenter->Completed.Add([&] { isCompleted = true; });
  presenter->OnStartState();
  // This minute does not count against the patience, which begins with the first WaitPatiently,
  // after the game update has been answered.
  clock.Advance(TimeSpan::FromMinutes(1));
  Lumen::World::Step(.02);
  models->Ebrix->Reply(MakeRef<GameUpdate>());  // the balance is waited for
  EXPECT_FALSE(isCompleted);
  // As long as the usual patience, counted from the reply above.
  clock.Advance(TimeSpan::FromSeconds(5));
  Lumen::World::Step(.02);
  EXPECT_TRUE(isCompleted);
}

TEST_F(LobbyPreloaderTest, APreloaderSaysWhatItLoadsAndHowFarItIs) {
  presenter->ReportLoadingOfGame("Harbour Lights");
  EXPECT_EQ(TextOf(screen, "LoadingText"), "Loading Harbour Lights...");
  for (const LoadType type : {LoadType::Provider, LoadType::Game}) {
    // The latest report wins the caption, so the type replaces the name of the game.
    presenter->ReportLoadingType(type);
    EXPECT_EQ(TextOf(screen, "LoadingText"), "Loading the games...");
  }

  // 3/16 is 18.75 percent and is cut to 18. As a float, .99 lies slightly above the double 0.99 it
  // is compared with, and so gives the words already.
  const std::pair<float, const char*> cases[] = {
      {.5f, "50%"}, {3 / 16.f, "18%"}, {.989f, "98%"}, {.99f, "Loading..."}, {0, "0%"}};
  for (const auto& [progress, text] : cases) {
    presenter->ReportDownloadProgress(progress);
    EXPECT_EQ(TextOf(screen, "PercentageText"), text);
    EXPECT_EQ(screen->Find("LoadingBar")->Get<Lumen::Image>()->FillAmount(), progress);
  }
}

}  // namespace
}  // namespace Veltro
