/*
 * Checks that a Draggable with no canvas scaler above it warns once and removes itself, while its
 * object stays.
 */
#include "debug/profiling/Draggable.h"

#include <gmock/gmock.h>

#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

TEST(DraggableTest, StaysWhereItIsWithoutACanvas) {
  const Lumen::TestLog log;
  const auto object = Lumen::Object::Make("Grip");
  object->Add<Draggable>();
  // The component starts within this step, and its search for a canvas fails there.
  Lumen::World::Step(0.1);
  EXPECT_FALSE(object->Get<Draggable>());
  EXPECT_THAT(log, testing::ElementsAre("Draggable object Grip failed to find a related Canvas Scaler"));
}

}  // namespace
}  // namespace Veltro
