/*
 * Sends both watchers through pauses and resumes under a test clock and counts how often
 * RestartRequired fires. The first test takes the Norvik watcher through the interval and its
 * three hindrances, the second follows how the Framework one disables and enables the error model.
 */
#include "framework/app/watchers/BackgroundRestartWatcher.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "framework/app/TestModels.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

class BackgroundRestartWatcherTest : public testing::Test {
 protected:
  BackgroundRestartWatcherTest() {
    models->Get<IApplicationModel>()->RestartRequired.Add([this] { ++restarts; });
  }

  // Clears the count, so that each call tells only of its own absence. The clock moves between
  // pause and resume, because the watcher reads it at both.
  bool RestartsAfter(double secondsAway) {
    restarts = 0;
    Lumen::App::SetPaused(true);
    clock.Advance(TimeSpan::FromSeconds(secondsAway));
    Lumen::App::SetPaused(false);
    return restarts > 0;
  }

  // Declared first, so that the models below are already made under the test clock.
  TestClock clock;
  const Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  const Lumen::Handle<IErrorModel> errors = models->Get<IErrorModel>();
  int restarts = 0;
};

TEST_F(BackgroundRestartWatcherTest, TheAppRestartsAfterTheBackendsIntervalUnlessSomethingIsUnderWay) {
  Lumen::Object::Make("Watcher")->Add<Norvik::BackgroundRestartWatcher>();
  EXPECT_FALSE(RestartsAfter(5000));  // nobody has named an interval yet
  models->SetReinitInterval(600);
  EXPECT_FALSE(RestartsAfter(599));
  EXPECT_TRUE(RestartsAfter(600));

  // One hindrance is lifted before the next is set, so each refusal has a single cause. The last
  // call shows that 600 seconds are enough again.
  models->Get<TestWallet>()->Purchasing = true;
  EXPECT_FALSE(RestartsAfter(600));
  models->Get<TestWallet>()->Purchasing = false;
  errors->NotifyErrorDisplayed();
  EXPECT_FALSE(RestartsAfter(600));
  errors->NotifyErrorDismissed();
  models->Get<IForegroundService>()->SetEnabled(false);
  EXPECT_FALSE(RestartsAfter(600));
  models->Get<IForegroundService>()->SetEnabled(true);
  EXPECT_TRUE(RestartsAfter(600));
}

TEST_F(BackgroundRestartWatcherTest, ErrorsWaitUntilThePlayerIsBackOrTheAppHasRestarted) {
  Lumen::Object::Make("Watcher")->Add<Framework::BackgroundRestartWatcher>();
  models->SetReinitInterval(600);
  Lumen::App::SetPaused(true);
  EXPECT_FALSE(errors->IsEnable());
  Lumen::App::SetPaused(false);
  EXPECT_TRUE(errors->IsEnable());

  models->Get<TestSignIn>()->Attempting = true;
  EXPECT_FALSE(RestartsAfter(600));
  // A refused restart ends like a short absence, with errors enabled.
  EXPECT_TRUE(errors->IsEnable());
  models->Get<TestSignIn>()->Attempting = false;
  EXPECT_TRUE(RestartsAfter(600));
  // After a restart they remain disabled, and only resetting the models brings them back.
  EXPECT_FALSE(errors->IsEnable());
  models->ResetModels();
  EXPECT_TRUE(errors->IsEnable());
}

}  // namespace
}  // namespace Veltro
