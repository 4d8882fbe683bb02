/*
 * Drives tweens by stepping the World by hand and compares what their setters received with values
 * worked out for those moments. Meter records the levels, and its Note, added as a completion
 * listener, records the level that stood when the tween completed.
 */
#include "lumen/motion/Tween.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

using testing::ElementsAre;

struct Meter : Veltro::Tracked {
  void SetLevel(float level) { levels.push_back(level); }
  // Needs a level before it, as back() has no meaning on an empty vector; the end value is
  // therefore shown before Completed is raised.
  void Note() { notes.push_back(levels.back()); }

  std::vector<float> levels;
  std::vector<float> notes;
};

TEST(TweenTest, RunsInGameTimeAndEndsExactly) {
  Meter meter;
  const auto tween = Tween::Make(&meter, 0, 0.7, 1, &Meter::SetLevel)->Then(&meter, &Meter::Note)->Start();
  World::Step(0.5);
  FrameTime::SetScale(0);
  World::Step(5);
  FrameTime::SetScale(1);
  // Game time stood still at scale 0, so this step reaches 0.5 + 0.8 = 1.3 seconds. That is past
  // the length and gives exactly .7; the step after it adds nothing.
  World::Step(0.8);
  World::Step(0.5);
  EXPECT_THAT(meter.levels, ElementsAre(.35f, .35f, .7f));
  EXPECT_THAT(meter.notes, ElementsAre(.7f));
  EXPECT_FALSE(tween->Running());
}

TEST(TweenTest, CompletesThoughALastStepFails) {
  Meter meter;
  const auto tween = Tween::Make(&meter, 0, 1, .1, &Meter::SetLevel)->Then(&meter, &Meter::Note);
  // The exception comes out of Show, and Finish must still go on to Complete.
  tween->Stepped.Add([] { throw Veltro::Exception("It broke"); });
  tween->Start();
  for (int i = 0; i < 5; ++i) World::Step(.1);
  EXPECT_THAT(meter.notes, ElementsAre(1));
}

TEST(TweenTest, AnEasingSaysHowFarItIsAtHalfTime) {
  // With half the time left, CubicOut gives 1 - 0.5^3 = .875 and QuarticOut 1 - 0.5^4 = .9375.
  const std::pair<Easing, float> easings[] = {
      {Easing::Linear, .5f}, {Easing::CubicOut, .875f}, {Easing::QuarticOut, .9375f}};
  for (const auto& [easing, half] : easings) {
    Meter meter;
    Tween::Make(&meter, 0, 1, 2, &Meter::SetLevel, easing)->Start();
    World::Step(1);
    EXPECT_THAT(meter.levels, ElementsAre(half));
  }
}

// What a setter gets at half time and at the end.
template <class Value>
void ExpectHalfAndEnd(Value from, Value half, Value to) {
  Meter owner;
  std::vector<Value> values;
  Tween::Make(&owner, from, to, 1, [&values](const Value& value) { values.push_back(value); })->Start();
  World::Step(0.5);
  World::Step(0.5);
  EXPECT_EQ(values, (std::vector{half, to}));
}

TEST(TweenTest, EachKindOfValueRuns) {
  ExpectHalfAndEnd<double>(1, 2, 3);
  // Whole numbers round halves away from zero: -3 + 11 * 0.5 = 2.5 becomes 3. The full 64-bit
  // range below has its middle at -0.5, which becomes -1; its width would overflow the integer
  // type.
  ExpectHalfAndEnd<std::int32_t>(-3, 3, 8);
  ExpectHalfAndEnd<std::int64_t>(0, 4'500'000'000'000'000'001, 9'000'000'000'000'000'001);
  ExpectHalfAndEnd<std::int64_t>(INT64_MIN, -1, INT64_MAX);
  ExpectHalfAndEnd<Vector2>({0, 2}, {1, 1}, {2, 0});
  ExpectHalfAndEnd<Vector3>({0, 2, 4}, {1, 1, 4}, {2, 0, 4});
  ExpectHalfAndEnd<Color>({0, 1, 0, 1}, {.5f, .5f, 0, .5f}, {1, 0, 0, 0});
}

TEST(TweenTest, NoTimeCompletesInsideStart) {
  Meter meter;
  Tween::Make(&meter, 0, 1, 0, &Meter::SetLevel)->Then(&meter, &Meter::Note)->Start();
  EXPECT_THAT(meter.levels, ElementsAre(1));
  EXPECT_THAT(meter.notes, ElementsAre(1));
}

TEST(TweenTest, StopsWhereItIsOrGoesToTheEnd) {
  Meter meter;
  const auto make = [&] {
    return Tween::Make(&meter, 0, 4, 4, &Meter::SetLevel)->Then(&meter, &Meter::Note);
  };
  const auto stopped = make()->Start();
  World::Step(1);
  stopped->Stop();
  // Does nothing, since the tween no longer runs: the level stays at 1 and no note is made.
  stopped->Finish();
  World::Step(1);
  EXPECT_THAT(meter.levels, ElementsAre(1));

  make()->Start()->Finish();
  EXPECT_THAT(meter.levels, ElementsAre(1, 4));
  EXPECT_THAT(meter.notes, ElementsAre(4));

  make()->Start();
  make()->Start();
  Tween::StopAll(&meter);
  World::Step(1);
  EXPECT_THAT(meter.levels, ElementsAre(1, 4));
}

TEST(TweenTest, EndsWithItsOwner) {
  auto owner = std::make_unique<Meter>();
  int steps = 0;
  const auto tween = Tween::Make(owner.get(), 0, 1, 1, [&steps](float) { ++steps; })->Start();
  World::Step(0.5);
  owner.reset();
  // The setter isn't called again, and this step takes the tween off the list.
  World::Step(0.1);
  EXPECT_EQ(steps, 1);
  EXPECT_FALSE(tween->Running());
}

TEST(TweenTest, OneMayStartTheNext) {
  Meter meter;
  const auto second = Tween::Make(&meter, 10, 20, 1, &Meter::SetLevel);
  Tween::Make(&meter, 0, 1, 1, &Meter::SetLevel)->Then([&] { second->Start(); })->Start();
  // The second starts at this moment but isn't stepped in the same frame, so no 10 is recorded.
  World::Step(1);
  World::Step(0.5);
  World::Step(0.5);
  EXPECT_THAT(meter.levels, ElementsAre(1, 15, 20));
}

}  // namespace
}  // namespace Lumen
