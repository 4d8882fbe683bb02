/*
 * Declares three tests that a caller starts and resets through static methods, while their private
 * hooks do the work frame by frame. Progress and results are public static fields, to be read at
 * any time, and there is one run of each test per process. The first test ends by itself; the
 * other two go on until they are reset.
 */
#pragma once

#include <cstdint>

#include "base/DateTime.h"
#include "debug/profiling/SamplingService.h"
#include "debug/profiling/StopwatchService.h"

namespace Veltro {

// Starts at 1, so a zeroed State differs from NotStarted.
enum class TestState : std::int32_t { NotStarted = 1, Running, Completed, CompletedAndLogged };
enum class TestSavePattern : std::int32_t { SaveOnBatteryLevelChange = 1, SaveAtTimeIntervals };

// Five minutes of frames and memory, which end in six figures.
class PerformanceRuntimeTest final : public SamplingService<PerformanceRuntimeTest> {
 public:
  static constexpr const char* ObjectName = "AppHeartbeatTest";
  static constexpr const char* DisplayName = "App Heartbeat Test";
  static constexpr std::int32_t MemoryAndFpsTestInSeconds = 300;

  // May be called during a run, which then begins again with its full time.
  static void StartTests();
  static void ResetTest();

  static TestState State;
  // This and the other Lobby figures are filled in together when the test completes, and keep
  // their values until ResetTest or the next completion.
  static double LobbyMemoryUsed;  // bytes
  static double LobbyMemoryAllocatedPerSecond;
  static double LobbyMemoryAllocatedPerFrame;
  static double LobbyMemoryLeakedPerSecond;
  static double LobbyFps;
  static double LobbyGarbageCollectionFrequency;
  // Brought up to date each frame while the stopwatch runs; it stands still during a pause.
  static double TestTimeRemaining;  // seconds
  static StopwatchWithStartingTime TestStopwatch;

 private:
  void WhenCreated() override;
  void EachFrame() override;
  void WhenPaused(bool paused) override;
};

// Keeps the screen awake and saves the battery's log with each change of its level, until it is reset.
class BatteryDischargeTest final : public SamplingService<BatteryDischargeTest> {
 public:
  static constexpr const char* ObjectName = "BatteryDischargeTest";
  static constexpr const char* DisplayName = "Battery Discharge Test";

  static void StartTest();
  // Also gives the screen its earlier timeout back.
  static void ResetTest();

  static TestState State;
  static DateTime TestStartDateTime;
  static std::int32_t TestStartBatteryLevel;  // percent; -1: it hasn't started
  // -1 after a reset, so the first level that is read counts as a change and is saved.
  static std::int32_t LastFrameBatteryLevel;
  static StopwatchWithStartingTime TestStopwatch;
  static double ElapsedTime() { return TestStopwatch.Elapsed().TotalSeconds(); }

 private:
  void WhenCreated() override;
  void EachFrame() override;
};

// Saves what the chosen services measure, again and again until it is reset.
class LongTermTest final : public SamplingService<LongTermTest> {
 public:
  static constexpr const char* ObjectName = "LongTermTest";
  static constexpr const char* DisplayName = "Long Term Test";
  static constexpr std::int32_t SaveInterval = 300;  // seconds

  static void StartTest(TestSavePattern pattern);
  // Leaves the start and save times as they were, so the two methods that measure from them keep
  // counting.
  static void ResetTest();

  // Read only by StartTest, so a later change has no effect on a running test.
  static bool SaveFullMemoryServiceLog;
  // This flag and those below are read at the start and again at each save. One that is set in
  // between saves a service that the start didn't reset.
  static bool SaveMemoryServiceLog;
  static bool SaveFpsServiceLog;
  static bool SaveBatteryServiceLog;
  static bool SaveGarbageCollectionServiceLog;

  static TestState State;
  // Qualified because the member hides the enumeration of the same name inside the class.
  static Veltro::TestSavePattern TestSavePattern;
  static DateTime TestStartTime;
  // The same as TestStartTime until the first save.
  static DateTime LastSaveToFileTime;
  static double TimeSinceTestStarted();
  static double TimeSinceLastSave();

 private:
  void WhenCreated() override;
  void EachFrame() override;
};

}  // namespace Veltro
