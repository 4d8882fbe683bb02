/*
 * Tests the messenger service against a recording messenger, then the model on top of it. Most
 * checks compare one string that holds the calls in order, so a missing, extra or swapped call
 * fails. The last test publishes configurations through the router and watches the model's flag
 * and the calls that follow.
 */
#include "bridges/support/IntercomService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "bridges/support/IntercomModel.h"
#include "bridges/support/TestMessenger.h"
#include "core/log/LogTargets.h"
#include "framework/app/TestModels.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class IntercomServiceTest : public testing::Test {
 protected:
  IntercomServiceTest() {
    player->GameAccountId = "42";
    player->EmailAddress = "ada@veltro.example";
  }

  const TestClock clock;
  const Ref<TestMessenger> vendor = MakeRef<TestMessenger>();
  const Ref<Player> player = MakeRef<Player>();
  // The provider reads player when a session opens, so a test can change the account in between.
  const Ref<IntercomService> messenger =
      MakeRef<IntercomService>(vendor, [this]() -> Ref<IPlayer> { return player; });
};

TEST_F(IntercomServiceTest, EachPairOfKeysOpensOneSessionWithTheLauncherHidden) {
  messenger->Initialize("k1", "a1");
  // The 0 is the number of user attributes. Turning in-app messages off leaves no word in the
  // record.
  EXPECT_EQ(vendor->TakeCalls(), "open k1/a1 register 42/ada@veltro.example/0 hide ");
  messenger->Initialize("k1", "a1");
  // The same pair does not even hide the launcher again.
  EXPECT_EQ(vendor->TakeCalls(), "");
  messenger->Initialize("k2", "a1");
  EXPECT_EQ(vendor->TakeCalls(), "close open k2/a1 register 42/ada@veltro.example/0 hide ");
  messenger->SetLauncherVisible(true);
  EXPECT_TRUE(messenger->LauncherVisible());
  EXPECT_EQ(vendor->TakeCalls(), "show ") << "Messages that come by themselves stay off";

  messenger->Deinitialize();
  player->GameAccountId = "";
  messenger->Initialize("k2", "a1");
  // Deinitialize() has forgotten the keys, so k2/a1 opens anew. The empty account id skips only
  // the registration; the launcher is still hidden.
  EXPECT_EQ(vendor->TakeCalls(), "close open k2/a1 hide ") << "Nobody can be registered";
}

TEST_F(IntercomServiceTest, WithoutASessionTheLogAloneHearsWhatIsAsked) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  messenger->SetLauncherVisible(true);
  EXPECT_FALSE(messenger->LauncherVisible());
  messenger->ShowMessageComposer("Hello");
  DisabledState().Initialize("key-4711", "a1");
  // Also demands that there are no other lines. The last one carries the app id without the key.
  EXPECT_THAT(log, ElementsAre(HasSubstr("IntercomDisabledState - LauncherVisible - set:True"),
                               HasSubstr("IntercomDisabledState - LauncherVisible - get:false"),
                               HasSubstr("IntercomDisabledState - ShowMessageComposer message:Hello"),
                               HasSubstr("IntercomDisabledState - Initialize a1")));
  EXPECT_EQ(vendor->TakeCalls(), "");
}

TEST_F(IntercomServiceTest, NothingHappensWithoutAMessenger) {
  // Initialize() moves to the enabled state even without a messenger, so the calls below run into
  // the null checks there and not into the logging state.
  IntercomService none(nullptr, [this]() -> Ref<IPlayer> { return player; });
  none.Initialize("k1", "a1");
  none.SetLauncherVisible(true);
  none.SetDebugLogs(true);
  none.ShowConversationsList();
  EXPECT_FALSE(none.LauncherVisible());
  EXPECT_FALSE(none.DebugLogs());
  none.Logout();
}

TEST_F(IntercomServiceTest, TheModelFollowsTheBackendsConfiguration) {
  struct Models final : TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<IntercomModel>();
    }
  };
  const auto models = Lumen::Object::Make("Models")->Add<Models>();
  const auto model = models->Get<IIntercomModel>();
  // Returns before the telemetry, which is why a single "conversations" is expected further down.
  model->ShowConversationsList();  // there is no service yet
  EXPECT_FALSE(model->IsVisible());
  models->Context->Register<IIntercomService>(ServiceType::Public, messenger);
  // Publishes a configuration with these keys and returns the flag right after, so it relies on
  // the router having delivered by then.
  const auto configure = [&](const char* key, const char* app) {
    const auto record = MakeRef<IntercomIoConfiguration>();
    record->ApiKey = key;
    record->AppId = app;
    const auto configuration = MakeRef<ServerConfiguration>();
    configuration->IntercomIo = record;
    models->Context->Router()->Publish<IConfiguration>(configuration);
    return model->IsEnabled();
  };
  // The model opens no session, so the test does it and then throws away the calls this recorded.
  messenger->Initialize("k1", "a1");
  vendor->TakeCalls();
  EXPECT_TRUE(configure("k1", "a1"));
  model->ShowConversationsList();
  model->ShowMessageComposer();
  // The two spaces at the end surround the empty message of the composer.
  EXPECT_EQ(vendor->TakeCalls(), "show list show compose  ");
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("conversations"));
  EXPECT_FALSE(configure("", "a1"));
  EXPECT_FALSE(configure("k1", ""));
  // The first unusable configuration closes the session; the second finds the model disabled
  // already and adds nothing.
  EXPECT_EQ(vendor->TakeCalls(), "close ");
}

}  // namespace
}  // namespace Veltro
