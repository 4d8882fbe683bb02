/*
 * Runs FpsService on simulated frames, 16 ms each unless told otherwise, and checks its counts and
 * rates. The first frame of a test has nothing to measure from and so counts with 0 ms.
 */
#include "debug/profiling/FpsService.h"

#include "debug/profiling/SamplingServiceTest.h"
#include "lumen/scene/FrameTime.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::Pair;

class FpsServiceTest : public SamplingServiceTest {
 protected:
  FpsServiceTest() {
    Lumen::FrameTime::SetTargetRate(60);
    FpsService::Initialize();
    // EachFrame takes no samples while this is false.
    FpsService::ServiceRunning = true;
  }
};

TEST_F(FpsServiceTest, CountsFramesByTheirLength) {
  Frames(1);
  EXPECT_EQ(FpsService::AverageFps, 0);  // no time has been measured
  EXPECT_EQ(FpsService::DroppedFramesPerMinute, 0);
  Frames(60);
  EXPECT_THAT(FpsService::FramesWithFrameTime, ElementsAre(Pair(0, 1), Pair(16, 60)));
  EXPECT_EQ(FpsService::MostFramesInALength, 60);
  EXPECT_EQ(FpsService::DroppedFrames, -3);
  // 60 * -3 / 0.96, from the whole number of dropped frames.
  EXPECT_FLOAT_EQ(FpsService::DroppedFramesPerMinute, -187.5);
  EXPECT_FLOAT_EQ(FpsService::AverageFps, 61 / .96f);
  EXPECT_FLOAT_EQ(FpsService::FpsStandardDeviation, std::sqrt(.96f / 60));
  Frames(3);
  // The second ends with the 64th frame, after 63 * 16 ms = 1.008 s.
  EXPECT_EQ(FpsService::CurrentFps, 64);
  EXPECT_EQ(FpsService::FpsToString(), "Frame Time in ms\tFrame count\n0\t1\n16\t63\n");
}

TEST_F(FpsServiceTest, ABreakIsNoFrame) {
  Frames(10);
  FpsService::ServiceRunning = false;
  Frames(100);
  FpsService::ServiceRunning = true;
  Frames(10);
  // One 0 comes from the very first frame and one from the first after the break; each is followed
  // by 9 frames of 16 ms.
  EXPECT_THAT(FpsService::FramesWithFrameTime, ElementsAre(Pair(0, 2), Pair(16, 18)));
}

TEST_F(FpsServiceTest, TheBackgroundIsNoFrame) {
  Frames(10);
  Lumen::App::SetPaused(true);
  // The frame stopwatch stands still meanwhile, so the hour enters no length.
  clock.Advance(TimeSpan::FromHours(1));
  Lumen::App::SetPaused(false);
  Frames(10);
  EXPECT_THAT(FpsService::FramesWithFrameTime, ElementsAre(Pair(0, 1), Pair(16, 19)));
}

TEST_F(FpsServiceTest, AnotherTargetBeginsAnew) {
  Frames(10);
  Lumen::FrameTime::SetTargetRate(50);
  Frames(5, .04);
  EXPECT_EQ(FpsService::NumberOfFramesLogged, 5);
  // In 5 * 0.04 = 0.2 s, 10 frames were due at 50 a second, and 5 came.
  EXPECT_EQ(FpsService::DroppedFrames, 5);
  EXPECT_THAT(FpsService::FramesWithFrameTime, ElementsAre(Pair(0, 1), Pair(16, 9), Pair(40, 5)));
}

TEST_F(FpsServiceTest, ASecondComponentGoesAgain) {
  const auto object = Lumen::Object::Make("Second");
  object->Add<FpsService>();
  // The whole object goes, not just the extra component.
  EXPECT_FALSE(object);
  EXPECT_THAT(log, testing::Each("Only one instance of FPS Service is allowed"));
  EXPECT_EQ(log.size(), 2);

  Frames(5);
  FpsService::Dispose();
  Frames(5);
  // Dispose ends the sampling but keeps the totals, so the frames after the next Initialize
  // continue from 5.
  EXPECT_EQ(FpsService::NumberOfFramesLogged, 5);
  FpsService::Initialize();
  Frames(5);
  EXPECT_EQ(FpsService::NumberOfFramesLogged, 10);
}

}  // namespace
}  // namespace Veltro
