/*
 * Checks that the used heap follows a large block as it comes and goes, and that the figures
 * contain one another.
 */
#include "lumen/device/Memory.h"

#include <gtest/gtest.h>

#include <memory>
#include <vector>

namespace Lumen {
namespace {

TEST(MemoryTest, TellsWhatLivesNow) {
  constexpr std::int64_t Size = 10'000'000;
  const auto before = Memory::Now();
  EXPECT_GT(before.UsedHeap, 0);
  EXPECT_GE(before.Reserved, before.ReservedHeap);
  auto block = std::make_unique<std::vector<char>>(Size);
  const auto with = Memory::Now();
  // The vector object and the allocator's rounding come on top of the 10'000'000 bytes, hence the
  // tolerance.
  EXPECT_NEAR(static_cast<double>(with.UsedHeap - before.UsedHeap), Size, 10'000);
  EXPECT_GE(with.ReservedHeap, with.UsedHeap);
  block.reset();
  EXPECT_NEAR(static_cast<double>(Memory::Now().UsedHeap - before.UsedHeap), 0, 10'000);
}

}  // namespace
}  // namespace Lumen
