/*
 * Drives a wheel through simulated time and checks where it stops and what it tells. The fixture
 * makes a ring of radius 100 and a wheel that turns it, and Build fills the ring with segments
 * that report their own collisions. A test calls Spin or SkipSpin, lets Run step the world where
 * time has to pass, and then compares the collected events with what Highlighted and Top see. The
 * counters come from two sources, hits from the wheel and passed from the segments' detectors.
 */
#include "framework/ui/wheel/UIWheel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/ui/widgets/SegmentCollisionDetector.h"
#include "lumen/motion/Animator.h"
#include "lumen/motion/Collider.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/ui/RadialLayout.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {
namespace {

using Lumen::Object;
using testing::ElementsAre;

class UIWheelTest : public testing::Test {
 protected:
  UIWheelTest() {
    container->Add<Lumen::RadialLayout>()->SetRadius(100);
    wheel->ContainerSegments = &container->Transform();
    wheel->OnConstantSpeedStarted.Add([this] { Note("fast"); });
    wheel->OnSlowingDownStarted.Add([this] { Note("slower"); });
    wheel->OnWheelLanded.Add([this] { Note("landed"); });
    wheel->OnWheelPointerHit.Add([this] { ++hits; });
  }

  void Note(const std::string& what) {
    // Times count from begin, not from the start of the world. Rounding to hundredths hides what
    // the many small steps add up to in error, so that texts such as "fast 0.7" can be compared.
    events.push_back(what + " " + NumberText(std::round((Lumen::FrameTime::Now() - begin) * 100) / 100));
  }
  void Build(int segments) {
    for (int i = 0; i < segments; ++i) {
      const auto segment = Object::Make(std::to_string(i), container);
      // Off at first, so an animator that Highlighted finds on was switched on by the wheel.
      segment->Add("Lumen.Animator")->SetEnabled(false);
      segment->Add<Lumen::Collider>()->Size = {10, 10};
      segment->Add<SegmentCollisionDetector>()->CollisionDetected.Add([this] { ++passed; });
    }
  }
  void AddPointer() {
    const auto pointer = Object::Make("Pointer");
    pointer->Transform().SetLocalPosition({0, 100});
    pointer->Add<Lumen::Collider>()->Size = {4, 4};
    wheel->Pointer = &pointer->Transform();
    wheel->PointerCollider = pointer;
  }

  // All that happens until nothing moves any more.
  std::vector<std::string> Run(double seconds = 12, double step = .05) {
    for (double time = 0; time < seconds; time += step) Lumen::World::Step(step);
    return std::exchange(events, {});
  }
  std::vector<std::string> Highlighted() const {
    std::vector<std::string> names;
    for (const auto& segment : container->Children()) {
      if (segment->Get<Lumen::Animator>()->Enabled()) names.push_back(segment->Name());
    }
    return names;
  }
  // The segment under the pointer, which stands at the top.
  std::string Top() const {
    const auto segments = container->Children();
    const auto height = [](const auto& segment) { return segment->Transform().Position().Y; };
    return (*std::ranges::max_element(segments, {}, height))->Name();
  }

  const Lumen::Handle<Object> container = Object::Make("Segments");
  const Lumen::Handle<UIWheel> wheel = Object::Make("Wheel")->Add<UIWheel>();
  double begin = 0;
  std::vector<std::string> events;
  int hits = 0;    // that the wheel tells of
  int passed = 0;  // segments that really met the pointer
};

TEST_F(UIWheelTest, LandsOnTheChosenSegmentAgainAndAgain) {
  Build(8);
  wheel->Spin(3);
  EXPECT_THAT(Run(), ElementsAre("fast 0.7", "slower 4.7", "landed 7.5"));
  EXPECT_NEAR(container->Transform().LocalAngle(), 135, .01);
  EXPECT_EQ(Top(), "3");
  EXPECT_THAT(Highlighted(), ElementsAre("3"));
  EXPECT_EQ(container->ChildAt(7)->Name(), "3");  // drawn above the others

  begin = Lumen::FrameTime::Now();
  // The landing moved "3" to the end of the children. With the others in their old order, index 5
  // now holds "6", so the place of a segment can't be taken from its current index.
  wheel->Spin(5);
  EXPECT_THAT(Run(), ElementsAre("fast 0.7", "slower 4.7", "landed 7.5"));
  EXPECT_EQ(Top(), "5");
  EXPECT_THAT(Highlighted(), ElementsAre("5"));
}

TEST_F(UIWheelTest, SegmentsThatAreBuiltAfterALandingGetPlacesOfTheirOwn) {
  Build(7);
  wheel->SkipSpin(3);
  EXPECT_THAT(events, ElementsAre("landed 0"));
  // Seven segments lie 360 / 7 = 51.43 degrees apart, which puts "3" at 154.29. The wheel is
  // expected at the whole degree, 154.
  EXPECT_NEAR(container->Transform().LocalAngle(), 720 - 566, .01);
  wheel->Reset();
  wheel->Empty();
  EXPECT_EQ(container->ChildCount(), 0u);
  Build(4);
  // Four segments lie 90 degrees apart, so the one with index 2 belongs opposite the top, at -100.
  EXPECT_NEAR(container->ChildAt(2)->Transform().Position().Y, -100, .01);
  wheel->SkipSpin(2);
  EXPECT_EQ(Top(), "2");
}

TEST_F(UIWheelTest, TheBackendMayNameNoSegment) {
  wheel->Spin(0);
  EXPECT_THAT(Run().back(), testing::StartsWith("landed"));
  Build(8);
  wheel->Spin(-1);
  EXPECT_THAT(Run().back(), testing::StartsWith("landed"));
  EXPECT_THAT(Highlighted(), ElementsAre());
}

TEST_F(UIWheelTest, ThePointerGivesWayToEachSegmentUntilTheWheelLands) {
  AddPointer();
  Build(4);
  wheel->IdleSpinLoopsPerSecond = .5f;
  wheel->StartIdleSpin();
  // Half a loop per second makes 378 degrees in 2.1 seconds, safely past the full turn. A step of
  // .02 moves a segment by about 6 units; one of .05 would move it by almost 16, and it could jump
  // over a pointer that it overlaps for only about 14.
  Run(2.1, .02);
  EXPECT_EQ(hits, 5);  // the one that lay there, and a full turn
  EXPECT_NE(wheel->Pointer->LocalAngle(), 0);
  wheel->StopIdleSpin();
  Run(1, .02);
  EXPECT_EQ(wheel->Pointer->LocalAngle(), 0);

  wheel->Spin(1);
  Run(1, .02);
  // The second spin begins while the first is still under way.
  wheel->Spin(2);
  Run(7, .02);
  EXPECT_GT(hits, 10);
  EXPECT_EQ(hits, passed);

  const int before = std::exchange(passed, 0);
  // Turned by hand after the landing: at 45 degrees the pointer stands in a gap, at 0 one segment
  // comes back to it. The detector reports that, but the wheel no longer does.
  for (const float angle : {45.f, 0.f}) {
    container->Transform().SetLocalAngle(angle);
    Run(.1, .02);
  }
  EXPECT_EQ(passed, 1);
  EXPECT_EQ(hits, before);
}

}  // namespace
}  // namespace Veltro
