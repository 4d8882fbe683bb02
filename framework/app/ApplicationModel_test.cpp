/*
 * Checks the application model against fake services and a clock the tests control. Most tests
 * share a fixture that makes an event system and the models, then drive the model through its
 * interface or by raising OnPause, and look at events, properties, telemetry and the push
 * connection. The last test sets up its own models with a persistent store, to follow a start from
 * the stored token to the backend's reply.
 */
#include "framework/app/ApplicationModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/configuration/Account.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/app/TestModels.h"
#include "framework/errors/AccountStatusException.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "lumen/ui/EventSystem.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// The order of the members matters, as they are made from top to bottom: the clock and the event
// system exist before the models, and the application is fetched from the models.
class ApplicationModelTest : public testing::Test {
 protected:
  TestClock clock;
  Lumen::Handle<Lumen::EventSystem> events = Lumen::Object::Make("Events")->Add<Lumen::EventSystem>();
  Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  Lumen::Handle<IPallowApplicationModel> application = models->Get<IPallowApplicationModel>();
};

TEST_F(ApplicationModelTest, ARestartWaitsUntilItIsAllowed) {
  int restarts = 0;
  application->RestartRequired.Add([&] { ++restarts; });
  // Sets the count back before each act, so every expectation speaks of that act alone and not of
  // the sum.
  const auto restartsAfter = [&](const auto& act) {
    restarts = 0;
    act();
    return restarts;
  };
  const auto ask = [&] { application->RestartApplication(); };
  const auto enable = [&] { application->EnableRestart(false); };
  const auto force = [&] { application->EnableRestart(true); };

  EXPECT_EQ(restartsAfter(ask), 1);
  // No request is waiting, so enabling raises nothing; with force it raises a restart all the
  // same.
  EXPECT_EQ(restartsAfter(enable), 0);
  EXPECT_EQ(restartsAfter(force), 1);

  application->DisableRestart();
  // While restarts are disabled the request is only remembered. The first enable carries it out
  // and uses it up, so the second one raises nothing.
  EXPECT_EQ(restartsAfter(ask), 0);
  EXPECT_TRUE(application->IsAwaitingRestart());
  EXPECT_EQ(restartsAfter(enable), 1);
  EXPECT_EQ(restartsAfter(enable), 0);

  application->DisableRestart();
  // A reset of the models must not leave restarts blocked by whoever disabled them before.
  models->ResetModels();
  EXPECT_TRUE(application->IsRestartEnabled());
}

TEST_F(ApplicationModelTest, TellsWhereThePlayerIsAndWasBefore) {
  std::vector<std::string> told;
  // The properties are compared inside the handler, so both must hold their new values before the
  // event is raised.
  application->LocationChanged.Add([&](const std::string& current, const std::string& previous) {
    EXPECT_EQ(application->CurrentLocation().Value(), current);
    EXPECT_EQ(application->PreviousLocation().Value(), previous);
    told.push_back(previous + " > " + current);
  });
  application->ChangeLocation("Lobby");
  application->ChangeLocation("Shop");
  EXPECT_THAT(told, ElementsAre("ApplicationPreloader > Lobby", "Lobby > Shop"));
}

TEST_F(ApplicationModelTest, LogsEachTripToTheBackgroundOnce) {
  // Only changes count: the first false matches the initial state, the first true logs the trip,
  // the second true is a repeat, and the last false logs the return. Four signals thus give two
  // entries.
  for (const bool paused : {false, true, true, false}) models->OnPause.Raise(paused);
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("app_backgrounded", "app_foregrounded"));
}

TEST_F(ApplicationModelTest, QuittingTakesTheInputAwayAtOnceAndEndsTheAppASecondLater) {
  application->QuitApplication();
  // Property and event system are checked apart, since screens may watch the one while touches
  // pass through the other.
  EXPECT_FALSE(application->InputEnabled().Value());
  EXPECT_FALSE(events->Enabled());
  const TimeSpan before = clock.Steady();
  // Returns once the app quits, so the time that passed is the delay before quitting: one second,
  // give or take a tenth.
  Lumen::World::Run();
  EXPECT_NEAR((clock.Steady() - before).TotalSeconds(), 1, 0.1);
}

TEST_F(ApplicationModelTest, AnIPhonesAppStaysWithoutInput) {
  Lumen::App::SetPlatform(Lumen::RuntimePlatform::IPhone);
  application->QuitApplication();
  // Ends the run, which would otherwise go on, as the model does not quit on this platform.
  // Reaching five seconds shows that nothing ended the app after the usual one second.
  clock.StartTimer(TimeSpan::FromSeconds(5), [] { Lumen::App::Quit(); });
  Lumen::World::Run();
  EXPECT_GE(clock.Steady(), TimeSpan::FromSeconds(5));
}

TEST_F(ApplicationModelTest, PushesRestInTheBackgroundUnlessAnAdvertHasPutTheAppThere) {
  const auto pushes = models->Get<IFayeModel>();
  pushes->StartFaye();
  models->OnPause.Raise(true);
  EXPECT_FALSE(pushes->IsConnected());
  models->OnPause.Raise(false);
  EXPECT_TRUE(pushes->IsConnected());

  // With the service disabled the same pause leaves the connection alone, as during an advert.
  models->Get<IForegroundService>()->SetEnabled(false);
  models->OnPause.Raise(true);
  EXPECT_TRUE(pushes->IsConnected());
}

// Nothing is called here: making the models in the fixture must already have set the timeout.
TEST_F(ApplicationModelTest, TheScreenStaysOn) {
  EXPECT_EQ(Lumen::Screen::SleepTimeout(), Lumen::Screen::NeverSleep);
}

TEST_F(ApplicationModelTest, IsPlayedInLandscape) {
  using enum Lumen::ScreenOrientation;
  EXPECT_TRUE(Lumen::Screen::Allows(LandscapeLeft) && Lumen::Screen::Allows(LandscapeRight));
  EXPECT_FALSE(Lumen::Screen::Allows(Portrait) || Lumen::Screen::Allows(PortraitUpsideDown));

  Lumen::Screen::SetAllowed(Portrait, true);  // a game's wish ends with the restart
  // A restart has to put the allowed orientations back, not just raise its event.
  application->RestartApplication();
  EXPECT_FALSE(Lumen::Screen::Allows(Portrait));
}

TEST_F(ApplicationModelTest, CountsTheServersTimeInMillisecondsSince1970) {
  // The fraction is cut off, not rounded: 12.9 milliseconds past the second count as 12.
  clock.SetUtcNow(DateTime::FromUnixSeconds(1'600'000'000) + TimeSpan::FromMilliseconds(12.9));
  EXPECT_EQ(application->ServerTime(), 1'600'000'000'012);
}

// Adds the real store to the fake models, so that the start can read a token that was written
// before.
class ModelsOfAPlayer final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<PersistentStoreModel>();
  }
};

TEST(ApplicationStartTest, StartsTheSessionOfTheStoredPlayerUnlessTheAccountIsBlocked) {
  const Lumen::TestFolders folders;
  TestClock clock;
  const auto models = Lumen::Object::Make("Models")->Add<ModelsOfAPlayer>();
  const auto application = models->Get<IApplicationModel>();
  // Must be written before Startup, which reads the token and sends it along; the key has to equal
  // ApplicationModel::ApiTokenKey.
  models->Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue("ApiToken", "k7");

  const auto data = MakeRef<InitData>();
  const auto settings = MakeRef<ServerConfiguration>();
  // Puts the server 90 seconds behind the device, which is the offset of 90000 milliseconds
  // expected below.
  settings->ServerTime = clock.UtcNow() - TimeSpan::FromSeconds(90);
  settings->Faye = MakeRef<FayeConfiguration>();
  data->Settings = settings;
  const auto test = MakeRef<AbTest>();
  test->ExperimentName = "wheel";
  test->Value = "gold";
  data->AbTesting = MakeList<Ref<const AbTest>>({test});

  const auto start = application->Startup();
  // Startup must have called the backend at once, before any reply: environment, host and stored
  // token are read from that first call.
  const TestEbrix::Call& call = models->Ebrix->Calls.at(0);
  EXPECT_EQ(call.Argument<EnvironmentType>(0), EnvironmentType::Uat);
  EXPECT_EQ(call.Argument<std::string>(1), "https://backend.example");
  EXPECT_EQ(call.Argument<Text>(3), "k7");
  // The data are published on the router and then given as the reply to the call; the outcome is
  // looked at only after both.
  models->Context->Router()->Publish<IInitData>(data);
  models->Ebrix->Reply(data);
  EXPECT_EQ(start->State(), PromiseState::Fulfilled);
  EXPECT_EQ(models->Get<IFayeModel>()->FayeConfiguration(), settings->Faye);
  // The wallet notes its calls in order, so this also fails if it is synchronised before it is
  // initialised.
  EXPECT_EQ(models->Get<TestWallet>()->Calls, "initialise synchronise ");
  EXPECT_EQ(application->ServerTimeOffset(), 90'000);
  EXPECT_EQ(application->GetAbTestByKey("wheel"), "gold");
  EXPECT_EQ(application->GetAbTestByKey("reels"), Text());

  const auto status = MakeRef<AccountStatus>();
  status->Blocked = true;
  // The same data object is changed and used again, so only the blocked account sets the second
  // start apart from the first.
  data->AccountStatus = status;
  Failure failure;
  // Listens before the reply is given, and keeps the failure so that its type can be checked
  // afterwards.
  application->Startup()->Fail([&](const Failure& why) { failure = why; });
  models->Ebrix->Reply(data);
  EXPECT_TRUE(dynamic_pointer_cast<const AccountStatusException>(failure));
}

}  // namespace
}  // namespace Veltro
