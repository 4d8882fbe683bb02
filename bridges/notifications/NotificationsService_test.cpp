/*
 * Runs the real service, client and bridge against a simulated Android host. What goes out to the
 * plug-in is read with Calls(), which also empties the log; what comes from the plug-in is played
 * by Tell. Both senders write to payloads, so the tests can check what the backend hears and in
 * which order. Each test starts at 20 o'clock unless it sets the clock itself.
 */
#include "bridges/notifications/NotificationsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "bridges/notifications/NotificationSettings.h"
#include "bridges/notifications/NotificationsClient.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/configuration/ServerSettings.h"
#include "core/log/LogTargets.h"
#include "core/utilities/Time.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/ServiceLog.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

// The service with the device's plug-in, at eight in the evening.
class NotificationsServiceTest : public testing::Test {
 protected:
  NotificationsServiceTest() {
    // The service goes by LocalTime(), so the expected hours hold as long as this UTC hour is the
    // local one too.
    clock.SetUtcNow(DateTime::Of(2021, 3, 4, 20));
    // Has to stand before Start(), because building the client already calls the plug-in.
    Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
    settings->RegisterForGoogleNotifications = true;
    // Makes the plug-in register while the client is being built, which is why
    // registerForNotifications() is logged ahead of the channels.
    settings->EnableOnStart = true;
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // Plain lines and warnings are let through; whatever else the engine logs is collected for the
    // destructor.
    Lumen::EngineLog::Received.Add([this](const std::string& line, const auto&, Lumen::LogKind kind) {
      if (kind != Lumen::LogKind::Log && kind != Lumen::LogKind::Warning) errors.push_back(line);
    });
  }
  // Makes each test claim that no error was logged, including those that send broken text.
  ~NotificationsServiceTest() override { EXPECT_THAT(errors, IsEmpty()); }

  // A test may put in a client derived from NotificationsClient, as long as it is built from the
  // settings alone.
  template <class Client = NotificationsClient>
  Ref<NotificationsService> Start(bool isAndroid = true) {
    // One function serves as both senders: payloads shows the order across the two, but not which
    // one was used.
    const auto send = [this](const Ref<TextMap>& payload) {
      std::string text;
      // Each entry ends with a blank, so the expected texts do too. They also list the entries in
      // the order in which the service sets them.
      for (const auto& [name, value] : *payload) text += Format("{0}={1} ", name, value);
      payloads.push_back(text);
    };
    return MakeRef<NotificationsService>(send, send, MakeRef<Client>(settings), MakeRef<Time>(), isAndroid);
  }
  static std::optional<std::int32_t> Remind(NotificationsService& service, double hours,
                                            const Text& title = "Spin") {
    return service.TryScheduleNotification(title, "It's ready", TextMap::Of({{"ref", "wheel"}}), {},
                                           static_cast<std::int32_t>(hours * 3600), {}, {});
  }
  static Ref<INotificationsSettings> Blackout(double from, double to) {
    const auto settings = MakeRef<NotificationsSettings>();
    settings->BlackoutStartTime = TimeSpan::FromHours(from);
    settings->BlackoutEndTime = TimeSpan::FromHours(to);
    return settings;
  }
  // What the plug-in was told since the last look.
  static std::vector<std::string> Calls() { return ServiceLog::Take("Notifications"); }
  // Takes the way of the plug-in's own answers: the object and the method are found by name, so
  // both must match exactly.
  static void Tell(const char* message, const char* text) {
    Lumen::World::Send("NotificationsBridge", message, text);
    Lumen::World::Step(0.02);
  }

  TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<NotificationSettings> settings = MakeRef<NotificationSettings>();
  std::vector<std::string> payloads;
  std::vector<std::string> errors;
};

TEST_F(NotificationsServiceTest, AReminderAtNightComesInTheMorning) {
  const auto service = Start();
  // The whole start in its order. The -1 is White, and 3 and 4 stand for the importance levels
  // Default and High.
  EXPECT_THAT(
      Calls(),
      ElementsAre("initialize(10000, 0, true)", "registerForNotifications()",
                  R"(createNotificationChannel("DefaultLocalChannel", "Local Notifications", )"
                  R"("Local Notifications", -1, 3, true))",
                  R"(createNotificationChannel("DefaultPushChannel", "Push Notifications", )"
                  R"("Push Notifications", -1, 4, true))",
                  R"(setRemoteNotificationChannel("DefaultPushChannel"))", "cancelAllLocalNotifications()"));
  service->Initialise(Blackout(22, 6));
  // Due at 23, within the blackout, and so moved to 6 o'clock: 10 hours from 20, or 36000 seconds.
  EXPECT_EQ(Remind(*service, 3), 0);
  // Without a title no call is made and no id is taken, so the next reminder gets 1.
  EXPECT_FALSE(Remind(*service, 3, ""));
  // Due at 21, before the blackout begins, so the 3600 seconds stay.
  EXPECT_EQ(Remind(*service, 1), 1);
  service->CancelNotification(1);
  EXPECT_THAT(Calls(), ElementsAre(R"(scheduleLocalNotification(36000, "DefaultLocalChannel", "Spin", )"
                                   R"("It's ready", 0, null, {"ref": "wheel"}, true))",
                                   HasSubstr("(3600, "), "cancelLocalNotification(1)"));
}

TEST_F(NotificationsServiceTest, ABlackoutEndsWithTheNightInWhichItBegan) {
  const auto service = Start();
  const struct {
    // Expected counts from Now. Take 20, 22, 6, 28: the reminder is due at midnight two dates on,
    // where only the blackout of the day before reaches. That one ends at 6, which is 34 hours
    // after Now.
    double Now, From, To, Delay, Expected;                                  // in hours
  } cases[] = {{20, 22, 6, 2, 2},                                           // as it begins
               {20, 22, 6, 5, 10},                                          // after midnight
               {20, 22, 6, 10, 10},                                         // as it ends
               {2, 22, 6, 1, 4},                                            // it began yesterday
               {2, 22, 6, 21, 28},                                          // tonight
               {20, 22, 6, 28, 34},                                         // tomorrow
               {3, 1, 5, 1, 2},     {20, 1, 5, 7, 9}, {20, 6, 6, 10, 10}};  // there is none
  for (const auto& [now, from, to, delay, expected] : cases) {
    clock.SetUtcNow(DateTime::Of(2021, 3, 4) + TimeSpan::FromHours(now));
    // The settings are read at each scheduling, so one service can go through all the cases.
    service->SetSettings(Blackout(from, to));
    // Drops what is already in the log, from the start in the first round, so that the one call
    // made by Remind is left.
    Calls();
    Remind(*service, delay);
    // The comma ends the number, so a longer one that begins with the same digits can't match.
    EXPECT_THAT(Calls(), ElementsAre(StartsWith(Format("scheduleLocalNotification({0},", expected * 3600))))
        << now << " o'clock, in " << delay << " h";
  }
  // Without settings there is no blackout, and 23 o'clock is as good as any other time: 3 hours
  // stay 10800 seconds.
  service->SetSettings(nullptr);
  Remind(*service, 3);
  EXPECT_THAT(Calls(), ElementsAre(HasSubstr("(10800,")));
}

TEST_F(NotificationsServiceTest, WhatComesBeforeTheSessionWaitsForIt) {
  const auto service = Start();
  // The id can be read at once, though no payload may go out before Initialise.
  Tell("didRegisterForRemoteNotifications", R"({"provider": 1, "registration_id": "abc"})");
  EXPECT_EQ(service->RawDeviceToken(), "abc");
  // Two are opened before the session, and the later one replaces the earlier.
  Tell("didReceiveRemoteNotification", R"({"user_data": {"promo": "A"}})");
  Tell("didReceiveRemoteNotification", R"({"user_data": {"promo": "B"}})");
  EXPECT_THAT(payloads, IsEmpty());
  service->Initialise(nullptr);
  const std::string token = "push_token=abc push_native_popup_seen=true ";
  // The token comes first, because Initialise calls ReportToken before it looks at the waiting
  // data.
  EXPECT_THAT(payloads, ElementsAre(token, "promo=B "));

  payloads.clear();
  Tell("didReceiveLocalNotification", R"({"user_data": {"ref": "wheel"}})");
  // Sends the same token again, as each further player needs it; the registration after it sends
  // the new one unasked.
  service->ReportToken();
  Tell("didRegisterForRemoteNotifications", R"({"provider": 1, "registration_id": "xyz"})");
  EXPECT_THAT(payloads, ElementsAre("ref=wheel ", token, "push_token=xyz push_native_popup_seen=true "));
}

TEST_F(NotificationsServiceTest, ADeviceThatHasRegisteredOnceDoesSoAtEachStart) {
  settings->EnableOnStart = false;
  const auto service = Start();
  // Nothing has enabled the plug-in yet, so there is no id.
  EXPECT_FALSE(Remind(*service, 1));
  EXPECT_THAT(Calls(), testing::Not(Contains("registerForNotifications()")));
  service->SetEnabled(true);
  // Returns early, since the first call has set isEnabled_; the log below holds one registration.
  service->SetEnabled(true);
  EXPECT_THAT(Calls(), ElementsAre("initialize(10000, 0, true)", "registerForNotifications()"));
  // EnableOnStart is still false, so what makes this one register is what the first service has
  // left behind.
  Start();
  EXPECT_THAT(Calls(), Contains("registerForNotifications()"));
}

TEST_F(NotificationsServiceTest, AnExperimentAsksForAllRightsAtOnce) {
  const auto service = Start();
  const auto take = [&](const char* name, const char* value) {
    const auto test = MakeRef<AbTest>();
    test->ExperimentName = name;
    test->Value = value;
    // Empties the log, so that the result tells whether this list alone made the client initialise
    // again.
    Calls();
    service->TakeAbTests(MakeList<Ref<IAbTest>>({test}));
    return !Calls().empty();
  };
  EXPECT_FALSE(take("provisional_notification", "other"));
  EXPECT_TRUE(take("provisional_notification", "bigASK"));
  // The same value in another spelling changes nothing, so the plug-in isn't called.
  EXPECT_FALSE(take("provisional_notification", "BigAsk"));
  // The list lacks the test that counts, which switches the setting back to false, and that is a
  // change too.
  EXPECT_TRUE(take("another", "BigAsk"));
}

TEST_F(NotificationsServiceTest, WhereTheSystemTellsWhatThePlayerAllowsTheBackendHearsIt) {
  struct Asked final : NotificationsClient {
    using NotificationsClient::NotificationsClient;
    // Answers within the call, so the payloads are complete as soon as ReportStatus returns.
    void GetAuthorisationStatus(const Listener<std::int32_t>& handler) override { handler(2); }
  };
  // With isAndroid false, the waiting data takes the way through ReportStatus.
  const auto service = Start<Asked>(false);
  Tell("didReceiveRemoteNotification", R"({"user_data": {"promo": "A"}})");
  // Too early: it returns before the client is asked and leaves the waiting data alone.
  service->ReportStatus();
  service->Initialise(nullptr);
  // The data went out with Initialise, so this payload carries the status only.
  service->ReportStatus();
  EXPECT_THAT(payloads, Contains("promo=A notification_authorization_status=2 "));
  EXPECT_EQ(payloads.back(), "notification_authorization_status=2 ");
}

// Nobody has to restart the app for it.
TEST_F(NotificationsServiceTest, ADeviceWithoutThePluginOnlyRemindsOfNothing) {
  // Replaces the fixture's host before the client is built, so no plug-in is ever found.
  Lumen::Java::SetHost(nullptr);
  const auto service = Start();
  service->Initialise(Blackout(22, 6));
  EXPECT_FALSE(Remind(*service, 3));
  service->CancelNotification(0);
  Tell("didFailToRegisterForRemoteNotifications", "No network");
  // An empty text, one that breaks off, a null, and an id that is a word where a number belongs.
  for (const char* text : {"", "{", "null", R"({"id": "seven"})"}) {
    Tell("didReceiveLocalNotification", text);
    Tell("getDeliveredNotifications", text);
  }
  // No id can be read from this, so no token is reported although the session has begun.
  Tell("didRegisterForRemoteNotifications", "{");
  EXPECT_THAT(payloads, IsEmpty());
}

}  // namespace
}  // namespace Veltro
