/*
 * Runs AppTrackingService against a fake manager and a fake advertising source, and collects
 * payloads, events and permission answers as text in one string. Because they share that string, a
 * comparison checks their order as well as their content. Time is moved by hand to check the
 * repeats.
 */
#include "platform/device/consent/AppTrackingService.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Format.h"
#include "bridges/attribution/IAdvertisingInfo.h"
#include "contracts/analytics/EventData.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Status = AppTrackingStatus;

struct Advertising final : IAdvertisingInfo {
  bool HasData = true;
  int Failures = 0;  // of the next requests

  bool HasDataAvailable() const override { return HasData; }
  Text AdvertisingId() const override { return "ad-1"; }
  bool IsAdvertisingTrackingEnabled() const override { return true; }
  Ref<Promise<>> RequestAdvertisingIdentifier() override {
    const auto answer = MakeRef<Promise<>>();
    // With Failures at 2, two requests fail and the third succeeds. The count then goes on below
    // zero, so later requests succeed too.
    Failures-- > 0 ? answer->ReportFail(MakeFailure<Exception>("busy")) : answer->Dispatch();
    return answer;
  }
};

struct Manager final : IAppTrackingManager {
  bool Requires = true;
  AppTrackingStatus Now = AppTrackingStatus::NotDetermined;
  // A test fulfils this itself in place of the player. Now has to be set first, since the service
  // reads it for its event.
  Ref<Promise<AppTrackingStatus>> Prompt = MakeRef<Promise<AppTrackingStatus>>();

  bool RequiresTrackingTransparency() const override { return Requires; }
  AppTrackingStatus Status() const override { return Now; }
  Ref<Promise<AppTrackingStatus>> RequestAuthorisation() override { return Prompt; }
};

class AppTrackingServiceTest : public testing::Test {
 protected:
  // What was sent and told since the last time.
  std::string Lines() { return std::exchange(lines, {}); }
  void RequestPermission() {
    service->RequestAppTrackingPermission()->Then(
        [this](Status status) { lines += AppTrackingStatusExtensions::AsString(status) + "\n"; });
  }

  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  std::string lines;
  const Ref<Advertising> advertising = MakeRef<Advertising>();
  const Ref<Manager> manager = MakeRef<Manager>();
  Ref<AppTrackingService> service = MakeRef<AppTrackingService>(
      [this](const Ref<TextMap>& payload) {
        for (const auto& [name, value] : *payload) lines += Format("{0}={1}\n", name, value);
      },
      [this](const Ref<EventData>& event) {
        lines += Format("{0} {1} {2}\n", event->ActionType, event->ItemType, event->ItemId);
      },
      advertising, manager);
};

TEST_F(AppTrackingServiceTest, AsksThePlayerOnceAndTellsTheBackend) {
  RequestPermission();
  // The event has no item type or id, which leaves the two spaces at the end.
  EXPECT_EQ(Lines(), "idfa_popup_shown  \n");
  manager->Now = Status::Denied;
  manager->Prompt->Dispatch(Status::Denied);
  const std::string payload =
      "advertising_id=ad-1\nadvertising_tracking_enabled=True\nadvertising_authorization_status=denied\n";
  EXPECT_EQ(Lines(), "idfa_permission_set idfa_permission_status denied\ndenied\n" + payload);
  RequestPermission();
  // The stored status is dispatched before the caller has attached its handler, so here the
  // payload precedes the answer, the reverse of the order after a prompt.
  EXPECT_EQ(Lines(), payload + "denied\n");
}

TEST_F(AppTrackingServiceTest, SystemsWithoutThePromptHaveNoStatusToSend) {
  manager->Requires = false;
  manager->Now = Status::Unknown;
  RequestPermission();
  EXPECT_EQ(Lines(), "advertising_id=ad-1\nadvertising_tracking_enabled=True\nunknown\n");
  advertising->HasData = false;
  service->Initialise();
  RequestPermission();
  EXPECT_EQ(Lines(), "unknown\n");
}

TEST_F(AppTrackingServiceTest, RepeatsAFailedRequestEveryTwoSecondsWhileItLives) {
  const auto pass = [this](double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
    return !Lines().empty();
  };
  advertising->Failures = 2;
  service->Initialise();
  // The first request failed within Initialise and the second fails here, at 2 seconds. The third
  // is due at 4, so nothing may come at 3.9.
  EXPECT_FALSE(pass(2));
  EXPECT_FALSE(pass(1.9));
  EXPECT_TRUE(pass(0.1));
  EXPECT_FALSE(pass(10));

  advertising->Failures = 1;
  service->Initialise();
  // The service goes while a repeat is pending, and that repeat must not send anything any more.
  service = nullptr;
  EXPECT_FALSE(pass(10));
}

}  // namespace
}  // namespace Veltro
