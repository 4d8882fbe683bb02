/*
 * Checks how counters begin, wrap, restart and print, mostly through the table's exact text.
 */
#include "debug/profiling/CounterService.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(CounterServiceTest, CountersComeWithTheirFirstUseAndGoWhenTheyAreReset) {
  CounterService::Decrement("Steps");
  CounterService::Increment("Lamps");
  CounterService::Add("Lamps", 4);
  // 0 - INT32_MIN wraps round to INT32_MIN, and the decrement after it wraps again, to 2147483647.
  CounterService::Subtract("Doors", INT32_MIN);
  CounterService::Decrement("Doors");
  EXPECT_EQ(CounterService::CountersToString(), "Counter\tValue\nSteps\t-1\nLamps\t5\nDoors\t2147483647\n");
  CounterService::Reset("Steps");
  CounterService::Increment("Steps");
  EXPECT_EQ(CounterService::Counters().back(), std::make_pair(std::string("Steps"), 1));
}

TEST(CounterServiceTest, NamesStayInTheirColumn) {
  // Tab, \r and \n become one blank each, hence the two before "three".
  CounterService::Increment("one\ttwo\r\nthree");
  EXPECT_EQ(CounterService::CountersToString(), "Counter\tValue\none two  three\t1\n");
}

}  // namespace
}  // namespace Veltro
