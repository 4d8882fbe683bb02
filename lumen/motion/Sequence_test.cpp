/*
 * Checks the timing of sequences and of turns by stepping the world and reading an actor's place,
 * the words it has said, or an object's angle. PlayFor builds the common sequence: a word, a walk
 * to 10, a word, a pause, and a walk back to 0, with one more word on completion.
 */
#include "lumen/motion/Sequence.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Exception.h"
#include "lumen/motion/Turn.h"
#include "lumen/scene/Transform.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using testing::ElementsAre;

struct Actor : Veltro::Tracked {
  std::function<void()> Says(const std::string& word) {
    return [this, word] { said.push_back(word); };
  }

  float place = 0;
  std::vector<std::string> said;
};

Veltro::Ref<Sequence> PlayFor(Actor& actor) {
  const auto walk = [&actor](float to) {
    // The place is read when the step's turn comes, so a walk begins wherever the actor is by
    // then.
    return [&actor, to] {
      return Tween::Make(&actor, actor.place, to, .5, [&actor](float place) { actor.place = place; });
    };
  };
  const auto play = Sequence::Make(&actor);
  play->Completed.Add(actor.Says("end"));
  return play->Call(actor.Says("begin"))->Add(walk(10))->Call(actor.Says("there"))->Wait(.5)->Add(walk(0));
}

TEST(SequenceTest, GoesThroughItsStepsWithoutAGap) {
  Actor actor;
  PlayFor(actor)->Start();
  EXPECT_THAT(actor.said, ElementsAre("begin"));
  World::Step(.75);  // it is there since a quarter of a second
  EXPECT_THAT(actor.said, ElementsAre("begin", "there"));
  // At 1.25 in all: the walk took until .5, the pause until 1, and the way back is half done.
  World::Step(.5);
  EXPECT_FLOAT_EQ(actor.place, 5);
  World::Step(.25);
  EXPECT_THAT(actor.said, ElementsAre("begin", "there", "end"));
}

TEST(SequenceTest, StartsAnewOrStops) {
  Actor actor;
  const auto play = PlayFor(actor)->Start();
  World::Step(.25);
  // The actor is at 5 by now, so the new walk covers 5 to 10 and is at 7.5 after half its time.
  play->Start();
  World::Step(.25);
  EXPECT_FLOAT_EQ(actor.place, 7.5f) << "half of the way that was left";
  play->Stop();
  World::Step(5);
  EXPECT_FLOAT_EQ(actor.place, 7.5f);
  EXPECT_THAT(actor.said, ElementsAre("begin", "begin"));
}

TEST(SequenceTest, AStepThatFailsDoesNotEndIt) {
  Actor actor;
  Sequence::Make(&actor)
      ->Call([] { throw Veltro::Exception("the listener is broken"); })
      ->Call(actor.Says("end"))
      ->Start();
  // No step of the world is needed, since calls run within Start.
  EXPECT_THAT(actor.said, ElementsAre("end"));
}

TEST(TurnTest, GoesThroughAllTurnsOrTheShortestWay) {
  const auto arm = Object::Make("Arm");
  Transform& transform = arm->Transform();
  transform.SetLocalAngle(30);
  Turn(transform, -5760, 1)->Start();
  World::Step(.5);
  // Half way from 30 to -5760 is -2865, which reads as 15 once eight full turns are added.
  EXPECT_NEAR(transform.LocalAngle(), 360 * 8 - 2865, .01);
  World::Step(.5);
  EXPECT_EQ(transform.LocalAngle(), 0) << "the next turn begins here";

  transform.SetLocalAngle(350);
  TurnInWorld(transform, 40, 1)->Start();
  World::Step(.5);
  // From 350 to 40 the short way is 50 degrees up: half of it leads to 375, which is 15. The long
  // way would be at 195.
  EXPECT_NEAR(transform.LocalAngle(), 15, .01);
}

}  // namespace
}  // namespace Lumen
