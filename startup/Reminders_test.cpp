/*
 * Drives the app on a simulated machine and follows a notification through it: the app schedules
 * one or receives a push, reports what came with it to /api/mobile_payload, and shows what that
 * paid. The tests read the outcome from the sandbox's requests, the lines of ServiceLog and the
 * balance. Most of them wait for a report or a balance to appear and then compare exact values.
 */
#include "lumen/device/Files.h"
#include "sandbox/device/Notifications.h"
#include "sandbox/device/ServiceLog.h"
#include "startup/GuestTest.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class RemindersTest : public MachineTest {
 protected:
  // What the backend was told of pushes under this name.
  std::vector<std::string> Payloads(const std::string& name) {
    std::vector<std::string> values;
    for (const auto& call : sandbox->Network().Requests("/api/mobile_payload")) {
      if (const Text value = call.Field("payload[" + name + "]")) values.push_back(*value);
    }
    return values;
  }
};

TEST_F(RemindersTest, TheTimeBonusBringsThePlayerBack) {
  // Counts just the lines that begin with "schedule", so other calls to the service don't end the
  // wait below.
  const auto scheduled = [] {
    const auto calls = ServiceLog::Lines("Notifications");
    return std::ranges::count_if(calls, [](const auto& call) { return call.starts_with("schedule"); });
  };
  const auto desktop = folders.Root() / "desktop";
  const auto shown = folders.Root() / "shown";
  // Stands in for the program that shows notifications: it appends its fourth and fifth arguments,
  // joined by a colon, to the file that is compared below.
  Lumen::Files::Write(desktop, "#!/bin/sh\necho \"$4: $5\" >> " + shown.native() + "\necho default\n");
  permissions(desktop, std::filesystem::perms::owner_all);
  NotificationsPlugin::SetProgram(desktop);
  const auto before = scheduled();
  Press("Screen/View_TopBar/TimeBonus", "Button");
  Lumen::StepUntil([&] { return scheduled() > before; });

  // The app goes into the background first, so that the notification reaches it there. Nothing
  // below unpauses it by hand.
  Lumen::App::SetPaused(true);
  NotificationsPlugin::SetDelay({});
  Lumen::StepUntil([&] { return !Payloads("ref").empty(); });
  EXPECT_EQ(Lumen::Files::Read(shown),
            "Your coins are ready: The time bonus is full. Come and collect it!\n");
  EXPECT_FALSE(Lumen::App::InBackground());
  EXPECT_THAT(Payloads("ref"), ElementsAre("time_bonus"));
  EXPECT_TRUE(IsInLobby());
}

TEST_F(RemindersTest, APushThatOpensTheAppPaysOnce) {
  // The same promo opens the app twice: the first start raises 100,000 to 100,500, the second has
  // to leave it there.
  for (int start = 0; start < 2; ++start) {
    StartAgain([] { NotificationsPlugin::OpenNext("promo=WELCOME500"); });
    Lumen::StepUntil([this] { return !Payloads("promo").empty(); });
    Lumen::StepUntil([] { return Shown() == 100'500; });
    // A second payment would have time to show up here.
    Wait(1);
    EXPECT_EQ(Booked(), 100'500);
    EXPECT_THAT(Payloads("promo"), ElementsAre("WELCOME500"));
    EXPECT_EQ(Payloads("push_token").size(), 1);
  }
}

TEST_F(RemindersTest, ThePlayerSeesWhatAPushPaysInTheLobby) {
  Lumen::World::Send("NotificationsBridge", "didReceiveRemoteNotification",
                     R"({"user_data": {"promo": "WELCOME500"}})");
  Lumen::StepUntil([] { return Shown() == 100'500; });
}

TEST_F(RemindersTest, WhatAPushPaysCanWaitForTheNextSession) {
  // These reports of the session have to be through first, or they would use up the failures
  // prepared below.
  for (const char* name : {"push_token", "advertising_id", "app_instance_id", "af_status"}) {
    Lumen::StepUntil([&] { return !Payloads(name).empty(); });
  }
  constexpr int attempts = 6;
  for (int i = 0; i < attempts; ++i) sandbox->Network().AnswerNext("/api/mobile_payload", {.Status = 503});
  Lumen::World::Send("NotificationsBridge", "didReceiveRemoteNotification",
                     R"({"user_data": {"promo": "WELCOME500"}})");
  Lumen::StepUntil([this] { return Payloads("promo").size() == attempts; }, .5);
  // A seventh attempt would get a normal answer and pay the 500, so an unchanged balance shows
  // that the app has stopped trying.
  Wait(20);
  EXPECT_EQ(Shown(), 100'000);
  Get<IApplicationModel>()->RestartApplication();
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 100'500; });
}

struct LateEvening : OwnTime {
  LateEvening() { clock.SetUtcNow(DateTime::Of(2021, 3, 4, 21)); }
};
// LateEvening comes first among the bases, so the clock stands at 21:00 before MachineTest is
// constructed.
class EveningTest : public LateEvening, public MachineTest {};

// The session tells of the bonus before it tells when the night begins.
TEST_F(EveningTest, WhatIsDueAtNightWaitsForTheMorningFromTheFirstSessionOn) {
  // Ten hours, or 36,000 seconds, lead from 21:00 to 07:00.
  const std::string last = ServiceLog::Lines("Notifications").back();
  EXPECT_THAT(last, testing::StartsWith(Format("scheduleLocalNotification({0}, ", 10 * 3600)));
}

TEST_F(GuestTest, PushesReachWhoeverPlays) {
  const auto tokens = [this] {
    std::vector<std::string> reported;
    for (const auto& call : sandbox->Network().Requests("/api/mobile_payload")) {
      if (call.Field("payload[push_token]")) reported.push_back(call.Field("api_token").value_or(""));
    }
    return reported;
  };
  SignInAt("Facebook", "Ben Pier");
  Press("Popup/Popup_AccountConflict/Stage/Other", "Button");
  WaitForLobby();
  // Finds the other account by its balance of 750,000; the latest push token has to be reported
  // under its API token.
  const std::string bens = sandbox->Backend().Change([](BackendWorld& world) {
    return std::ranges::find(world.Accounts, 750'000, &BackendWorld::Account::Balance)->ApiToken;
  });
  EXPECT_EQ(tokens().back(), bens);
}

}  // namespace
}  // namespace Veltro
