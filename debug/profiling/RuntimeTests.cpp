/*
 * Runs three tests on top of the profiling services: one of fixed length that ends in a few
 * figures, one that follows the battery, and one that keeps saving logs. Starting a test resets
 * and switches on the services it needs through MeasureAnew, and its EachFrame then decides when
 * to take the results or save them. The services are shared, so starting one test also clears what
 * another has measured with the same service. Resetting a test doesn't switch the services off.
 */
#include "debug/profiling/RuntimeTests.h"

#include <optional>

#include "base/Clock.h"
#include "debug/profiling/BatteryService.h"
#include "debug/profiling/FpsService.h"
#include "debug/profiling/GarbageCollectionService.h"
#include "debug/profiling/MemoryService.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/FrameTime.h"

namespace Veltro {

// Zero, which is none of the named states, until the test is reset or started.
TestState PerformanceRuntimeTest::State{};
double PerformanceRuntimeTest::LobbyMemoryUsed = 0;
double PerformanceRuntimeTest::LobbyMemoryAllocatedPerSecond = 0;
double PerformanceRuntimeTest::LobbyMemoryAllocatedPerFrame = 0;
double PerformanceRuntimeTest::LobbyMemoryLeakedPerSecond = 0;
double PerformanceRuntimeTest::LobbyFps = 0;
double PerformanceRuntimeTest::LobbyGarbageCollectionFrequency = 0;
double PerformanceRuntimeTest::TestTimeRemaining = 0;
StopwatchWithStartingTime PerformanceRuntimeTest::TestStopwatch;

TestState BatteryDischargeTest::State = TestState::NotStarted;
DateTime BatteryDischargeTest::TestStartDateTime;
std::int32_t BatteryDischargeTest::TestStartBatteryLevel = -1;
std::int32_t BatteryDischargeTest::LastFrameBatteryLevel = -1;
StopwatchWithStartingTime BatteryDischargeTest::TestStopwatch;

bool LongTermTest::SaveFullMemoryServiceLog = true;
bool LongTermTest::SaveMemoryServiceLog = true;
bool LongTermTest::SaveFpsServiceLog = true;
bool LongTermTest::SaveBatteryServiceLog = true;
bool LongTermTest::SaveGarbageCollectionServiceLog = true;
TestState LongTermTest::State{};
Veltro::TestSavePattern LongTermTest::TestSavePattern = Veltro::TestSavePattern::SaveAtTimeIntervals;
DateTime LongTermTest::TestStartTime;
DateTime LongTermTest::LastSaveToFileTime;

namespace {

// Empty while no battery test holds the screen awake.
std::optional<int> sleepTimeoutBefore;  // the battery test, while that keeps the screen awake
double untilNextSave = 0;
std::int32_t lastBatteryLevel = 0;

const ProcessState freshRuntimeTests([] {
  PerformanceRuntimeTest::ResetTest();
  // After ResetTest, which has set NotStarted.
  PerformanceRuntimeTest::State = {};
  // Emptied before BatteryDischargeTest::ResetTest, which would otherwise set the timeout of the
  // screen.
  sleepTimeoutBefore.reset();
  BatteryDischargeTest::ResetTest();
  untilNextSave = 0;
  lastBatteryLevel = 0;
  for (bool* isSaved : {&LongTermTest::SaveFullMemoryServiceLog, &LongTermTest::SaveMemoryServiceLog,
                        &LongTermTest::SaveFpsServiceLog, &LongTermTest::SaveBatteryServiceLog,
                        &LongTermTest::SaveGarbageCollectionServiceLog}) {
    *isSaved = true;
  }
  LongTermTest::State = {};
  LongTermTest::TestSavePattern = TestSavePattern::SaveAtTimeIntervals;
  LongTermTest::TestStartTime = LongTermTest::LastSaveToFileTime = {};
});

// Clears the service before it runs, so that nothing from earlier enters the results. The reset is
// passed in because the services name theirs differently.
template <class Service>
void MeasureAnew(void (*reset)()) {
  Service::Initialize();
  reset();
  Service::ServiceRunning = true;
}

}  // namespace

void PerformanceRuntimeTest::StartTests() {
  MeasureAnew<FpsService>(&FpsService::ResetService);
  MeasureAnew<GarbageCollectionService>(&GarbageCollectionService::Reset);
  MeasureAnew<MemoryService>(&MemoryService::ResetService);
  Lumen::EngineLog::Information("App Heartbeat Test Started");
  State = TestState::Running;
  TestStopwatch.Restart();
}

// Clears the figures and stops the clock of the test, but leaves the samples of the services
// alone.
void PerformanceRuntimeTest::ResetTest() {
  LobbyMemoryUsed = LobbyMemoryAllocatedPerSecond = LobbyMemoryAllocatedPerFrame = 0;
  LobbyMemoryLeakedPerSecond = LobbyFps = LobbyGarbageCollectionFrequency = 0;
  TestTimeRemaining = 0;
  State = TestState::NotStarted;
  TestStopwatch.Reset();
}

void PerformanceRuntimeTest::WhenCreated() {
  SamplingService::WhenCreated();
  if (HasOwner() && Lumen::App::About().DevelopmentBuild) ResetTest();
}

void PerformanceRuntimeTest::EachFrame() {
  // The stopwatch stands still while the test is paused and after it has finished, so the results
  // are taken once.
  if (!TestStopwatch.IsRunning()) return;
  // Ends at or a little below 0: a last frame at 300.02 seconds leaves -.02.
  TestTimeRemaining = MemoryAndFpsTestInSeconds - TestStopwatch.Elapsed().TotalSeconds();
  if (TestTimeRemaining > 0) return;
  TestStopwatch.Stop();
  // What the heap held after its last fall, not what it holds now. It is 0 if the heap never fell
  // during the test.
  LobbyMemoryUsed = MemoryService::MemoryAfterLastGarbageCollection();
  LobbyMemoryAllocatedPerSecond = MemoryService::MemoryIncreasePerSecond();
  LobbyMemoryAllocatedPerFrame = MemoryService::FrameToFrameMemoryIncrease();
  LobbyMemoryLeakedPerSecond = MemoryService::MemoryLeakedPerSecond();
  LobbyFps = FpsService::AverageFps;
  LobbyGarbageCollectionFrequency = GarbageCollectionService::GarbageCollectionsPerMinute;
  State = TestState::Completed;
}

// Nothing is measured in the background.
void PerformanceRuntimeTest::WhenPaused(bool paused) {
  // The state stays Running during a pause, which tells a paused test from a finished one. Without
  // the check, coming back to the app would start the stopwatch of a test that isn't under way.
  if (State == TestState::Running) paused ? TestStopwatch.Stop() : TestStopwatch.Start();
}

void BatteryDischargeTest::StartTest() {
  MeasureAnew<BatteryService>(&BatteryService::ResetBatteryLogs);
  // Only the first start remembers the timeout. A second one without a reset would take NeverSleep
  // for the earlier setting, and the screen would stay awake for good.
  if (!sleepTimeoutBefore) sleepTimeoutBefore = Lumen::Screen::SleepTimeout();
  Lumen::Screen::SetSleepTimeout(Lumen::Screen::NeverSleep);
  Lumen::EngineLog::Information("Battery Discharge Test Started");
  State = TestState::Running;
  TestStartDateTime = Clock::Current().UtcNow();
  TestStartBatteryLevel = BatteryService::Level();
  TestStopwatch.Restart();
}

void BatteryDischargeTest::ResetTest() {
  // Empties the memory as it restores the timeout, so another reset doesn't overwrite what has
  // been set since.
  if (sleepTimeoutBefore) Lumen::Screen::SetSleepTimeout(*std::exchange(sleepTimeoutBefore, std::nullopt));
  TestStopwatch.Reset();
  State = TestState::NotStarted;
  TestStartDateTime = {};
  TestStartBatteryLevel = LastFrameBatteryLevel = -1;
}

void BatteryDischargeTest::WhenCreated() {
  SamplingService::WhenCreated();
  // Sets the state alone; the timeout of the screen and the start values stay as they are.
  if (HasOwner()) State = TestState::NotStarted;
}

void BatteryDischargeTest::EachFrame() {
  if (State != TestState::Running) return;
  const std::int32_t level = BatteryService::CurrentBatteryLog().Level;
  // Stores the new level and compares the old one in one step. After a reset the old one is -1, so
  // levels of 80, 80 and 79 save in the first and third frames.
  if (std::exchange(LastFrameBatteryLevel, level) == level) return;
  BatteryService::PrintBatteryToFile(FileSaveAction::PrintFilePath);
}

void LongTermTest::StartTest(Veltro::TestSavePattern pattern) {
  TestSavePattern = pattern;
  untilNextSave = SaveInterval;
  TestStartTime = LastSaveToFileTime = Clock::Current().UtcNow();
  if (SaveGarbageCollectionServiceLog)
    MeasureAnew<GarbageCollectionService>(&GarbageCollectionService::Reset);
  if (SaveFpsServiceLog) MeasureAnew<FpsService>(&FpsService::ResetService);
  if (SaveBatteryServiceLog) MeasureAnew<BatteryService>(&BatteryService::ResetBatteryLogs);
  // The snapshots and the full log come from the same service, so either of them needs it.
  if (SaveMemoryServiceLog || SaveFullMemoryServiceLog)
    MeasureAnew<MemoryService>(&MemoryService::ResetService);
  // Must follow MeasureAnew, as MemoryService::ResetService switches the full log off.
  if (SaveFullMemoryServiceLog) MemoryService::EnablePrintLogToFile();
  Lumen::EngineLog::Information("Long Term Test Started");
  State = TestState::Running;
}

// Only ends the saving at intervals or level changes. A full memory log that StartTest enabled
// goes on.
void LongTermTest::ResetTest() { State = TestState::NotStarted; }

double LongTermTest::TimeSinceTestStarted() {
  return (Clock::Current().UtcNow() - TestStartTime).TotalSeconds();
}
double LongTermTest::TimeSinceLastSave() {
  return (Clock::Current().UtcNow() - LastSaveToFileTime).TotalSeconds();
}

void LongTermTest::WhenCreated() {
  SamplingService::WhenCreated();
  if (HasOwner()) ResetTest();
}

void LongTermTest::EachFrame() {
  if (State != TestState::Running) return;
  const std::int32_t level = BatteryService::CurrentBatteryLog().Level;
  // The level is stored with either pattern, but the interval below replaces the decision.
  bool saves = std::exchange(lastBatteryLevel, level) != level;
  if (TestSavePattern == Veltro::TestSavePattern::SaveAtTimeIntervals) {
    untilNextSave -= Lumen::FrameTime::Delta();
    saves = untilNextSave <= 0;
    // Adds to the remainder instead of setting the interval anew, so late frames don't add up: -.5
    // becomes 299.5. There is at most one save per frame, even after a very long one.
    if (saves) untilNextSave += SaveInterval;
  }
  if (!saves) return;
  LastSaveToFileTime = Clock::Current().UtcNow();
  // The full log isn't saved here, as MemoryService writes its blocks by itself.
  if (SaveMemoryServiceLog) MemoryService::PrintMemorySnapshotToFile();
  if (SaveFpsServiceLog) FpsService::PrintFpsToFile(FileSaveAction::None);
  if (SaveBatteryServiceLog) BatteryService::PrintBatteryToFile(FileSaveAction::None);
  if (SaveGarbageCollectionServiceLog)
    GarbageCollectionService::PrintGarbageCollectionToFile(FileSaveAction::None);
}

}  // namespace Veltro
