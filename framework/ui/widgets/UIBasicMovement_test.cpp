/*
 * Runs the same drift in each of the four directions, then checks a negative speed and the return
 * when disabled. Stepping by the fixed step length makes the places predictable.
 */
#include "framework/ui/widgets/UIBasicMovement.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

TEST(UIBasicMovementTest, DriftsAlongItsAxisAndStartsAnewBeyondTheEnd) {
  struct Case {
    MovementType Direction;
    Lumen::Vector3 Step;
  };
  for (const auto& [direction, step] : {Case{MovementType::Left, {-2, 0}}, Case{MovementType::Right, {2, 0}},
                                        Case{MovementType::Up, {0, -2}}, Case{MovementType::Down, {0, 2}}}) {
    const auto object = Lumen::Object::Make("Cloud");
    const Lumen::Vector3 start(100, 100);
    object->Transform().SetLocalPosition(start);
    const auto movement = object->Add<UIBasicMovement>();
    movement->Direction = direction;
    movement->Speed = 2;
    // One part of the step is zero, so the sum is the signed step, and the limit lies between the
    // second and the third place.
    movement->ResetPositionAt = 100 + 1.5f * (step.X + step.Y);
    movement->Play();
    std::vector<Lumen::Vector3> places;
    for (int i = 0; i < 4; ++i) {
      Lumen::World::Step(Lumen::FrameTime::FixedStep);
      places.push_back(object->Transform().LocalPosition());
    }
    // Going right, X runs 102, 104, 100, 102 with the limit at 103; the step that resets doesn't
    // move as well.
    EXPECT_THAT(places, testing::ElementsAre(start + step, start + step * 2, start, start + step));

    // The speed is set to 0 before the move, so the object stays at its last place.
    movement->Speed = -1;
    Lumen::World::Step(Lumen::FrameTime::FixedStep);
    EXPECT_EQ(object->Transform().LocalPosition(), start + step);
    EXPECT_EQ(movement->Speed, 0);
    movement->SetEnabled(false);
    EXPECT_EQ(object->Transform().LocalPosition(), start);
  }
}

}  // namespace
}  // namespace Veltro
