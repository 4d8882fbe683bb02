#include "debug/profiling/TimestampService.h"

#include <gtest/gtest.h>

#include "base/Clock.h"

namespace Veltro {
namespace {

TEST(TimestampServiceTest, TellsWhatLiesBetweenEvents) {
  TestClock clock;
  clock.SetUtcNow(DateTime::Of(2021, 3, 4, 13, 6, 7));
  for (const char* text : {"A", "B", "A"}) {
    TimestampService::LogNow(text);
    clock.Advance(TimeSpan::FromSeconds(1.25));
  }
  EXPECT_EQ(TimestampService::TimestampsToString(),
            "Datetime\tTimeSinceLastLog\tTimeSinceLastIdenticalLog\tLog\n"
            "2021-3-4 01-06-07.000000\t0\t0\tA\n"
            "2021-3-4 01-06-08.250000\t1.25\t0\tB\n"
            "2021-3-4 01-06-09.500000\t1.25\t2.5\tA\n");
  TimestampService::Remove(1);
  TimestampService::LogNow("C");
  EXPECT_EQ(TimestampService::Timestamps().rbegin()->first, 4);
  TimestampService::Reset();
  TimestampService::LogNow("D");
  EXPECT_EQ(TimestampService::Timestamps().at(1).Log, "D");
}

}  // namespace
}  // namespace Veltro
