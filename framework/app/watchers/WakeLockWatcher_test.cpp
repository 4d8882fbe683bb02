/*
 * Runs both watchers against test games that record what they are told. Each test adds one watcher
 * to the scene, and ToldAfter then takes the app through a pause, a wait, a frame and a resume.
 * The test clock moves the time, so nothing really waits.
 */
#include "framework/app/watchers/WakeLockWatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "core/threads/Scheduler.h"
#include "framework/app/TestModels.h"
#include "games/kit/host/TestGames.h"
#include "lumen/device/App.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ModelsWithGames final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<TestGames>();
  }
};

class WakeLockWatcherTest : public testing::Test {
 protected:
  // What the games are told by the end of a stay in the background. Frames go on there.
  std::vector<std::string> ToldAfter(double secondsAway) {
    Lumen::App::SetPaused(true);
    clock.Advance(TimeSpan::FromSeconds(secondsAway));
    Lumen::World::Step(0.02);
    Lumen::App::SetPaused(false);
    // This long wait after the return would expose a timer that was not stopped: with 599 seconds
    // away and a limit of 600, a leftover one would end the game here.
    clock.Advance(TimeSpan::FromSeconds(1000));
    Lumen::World::Step(0.02);
    // The exchange empties the record, so each call returns just what its own stay brought about.
    return std::exchange(games->Told, {});
  }

  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Lumen::Handle<ModelsWithGames> models = Lumen::Object::Make("Models")->Add<ModelsWithGames>();
  // Fetched from the models, so it has to be declared after them.
  const Lumen::Handle<TestGames> games = models->Get<TestGames>();
};

TEST_F(WakeLockWatcherTest, AGameRestsWhileItsPlayerIsAway) {
  Lumen::Object::Make("Watcher")->Add<Norvik::WakeLockWatcher>();
  EXPECT_THAT(ToldAfter(1), IsEmpty());
  games->Play(7, "pharaoh");
  EXPECT_THAT(ToldAfter(1), ElementsAre("pause", "resume"));
}

TEST_F(WakeLockWatcherTest, AGameEndsWhenItsPlayerStaysAwayForLong) {
  Lumen::Object::Make("Watcher")->Add<Framework::WakeLockWatcher>();
  models->SetReinitInterval(600);
  EXPECT_THAT(ToldAfter(600), IsEmpty());
  games->Play(7, "pharaoh");
  EXPECT_THAT(ToldAfter(599), IsEmpty());
  EXPECT_THAT(ToldAfter(600), ElementsAre("end now"));
  models->Get<TestWallet>()->Purchasing = true;
  EXPECT_THAT(ToldAfter(600), IsEmpty());
  models->Get<TestWallet>()->Purchasing = false;
  models->SetReinitInterval(0);
  EXPECT_THAT(ToldAfter(600), IsEmpty());
}

}  // namespace
}  // namespace Veltro
