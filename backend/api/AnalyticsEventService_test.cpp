/*
 * Checks the event service against a recording TestEbrix whose replies the tests give by hand. The
 * fixture supplies fixed device facts, a phone that can be switched to iOS, and a clock. Sent
 * turns the calls recorded since its last use into short strings, so where a test calls it
 * matters. Covered are the queue before the first session, the stamps, the hiding of tokens and
 * the campaign actions.
 */
#include "backend/api/AnalyticsEventService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/TestEbrix.h"
#include "backend/api/TestReachability.h"
#include "base/Clock.h"
#include "contracts/analytics/EventData.h"
#include "contracts/campaigns/Crm.h"
#include "core/threads/LumenHelper.h"
#include "platform/device/facts/IApplicationInfoUtils.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Info final : IApplicationInfoUtils {
  std::string AppDataPath() const override { return "/data/app"; }
  std::int32_t ProcessCountWithSameUID() const override { return 2; }
};

class Phone final : public ILumenApplication {
 public:
  bool Ios = false;

  void OpenUrl(std::string_view, const Listener<bool>&) override {}
  std::string ExtractStackTrace() const override { return {}; }
  std::string GetPlayerPrefsString(std::string_view) const override { return {}; }
  bool IsIos() const override { return Ios; }
  bool IsAndroid() const override { return !Ios; }
};

class AnalyticsEventServiceTest : public testing::Test {
 protected:
  // What the backend has been told since the last time.
  std::vector<std::string> Sent() {
    // Starts where the last call stopped, which is why seen is a member. New records are read as
    // events, so the test of campaign actions looks at ebrix->Calls instead.
    std::vector<std::string> sent;
    for (; seen < ebrix->Calls.size(); ++seen) {
      const auto event = ebrix->Calls[seen].Argument<Ref<EventData>>();
      sent.push_back(event->ActionType.value_or("") + " " + event->ItemType.value_or("") + " " +
                     event->ItemId.value_or(""));
    }
    return sent;
  }

  TestClock clock;
  Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  Ref<Phone> phone = MakeRef<Phone>();
  // Members are built in the order of declaration, so ebrix and phone must stand above the service
  // that takes them.
  AnalyticsEventService events{
      "Android 12", "Pixel", ebrix, MakeRef<Info>(), phone, MakeRef<TestReachability>(), [] { return "42"; }};
  std::size_t seen = 0;
};

TEST_F(AnalyticsEventServiceTest, EventsBeforeTheSessionWaitForItAndKeepTheirOrder) {
  std::string outcomes;
  events.SendAnalyticsEvent("app_start", "scene", "1")->Finally([&] { outcomes += "a"; });
  events.SendAnalyticsEvent("tap", "button", "2")->Fail([&](const Failure&) { outcomes += "b"; });
  EXPECT_THAT(Sent(), IsEmpty());

  // held_ gets three more events here and has five. One goes out, and four wait for its reply.
  events.Initialise();
  EXPECT_THAT(Sent(), ElementsAre("app_start scene 1"));
  EXPECT_EQ(outcomes, "");
  events.Initialise();  // a new session, while the first one's events are still going out
  EXPECT_THAT(Sent(), ElementsAre("app_initialising app_disk_usage 42", "additional_device_info uid 2",
                                  "additional_device_info path /data/app"));
  // This answers app_start, the oldest open call, and its end lets "tap" out as the fifth call.
  ebrix->Reply();
  EXPECT_EQ(outcomes, "a");
  EXPECT_THAT(Sent(), ElementsAre("tap button 2"));
  for (int i = 0; i < 3; ++i) ebrix->Reply();  // the second session's own
  // Those three were never in held_, so their replies release nothing while "tap" is still open.
  EXPECT_THAT(Sent(), IsEmpty());
  // Refusing "tap" fails its promise, yet the first session's own three events still follow one by
  // one.
  ebrix->Refuse("busy");
  EXPECT_EQ(outcomes, "ab");
  EXPECT_THAT(Sent(), ElementsAre("app_initialising app_disk_usage 42"));
  ebrix->Reply();
  EXPECT_THAT(Sent(), ElementsAre("additional_device_info uid 2"));
  ebrix->Reply();
  EXPECT_THAT(Sent(), ElementsAre("additional_device_info path /data/app"));
  ebrix->Reply();
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(AnalyticsEventServiceTest, StampsEachEvent) {
  // On iOS Initialise leaves out uid and path, so one event is expected. It gets no reply here,
  // yet "buy" goes out, since it isn't held.
  phone->Ios = true;
  events.Initialise();
  EXPECT_THAT(Sent(), ElementsAre("app_initialising app_disk_usage 42"));
  // With no offset, local time and UTC would agree, and a timestamp in local time would go
  // unnoticed.
  clock.SetUtcOffset(TimeSpan::FromHours(2));
  events.SetLocation("lobby");
  events.SendAnalyticsEvent("buy", "gems", "7", "balance", {}, 500);
  const auto event = ebrix->Calls.back().Argument<Ref<EventData>>();
  EXPECT_EQ(event->Timestamp, clock.UtcNow());
  EXPECT_EQ(event->Location, "lobby");
  EXPECT_EQ(event->DeviceOs, "Android 12");
  EXPECT_EQ(event->DeviceHighLevel, "Pixel");
  EXPECT_EQ(event->Network, "WiFi");
  EXPECT_EQ(event->ArgumentType, "balance");
  EXPECT_EQ(event->ArgumentChange, 0);
  EXPECT_EQ(event->ArgumentNewValue, 500);
}

TEST_F(AnalyticsEventServiceTest, AnErrorIsToldWithoutTheSecretsThatItRepeats) {
  phone->Ios = true;
  events.Initialise();
  // Moves the marker past app_initialising, so the check below sees one event.
  Sent();
  events.SendAnalyticsEvent("assets_common_failed", "error", "Can't load /common.zip?api_token=k7");
  EXPECT_THAT(Sent(), ElementsAre("assets_common_failed error Can't load /common.zip?api_token=***"));
}

TEST_F(AnalyticsEventServiceTest, CampaignActionsGoOutAtOnce) {
  bool done = false;
  // Initialise hasn't been called, so the recorded call shows that campaign actions bypass held_.
  events.LogCrmAction("seen", "offer", TextMap::Of({{"place", "lobby"}}), "token")->Then([&](const auto&) {
    done = true;
  });
  // Argument 2 is the JSON text, after the event type and the offer id. The caller's field stands
  // before the three added ones.
  EXPECT_EQ(ebrix->Calls.back().Argument<Text>(2),
            R"({"place":"lobby","device_os":"Android 12","device_high_level":"Pixel","network":"WiFi"})");
  ebrix->Reply(MakeRef<CrmActionLoggedData>());
  EXPECT_TRUE(done);
}

}  // namespace
}  // namespace Veltro
