/*
 * Moves boxes of size 2 about and counts how often the bell on each one rings. Only the ball has a
 * Body, so each contact is found from its side, and the tests check that both sides hear of it
 * once.
 */
#include "lumen/motion/Collider.h"

#include <gtest/gtest.h>

#include "lumen/scene/Object.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

struct Bell : Component, IOverlapHandler {
  void WhenOverlapped(Collider&) override {
    // Counted before the throw, so a failing call is seen too.
    ++rung;
    if (isCracked) throw Veltro::Exception("It broke");
  }
  bool isCracked = false;
  int rung = 0;
};

Handle<Bell> MakeBox(const std::string& name, Vector2 place) {
  const auto box = Object::Make(name);
  box->Add<Collider>()->Size = {2, 2};
  box->Transform().SetPosition(place);
  return box->Add<Bell>();
}

TEST(ColliderTest, BothHearWhenTheyBeginToOverlap) {
  const auto wall = MakeBox("Wall", {0, 0});
  const auto ball = MakeBox("Ball", {5, 0});
  ball->Owner().Add<Body>();
  const auto moveTo = [&](Vector2 place, float angle = 0) {
    ball->Owner().Transform().SetPosition(place);
    ball->Owner().Transform().SetLocalAngle(angle);
    World::Step(.02);
  };
  moveTo({2, 0});  // they touch
  EXPECT_EQ(wall->rung, 0);
  // Overlapping begins here and goes on in the next step, which rings nothing more.
  moveTo({1.9f, 0});
  moveTo({1.5f, 0});
  EXPECT_EQ(wall->rung, 1);
  EXPECT_EQ(ball->rung, 1);
  moveTo({2.3f, 0});
  // Turned by 45 degrees, the ball reaches about 1.41 to the left, to .89, and the wall ends at 1.
  moveTo({2.3f, 0}, 45);  // now a corner reaches it
  EXPECT_EQ(wall->rung, 2);
  moveTo({2.3f, 2.3f}, 45);  // an upright box around it would
  // The ball's upright bounds would begin at .49, well within the wall. Its slanting side still
  // keeps clear of the wall's corner at (1, 1), which only the ball's own sides can show.
  moveTo({1.9f, 1.9f}, 45);
  EXPECT_EQ(wall->rung, 2);
}

TEST(ColliderTest, OneThatFailsIsToldOnceAndSoAreTheOthers) {
  const auto cracked = MakeBox("Cracked", {0, 0});
  const auto whole = MakeBox("Whole", {0, 1});
  const auto ball = MakeBox("Ball", {1, 0});
  cracked->isCracked = true;
  ball->Owner().Add<Body>();
  for (int i = 0; i < 5; ++i) World::Step(.02);
  EXPECT_EQ(cracked->rung, 1);
  EXPECT_EQ(whole->rung, 1);
  // Once for each of the two boxes; these overlap as well, but neither has a body to notice it.
  EXPECT_EQ(ball->rung, 2);
}

}  // namespace
}  // namespace Lumen
