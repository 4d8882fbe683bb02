/*
 * Tests the timers of the inventory and the events of the progression meters, both with a factory
 * that records calls instead of waiting. The inventory test reads the delays that are still
 * running after each list. The meter test collects every event as a word and compares the words
 * after each step, so both a missing and an extra event show up.
 */
#include "app/economy/rewards/Inventory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/economy/rewards/ProgressionMeters.h"
#include "backend/api/TestEbrix.h"

namespace Veltro {
namespace {

// Calls that the test lets run out.
class TestCalls final : public IDeferredCallFactory, public IExpirationTimerFactory {
 public:
  struct Call final : IDeferredCall {
    TimeSpan Delay;
    std::function<void()> Action;
    bool Aborted = false;

    void Reset() override {}
    void Reset(TimeSpan) override {}
    void Abort() override { Aborted = true; }
  };
  // Keeps aborted calls too, in the order in which they were made; Running filters them out.
  std::vector<Ref<Call>> All;

  Ref<IDeferredCall> Execute(TimeSpan delay, std::function<void()> action, bool, bool) override {
    const auto call = All.emplace_back(MakeRef<Call>());
    call->Delay = delay;
    call->Action = std::move(action);
    return call;
  }
  // Meters ask for their timers through this factory method, so they end up in the same list as
  // the inventory's.
  Ref<IDeferredCall> Create(TimeSpan time, std::function<void()> onExpired) override {
    return Execute(time, std::move(onExpired), false, true);
  }
  // The hours of those that still run.
  std::vector<double> Running() const {
    std::vector<double> hours;
    for (const auto& call : All) {
      if (!call->Aborted) hours.push_back(call->Delay.TotalHours());
    }
    return hours;
  }
};

using testing::ElementsAre;
using testing::IsEmpty;

class InventoryTest : public testing::Test {
 protected:
  Ref<IDripPackage> Package(std::int32_t id, double days, std::optional<double> hoursToReward = {}) {
    const auto package = MakeRef<DripPackage>();
    package->UserRecurringRewardId = id;
    package->ExpiryDate = time->Now() + TimeSpan::FromDays(days);
    if (hoursToReward) package->TimeToNextReward = TimeSpan::FromHours(*hoursToReward);
    return package;
  }

  TestClock clock;
  const Ref<Time> time = MakeRef<Time>();
  const Ref<TestCalls> calls = MakeRef<TestCalls>();
  // Declared last and so destroyed first, while the clock and the calls still exist.
  InventoryManager inventory{time, calls};
};

TEST_F(InventoryTest, TimersEndWithTheirItemOrWithANewDate) {
  inventory.Update(MakeList<Ref<IDripPackage>>({Package(1, 1, 3), Package(2, 5)}));
  // Package 1 gives 24 hours to its date and 3 to its reward; package 2 gives 120 to its date and
  // has no reward time.
  EXPECT_THAT(calls->Running(), ElementsAre(24, 3, 120));
  inventory.Update(MakeList<Ref<IDripPackage>>({Package(1, 2, 3)}));  // the other one is gone
  // The new date replaces 24 by 48, behind the 3 that was left running because the reward time is
  // the same. The 120 ended with package 2.
  EXPECT_THAT(calls->Running(), ElementsAre(3, 48));
  inventory.Clear();
  EXPECT_THAT(calls->Running(), IsEmpty());
}

class MetersTest : public testing::Test {
 protected:
  MetersTest() {
    meters.Completed.Add(&meters, [this] { told += "completed "; });
    meters.Expired.Add(&meters, [this] { told += "expired "; });
    // The meter that was there before decides the word: none gives "first", any other gives
    // "next".
    meters.New.Add(&meters, [this](const auto& before) { told += before ? "next " : "first "; });
    meters.Disabled.Add(&meters, [this](const auto&) { told += "disabled "; });
  }
  std::string After(std::int32_t id, ProgressionMeterStatus status, std::int64_t seconds) {
    const auto meter = MakeRef<CoinsProgressionMeter>();
    meter->Id = id;
    meter->Status = status;
    meter->TimeRemaining = seconds;
    meters.Update(Ref<IProgressionMeter>(meter));
    // Empties the record as it is read, so each step sees only its own events.
    return std::exchange(told, {});
  }
  std::string AfterNone() {
    meters.Update(Ref<IProgressionMeter>());
    return std::exchange(told, {});
  }

  std::string told;
  const Ref<TestCalls> calls = MakeRef<TestCalls>();
  ProgressionMeters::Manager meters{calls};
};

TEST_F(MetersTest, TellsWhatBecomesOfAMeter) {
  using enum ProgressionMeterStatus;
  EXPECT_EQ(After(1, InProgress, 3600), "first ");
  // The same meter with more time tells nothing, but its timer of one hour gives way to one of
  // two.
  EXPECT_EQ(After(1, InProgress, 7200), "");
  EXPECT_THAT(calls->Running(), ElementsAre(2));
  EXPECT_EQ(After(1, Complete, 7200), "completed ");
  // Completion is told once, however often the backend repeats it.
  EXPECT_EQ(After(1, Complete, 7200), "");
  EXPECT_THAT(calls->Running(), IsEmpty());
  // A meter that arrives complete is announced before it is completed.
  EXPECT_EQ(After(2, Complete, 0), "next completed ");
  EXPECT_EQ(AfterNone(), "disabled ");
  EXPECT_EQ(AfterNone(), "");

  EXPECT_EQ(After(3, InProgress, 3600), "first ");
  // After Full, a meter that disappears counts as completed and not as disabled.
  meters.Full.Raise();
  EXPECT_EQ(AfterNone(), "completed ");
  EXPECT_THAT(calls->Running(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
