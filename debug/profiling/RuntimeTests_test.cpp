#include "debug/profiling/RuntimeTests.h"

#include "debug/profiling/BatteryService.h"
#include "debug/profiling/MemoryService.h"
#include "debug/profiling/SamplingServiceTest.h"
#include "lumen/device/Screen.h"

namespace Veltro {
namespace {

using Lumen::BatteryStatus;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class RuntimeTestsTest : public SamplingServiceTest {
 protected:
  RuntimeTestsTest() { Lumen::Facts::SetBattery(.8f, BatteryStatus::Discharging); }
};

TEST_F(RuntimeTestsTest, TheHeartbeatTakesFiveMinutes) {
  PerformanceRuntimeTest::Initialize();
  PerformanceRuntimeTest::StartTests();
  auto passing = std::make_unique<std::string>(100'000, 'x');
  Frames(100, 1);
  Lumen::App::SetPaused(true);
  clock.Advance(TimeSpan::FromHours(1));
  Lumen::App::SetPaused(false);
  Frames(198, 1);
  passing = nullptr;
  Frames(1, 1);
  EXPECT_EQ(PerformanceRuntimeTest::State, TestState::Running);
  EXPECT_EQ(PerformanceRuntimeTest::TestTimeRemaining, 1);
  Frames(2, 1);
  EXPECT_EQ(PerformanceRuntimeTest::State, TestState::Completed);
  EXPECT_FLOAT_EQ(PerformanceRuntimeTest::LobbyFps, 299 / 298.f);
  EXPECT_GT(PerformanceRuntimeTest::LobbyMemoryUsed, 0);
  EXPECT_TRUE(MemoryService::ServiceRunning);
  PerformanceRuntimeTest::ResetTest();
  EXPECT_EQ(PerformanceRuntimeTest::LobbyFps, 0);
}

TEST_F(RuntimeTestsTest, TheBatteryIsWatchedWithTheScreenOn) {
  Lumen::Screen::SetSleepTimeout(Lumen::Screen::SystemSleep);
  BatteryDischargeTest::Initialize();
  BatteryDischargeTest::StartTest();
  BatteryDischargeTest::StartTest();
  EXPECT_EQ(Lumen::Screen::SleepTimeout(), Lumen::Screen::NeverSleep);
  Frames(5, 1);
  EXPECT_THAT(Saved("Battery"), SizeIs(1));
  Lumen::Facts::SetBattery(.79f, BatteryStatus::Discharging);
  Frames(5, 1);
  ASSERT_THAT(Saved("Battery"), SizeIs(2));
  EXPECT_THAT(Saved("Battery")[1], HasSubstr("\t79\t"));
  EXPECT_EQ(BatteryDischargeTest::TestStartBatteryLevel, 80);
  EXPECT_EQ(BatteryDischargeTest::ElapsedTime(), 10);

  BatteryDischargeTest::ResetTest();
  EXPECT_EQ(Lumen::Screen::SleepTimeout(), Lumen::Screen::SystemSleep);
}

TEST_F(RuntimeTestsTest, TheLongOneSavesEveryFiveMinutes) {
  LongTermTest::SaveBatteryServiceLog = false;
  LongTermTest::Initialize();
  LongTermTest::StartTest(TestSavePattern::SaveAtTimeIntervals);
  Frames(42, 7);
  EXPECT_THAT(Saved("FPS"), IsEmpty());
  Frames(1, 7);  // 301 s
  EXPECT_THAT(Saved("FPS"), SizeIs(1));
  EXPECT_EQ(LongTermTest::TimeSinceLastSave(), 0);
  Frames(42, 7);
  EXPECT_THAT(Saved("FPS"), SizeIs(1));
  Frames(1, 7);  // 602 s
  EXPECT_THAT(Saved("FPS"), SizeIs(2));
  for (const char* name : {"MemorySnapshot", "GarbageCollection"})
    EXPECT_THAT(Saved(name), SizeIs(2)) << name;
  EXPECT_THAT(Saved("Battery"), IsEmpty());
  EXPECT_TRUE(MemoryService::PrintLogToFileEnabled());

  LongTermTest::ResetTest();
  Frames(100, 7);
  EXPECT_THAT(Saved("FPS"), SizeIs(2));
}

TEST_F(RuntimeTestsTest, TheLongOneCanFollowTheBattery) {
  LongTermTest::Initialize();
  LongTermTest::StartTest(TestSavePattern::SaveOnBatteryLevelChange);
  Frames(5, 1);
  EXPECT_THAT(Saved("FPS"), SizeIs(1));
  Lumen::Facts::SetBattery(.79f, BatteryStatus::Discharging);
  Frames(5, 1);
  EXPECT_THAT(Saved("FPS"), SizeIs(2));
}

}  // namespace
}  // namespace Veltro
