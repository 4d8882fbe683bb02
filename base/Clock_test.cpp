/*
 * Tests the clock that moves on command and the one that runs on the system. The fixture's timers
 * write down their name and the steady time in whole seconds, so that order and moment of the
 * callbacks can be compared as texts.
 */
#include "base/Clock.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <latch>
#include <thread>

namespace Veltro {
namespace {

using testing::ElementsAre;

class TestClockTest : public testing::Test {
 protected:
  Clock::TimerId Start(
      double seconds, std::string name, std::function<void()> then = [] {}) {
    return Clock::Current().StartTimer(TimeSpan::FromSeconds(seconds), [=, this] {
      EXPECT_NE(std::this_thread::get_id(), testThread_);
      // Needs no lock, since Advance joins the callbacks' thread before the test reads the list.
      calls.push_back(name + " at " +
                      std::to_string(Clock::Current().Steady().Ticks() / TimeSpan::TicksPerSecond));
      then();
    });
  }

  TestClock clock;
  std::vector<std::string> calls;

 private:
  const std::thread::id testThread_ = std::this_thread::get_id();
};

TEST_F(TestClockTest, StopsAtEachTimerOnTheWay) {
  Start(3, "late");
  Start(2, "first");
  // Timers due at the same time run in the order in which they were started.
  Start(2, "second");
  // A negative delay is raised to zero, yet the callback still waits for Advance.
  Start(-1, "at once");
  EXPECT_THAT(calls, ElementsAre());
  clock.Advance(TimeSpan::FromSeconds(2));
  EXPECT_THAT(calls, ElementsAre("at once at 0", "first at 2", "second at 2"));
  clock.Advance(TimeSpan::FromDays(1));
  EXPECT_EQ(calls.back(), "late at 3");
  EXPECT_EQ(clock.UtcNow(), DateTime::Of(2020, 1, 2, 0, 0, 2));
}

TEST_F(TestClockTest, CallbacksStartAndStopTimers) {
  const Clock::TimerId stopped = Start(5, "stopped");
  Start(1, "outer", [&] {
    Clock::Current().StopTimer(stopped);
    // Due at 1 + 2 = 3. Its Sleep moves the clock to 4 from within the callback, and the outer
    // Advance then goes on to 10, short of the last timer's 21.
    Start(2, "inner", [&] { clock.Sleep(TimeSpan::FromSeconds(1)); });
    Start(20, "beyond");
  });
  clock.Advance(TimeSpan::FromSeconds(10));
  EXPECT_THAT(calls, ElementsAre("outer at 1", "inner at 3"));
  EXPECT_EQ(clock.Steady(), TimeSpan::FromSeconds(10));
}

TEST_F(TestClockTest, SettingTheDateMovesNoTimer) {
  Start(2, "timer");
  clock.SetUtcNow(DateTime::Of(2030, 1, 1));
  clock.SetUtcOffset(TimeSpan::FromHours(2));
  clock.Advance(TimeSpan::FromSeconds(1));
  EXPECT_THAT(calls, ElementsAre());
  // One second has passed since midnight, and the zone adds two hours.
  EXPECT_EQ(clock.LocalNow(), DateTime::Of(2030, 1, 1, 2, 0, 1));
}

TEST(ClockTest, TheRealOneCallsBackInTime) {
  Clock& clock = Clock::Current();
  const TimeSpan delay = TimeSpan::FromMilliseconds(2);
  const TimeSpan start = clock.Steady();
  std::latch started(1), called(1);
  Clock::TimerId timer = 0;
  timer = clock.StartTimer(delay, [&] {
    // Holds the callback back until timer has received the id that is read next.
    started.wait();
    clock.StopTimer(timer);
    called.count_down();
  });
  started.count_down();
  called.wait();
  EXPECT_GE(clock.Steady() - start, delay);
}

TEST(ClockTest, TheRealOneLetsGoOfAStoppedTimer) {
  const auto held = std::make_shared<int>();
  const Clock::TimerId timer = Clock::Current().StartTimer(TimeSpan::FromDays(300), [held] {});
  EXPECT_EQ(held.use_count(), 2);
  Clock::Current().StopTimer(timer);
  // The callback is destroyed before StopTimer returns, and its copy of the pointer with it.
  EXPECT_EQ(held.use_count(), 1);
}

}  // namespace
}  // namespace Veltro
