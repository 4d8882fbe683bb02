#include "base/Signal.h"

#include <gtest/gtest.h>

#include <future>

#include "base/Clock.h"

namespace Veltro {
namespace {

TEST(SignalTest, WaitsOnTheClockOrUntilItIsSet) {
  TestClock clock;
  Signal signal;
  EXPECT_FALSE(signal.Wait(TimeSpan()));

  const auto wait = [&] { return signal.Wait(TimeSpan::FromMinutes(3)); };
  auto waiting = std::async(std::launch::async, wait);
  // The timer may start after this call, so time goes on until the wait is over.
  while (waiting.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) {
    clock.Advance(TimeSpan::FromMinutes(1));
  }
  EXPECT_FALSE(waiting.get());

  waiting = std::async(std::launch::async, wait);
  signal.Set();
  EXPECT_TRUE(waiting.get());
  EXPECT_TRUE(wait());
  signal.Reset();
  EXPECT_FALSE(signal.IsSet());
}

}  // namespace
}  // namespace Veltro
