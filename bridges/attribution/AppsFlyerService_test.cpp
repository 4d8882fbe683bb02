/*
 * Checks what the service tells AppsFlyer and what it passes on to the backend. The trackers work
 * on a sandbox in place of the AppsFlyer library, and its calls land in a service log, from which
 * Told takes them. Tell goes the other way and sends a message to the tracker as the library
 * would; the calls recorded by ebrix show what came of it. Waiting is done by Pass, which moves
 * the test clock.
 */
#include "bridges/attribution/AppsFlyerService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "bridges/attribution/AppsFlyerTrackers.h"
#include "bridges/notifications/INotificationsService.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/player/Player.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "sandbox/device/Attribution.h"
#include "sandbox/device/ServiceLog.h"
#include "sandbox/device/ThirdParty.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Notifications cut down to a token that the test sets. Nothing is ever scheduled.
struct Pushes final : INotificationsService {
  Text Token;

  Text RawDeviceToken() const override { return Token; }
  void Initialise(Ref<INotificationsSettings>) override {}
  std::optional<std::int32_t> TryScheduleNotification(const Text&, const Text&, const Ref<const TextMap>&,
                                                      const Text&, std::int32_t, const Text&,
                                                      const Text&) override {
    return {};
  }
  void CancelNotification(std::int32_t) override {}
};

class AppsFlyerServiceTest : public testing::Test {
 protected:
  AppsFlyerServiceTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // The first test reads this file back to see what has been written to it.
    ServiceLog::SetFile(folders.Root() / "services.log");
    Attribution::Hold();  // what it would tell by itself
  }

  // The starter of payments serves to get hold of the tracker, so the field stays empty until
  // Initialise is called.
  Ref<AppsFlyerService> Make(const Ref<INotificationsService>& notifications = {}) {
    return MakeRef<AppsFlyerService>(
        MakeRef<AppsFlyerTrackerFactory>(MakeRef<Attribution>()),
        [this](const Lumen::Handle<IAppsFlyerTracker>& made) { tracker = made; }, ebrix, router, user,
        notifications);
  }
  static Ref<IAppsflyerConfiguration> Settings(bool isReporting) {
    const auto settings = MakeRef<AppsflyerConfiguration>();
    settings->DeveloperKey = "k1";
    settings->AppId = "veltro";
    settings->EventReportingEnabled = isReporting;
    return settings;
  }
  void ChangeUser(Text id) {
    const auto player = MakeRef<Player>();
    player->PlatformAccountId = std::move(id);
    user->UserChanged.Raise(player);
  }
  // The token is set before the event is raised, because the service reads RawDeviceToken and
  // ignores the event's arguments.
  static void Register(Pushes& pushes, const std::string& token) {
    pushes.Token = token;
    pushes.Registered.Raise("FCM", token);
  }
  static void Tell(const std::string& method, const std::string& text) {
    Lumen::World::Send("AppsFlyerTracker", method, text);
    Lumen::World::Step(0.02);
  }
  // The clock goes first, so that the step finds what has become due.
  void Pass(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }
  // What AppsFlyer was told since the last time.
  static std::vector<std::string> Told() { return ServiceLog::Take("AppsFlyer"); }

  TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  Lumen::TestLog log;
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestUser> user = MakeRef<TestUser>();
  Lumen::Handle<IAppsFlyerTracker> tracker;
};

TEST_F(AppsFlyerServiceTest, KnowsTheLatestPlayerAndPushToken) {
  const auto pushes = MakeRef<Pushes>();
  const auto service = Make(pushes);
  Register(*pushes, "t1");
  Register(*pushes, "t2");
  ChangeUser("ann");
  service->SetEnableDebug(true);
  // Without a tracker, neither the tokens nor the player lead to a call.
  EXPECT_THAT(Told(), IsEmpty());

  service->Initialise("ben", Settings(true));
  // The id is the one given to Initialise, since ann came too early and wasn't kept. The token is
  // read at the start, so only the latest, t2, is told.
  EXPECT_THAT(
      Told(),
      ElementsAre("setIsDebug(true)", R"(initSDK({"developer_key": "k1", "app_id": "veltro"}))", "startSDK()",
                  R"(setCustomerUserId("ben"))", R"(updateServerUninstallToken({"token": "t2"}))"));
  // Told returns the key and the token in full, but the file must not hold them.
  EXPECT_THAT(Lumen::Files::Read(folders.Root() / "services.log"),
              AllOf(HasSubstr("initSDK"), Not(HasSubstr("k1")), Not(HasSubstr("t2"))));

  // There is a tracker already, so cleo is ignored. The service also passes over the empty id. It
  // does hand on the empty token, but no call may come of it.
  service->Initialise("cleo", Settings(true));
  ChangeUser("");
  ChangeUser("dan");
  Register(*pushes, "");
  Register(*pushes, "t3");
  EXPECT_THAT(Told(),
              ElementsAre(R"(setCustomerUserId("dan"))", R"(updateServerUninstallToken({"token": "t3"}))"));
}

TEST_F(AppsFlyerServiceTest, HearsOfPaymentsWhileTheServerWantsIt) {
  const auto service = Make();
  service->Initialise("ann", Settings(false));
  // Takes away the calls of the start, so that the next look shows payments only.
  Told();
  tracker->TrackPayment("EUR", "4.99", 1);
  EXPECT_THAT(Told(), IsEmpty());
  // The new settings reach the running tracker through the router.
  router->Publish<IAppsflyerConfiguration>(Settings(true));
  // A currency that looks like a secret has to come out masked.
  tracker->TrackPayment("token=abc", "4.99", 1);
  EXPECT_THAT(Told(), ElementsAre(R"(sendEvent("af_purchase", {"af_currency": "token=***", )"
                                  R"("af_revenue": "4.99", "af_quantity": "1"}))"));
}

TEST_F(AppsFlyerServiceTest, TheFirstConversionDataReachTheBackendOnce) {
  const auto service = Make();
  service->Initialise("ann", Settings(true));
  // No data have come yet, so this error is still worth a log line.
  Tell("onConversionDataFail", "No network");
  EXPECT_THAT(log, Contains(HasSubstr("OnDidReceiveConversionDataWithError No network")));
  Tell("onConversionDataSuccess", R"({"af_status":"Organic","clicks":2,"ad":null})");
  Tell("onConversionDataSuccess", R"({"af_status":"Late"})");
  ASSERT_EQ(ebrix->Calls.size(), 1);
  const auto payload = ebrix->Calls[0].Argument<Ref<TextMap>>();
  // The number 2 becomes text and null an entry without text. The last two entries are the
  // service's own.
  EXPECT_EQ(*payload, (TextMap{{"af_status", "Organic"},
                               {"clicks", "2"},
                               {"ad", {}},
                               {"is_conversion_data", "true"},
                               {"appsflyer_device_id", MakeRef<Attribution>()->GetAppsFlyerId()}}));
  EXPECT_EQ(ebrix->Calls[0].Argument<Text>(1), "appsflyer");

  // The refusal leads to a second try after 2 seconds: none at 1.9, one when the last 0.1 has
  // passed.
  ebrix->Refuse("Busy");
  Pass(1.9);
  EXPECT_EQ(ebrix->Calls.size(), 1);
  Pass(0.1);
  ASSERT_EQ(ebrix->Calls.size(), 2);
  // The second try carries the same payload as the first.
  EXPECT_EQ(ebrix->Calls[1].Argument<Ref<TextMap>>(), payload);
  // An accepted payload ends the tries, so ten more seconds bring no third call.
  ebrix->Reply(MakeRef<IMobilePayloadSentData>());
  Pass(10);
  EXPECT_EQ(ebrix->Calls.size(), 2);
}

TEST_F(AppsFlyerServiceTest, RefusedCallsAndBrokenDataCostWarnings) {
  std::vector<Lumen::LogKind> kinds;
  Lumen::EngineLog::Received.Add(
      [&](const auto&, const auto&, Lumen::LogKind kind) { kinds.push_back(kind); });
  const auto service = Make();
  // Broken before Initialise, so the calls of the start fail too. The service must still end up
  // with a tracker.
  ThirdParty::Break("AppsFlyer", ThirdParty::Outage::Throws);
  service->Initialise("ann", Settings(true));
  std::vector<std::string> errors;
  // The event belongs to the concrete class and not to the interface, hence the cast. Errors of
  // the start came before this listener and aren't collected.
  dynamic_cast<AppsFlyerTracker&>(*tracker).AppsFlyerInternalError.Add(
      [&](const auto& error) { errors.push_back(ToText(*error)); });
  tracker->TrackPayment("EUR", "4.99", 1);
  EXPECT_THAT(errors, ElementsAre("AppsFlyer Internal ErrorAppsFlyer.sendEvent"));
  // This isn't JSON, so nothing of it can be kept. The payload still goes out, with the service's
  // mark as its only entry.
  Tell("onConversionDataSuccess", "<html>");
  EXPECT_EQ(*ebrix->Calls.at(0).Argument<Ref<TextMap>>(), (TextMap{{"is_conversion_data", "true"}}));
  EXPECT_THAT(kinds, Contains(Lumen::LogKind::Warning));
  // Neither the refused calls nor the broken data may be logged as anything worse than a warning.
  EXPECT_THAT(kinds, testing::Each(testing::AnyOf(Lumen::LogKind::Warning, Lumen::LogKind::Log)));
}

TEST_F(AppsFlyerServiceTest, OnIosThePushTokenStaysInTheApp) {
  const auto ios = Lumen::Object::Make("Tracker")->Add<AppsFlyerIosTracker>();
  ios->Initialise(MakeRef<Attribution>(), "k1", "veltro", false);
  Told();
  ios->UpdatePushDeviceToken("t1");
  // The id gets through, which shows that the tracker is working and holds back only the token.
  ios->SetUserId("ann");
  EXPECT_THAT(Told(), ElementsAre(R"(setCustomerUserId("ann"))"));
}

}  // namespace
}  // namespace Veltro
