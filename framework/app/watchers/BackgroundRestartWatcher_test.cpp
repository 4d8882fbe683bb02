#include "framework/app/watchers/BackgroundRestartWatcher.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "bridges/social/IFacebookModel.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "framework/app/TestModels.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

class SignIn final : public Model, public virtual IFacebookModel {
 public:
  bool Attempting = false;
  bool IsAttemptingLogin() const override { return Attempting; }
  bool IsLoggedIn() const override { return false; }
  Ref<Promise<bool>> Login() override { return {}; }
  void Logout() override {}
};

class ModelsWithSignIn final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<SignIn>();
  }
};

class BackgroundRestartWatcherTest : public testing::Test {
 protected:
  BackgroundRestartWatcherTest() {
    models->Get<IApplicationModel>()->RestartRequired.Add([this] { ++restarts; });
  }

  void SetInterval(std::int32_t seconds) {
    const auto settings = MakeRef<ServerConfiguration>();
    settings->ReinitInterval = seconds;
    const auto data = MakeRef<InitData>();
    data->Settings = settings;
    models->Context->Router()->Publish<IInitData>(data);
  }
  bool RestartsAfter(double secondsAway) {
    restarts = 0;
    Lumen::App::SetPaused(true);
    clock.Advance(TimeSpan::FromSeconds(secondsAway));
    Lumen::App::SetPaused(false);
    return restarts > 0;
  }

  TestClock clock;
  const Lumen::Handle<ModelsWithSignIn> models = Lumen::Object::Make("Models")->Add<ModelsWithSignIn>();
  const Lumen::Handle<IErrorModel> errors = models->Get<IErrorModel>();
  int restarts = 0;
};

TEST_F(BackgroundRestartWatcherTest, TheAppRestartsAfterTheBackendsIntervalUnlessSomethingIsUnderWay) {
  Lumen::Object::Make("Watcher")->Add<Norvik::BackgroundRestartWatcher>();
  EXPECT_FALSE(RestartsAfter(5000));  // nobody has named an interval yet
  SetInterval(600);
  EXPECT_FALSE(RestartsAfter(599));
  EXPECT_TRUE(RestartsAfter(600));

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
  SetInterval(600);
  Lumen::App::SetPaused(true);
  EXPECT_FALSE(errors->IsEnable());
  Lumen::App::SetPaused(false);
  EXPECT_TRUE(errors->IsEnable());

  models->Get<SignIn>()->Attempting = true;
  EXPECT_FALSE(RestartsAfter(600));
  EXPECT_TRUE(errors->IsEnable());
  models->Get<SignIn>()->Attempting = false;
  EXPECT_TRUE(RestartsAfter(600));
  EXPECT_FALSE(errors->IsEnable());
  models->ResetModels();
  EXPECT_TRUE(errors->IsEnable());
}

}  // namespace
}  // namespace Veltro
