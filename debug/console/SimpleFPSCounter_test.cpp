/*
 * Steps the world with chosen frame times and reads the counter's label afterwards.
 */
#include "debug/console/SimpleFPSCounter.h"

#include <gtest/gtest.h>

#include "lumen/scene/World.h"
#include "lumen/ui/Label.h"

namespace Veltro {
namespace {

TEST(SimpleFPSCounterTest, AveragesAHundredFrames) {
  const auto counter = Lumen::Object::Make("Counter");
  const auto label = counter->Add<Lumen::Label>();
  counter->Add<SimpleFPSCounter>();
  Lumen::World::Step(2);
  EXPECT_EQ(label->Text(), "FPS: 01");
  Lumen::World::Step(0);
  // Twice the buffer size pushes out the earlier slow and zero-length frames; 1/128 is exact in
  // binary.
  for (std::size_t i = 0; i < 2 * SimpleFPSCounter::ValuesSize; ++i) Lumen::World::Step(1. / 128);
  EXPECT_EQ(label->Text(), "FPS: 128");
}

}  // namespace
}  // namespace Veltro
