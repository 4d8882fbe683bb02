/*
 * Checks the table and the rate against a made-up collector with two generations.
 */
#include "debug/profiling/GarbageCollectionService.h"

#include "debug/profiling/SamplingServiceTest.h"

namespace Veltro {
namespace {

using GarbageCollectionServiceTest = SamplingServiceTest;

TEST_F(GarbageCollectionServiceTest, LogsEachRunOfACollector) {
  std::vector<std::int32_t> runs{0, 3};
  GarbageCollectionService::Collections = [&runs] { return runs; };
  GarbageCollectionService::Initialize();
  GarbageCollectionService::Reset();
  GarbageCollectionService::ServiceRunning = true;
  Frames(10, 1);
  // Generation 0 jumps by two at once, which makes a single row. Its 11 seconds count from Reset,
  // as it had no row before.
  runs = {2, 3};
  Frames(10, 1);
  EXPECT_EQ(
      GarbageCollectionService::GarbageCollectionToString(),
      "DateTime\tGeneration\tCollections For Generation\tTime Since Last Collection For Generation\tState\n"
      "2020-1-1 12-00-01.000000\t1\t3\t1\t\n"
      "2020-1-1 12-00-11.000000\t0\t2\t11\t\n");
  // Two rows in 20 seconds.
  EXPECT_EQ(GarbageCollectionService::GarbageCollectionsPerMinute, 6);
}

}  // namespace
}  // namespace Veltro
