#include "debug/profiling/StopwatchService.h"

#include <gtest/gtest.h>

#include "base/Clock.h"

namespace Veltro {
namespace {

TEST(StopwatchServiceTest, StopwatchesGoOnWhereTheyWerePaused) {
  TestClock clock;
  const auto pass = [&](double seconds) { clock.Advance(TimeSpan::FromSeconds(seconds)); };
  StopwatchService::Start("Start", 12.5f);
  pass(1);
  StopwatchService::Start("Start", 99);
  pass(0.25);
  StopwatchService::Pause("Start");
  StopwatchService::Pause("Nobody");
  pass(7);
  EXPECT_EQ(StopwatchService::GetStopwatchTime("Start"), 13.75);
  StopwatchService::Start("Start");
  StopwatchService::Start("Loop");
  pass(1);
  EXPECT_EQ(StopwatchService::Stopwatches()[0].second.ElapsedMilliseconds(), 14750);

  StopwatchService::Reset("Start");
  pass(1);
  EXPECT_EQ(StopwatchService::StopwatchesToString(),
            "Stopwatch Name\tTotal Time\tIsRunning\nStart\t12.5\tPaused\nLoop\t2\tRunning\n");
}

}  // namespace
}  // namespace Veltro
