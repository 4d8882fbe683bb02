/*
 * Exercises the measuring services from components that can be put into a scene. The counter,
 * stopwatch and timestamp demos call their service directly, as they start or in each frame, and
 * print to the debug log and a file. The sampling demos only initialize their service and leave
 * the printing to a routine that first waits a number of frames or seconds. FileOutputServiceDemo
 * writes lines of its own to two files.
 */
#include "debug/profiling/Demos.h"

#include "base/Classes.h"
#include "base/Clock.h"
#include "debug/profiling/BatteryService.h"
#include "debug/profiling/CounterService.h"
#include "debug/profiling/FpsService.h"
#include "debug/profiling/GarbageCollectionService.h"
#include "debug/profiling/MemoryService.h"
#include "debug/profiling/StopwatchService.h"
#include "debug/profiling/TimestampService.h"
#include "lumen/device/Input.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Random.h"

namespace Veltro {

DESCRIBE(CounterServiceDemo, (Lumen::Component), ())
DESCRIBE(StopwatchServiceDemo, (Lumen::Component), ())
DESCRIBE(TimestampServiceDemo, (Lumen::Component), ())
DESCRIBE(FileOutputServiceDemo, (Lumen::Component), ())
DESCRIBE(FpsServiceDemo, (Lumen::Component), ())
DESCRIBE(MemoryServiceDemo, (Lumen::Component), ())
DESCRIBE(BatteryServiceDemo, (Lumen::Component), ())
DESCRIBE(GarbageCollectionServiceDemo, (Lumen::Component), ())
DESCRIBE(ServerOutputServiceDemo, (Lumen::Component), ())

namespace {

constexpr std::int32_t SampledFrames = 100;

void SleepMilliseconds(int length) { Clock::Current().Sleep(TimeSpan::FromMilliseconds(length)); }

void PrintCounters() {
  CounterService::PrintCountersToDebugLog();
  CounterService::PrintCountersToFile(FileSaveAction::PrintFilePath);
}

void PrintStopwatches() {
  StopwatchService::PrintStopwatchesToDebugLog();
  StopwatchService::PrintStopwatchesToFile(FileSaveAction::PrintFilePath);
}

Lumen::Routine PrintFps() {
  // Begins at 1, so the loop yields 99 times and the frame in which the routine starts counts as
  // the first of the 100.
  for (int frame = 1; frame < SampledFrames; ++frame) co_yield Lumen::NextFrame{};
  FpsService::PrintFpsToDebugLog();
  FpsService::PrintFpsToFile(FileSaveAction::PrintFilePath);
}

Lumen::Routine PrintMemory() {
  for (int frame = 1; frame < SampledFrames; ++frame) co_yield Lumen::NextFrame{};
  MemoryService::PrintMemorySnapshotToDebugLog();
  MemoryService::PrintMemorySnapshotToFile();
}

Lumen::Routine PrintBattery() {
  co_yield Lumen::Seconds{10};
  BatteryService::PrintBatteryToDebugLog();
  BatteryService::PrintBatteryToFile(FileSaveAction::PrintFilePath);
}

Lumen::Routine PrintGarbageCollection() {
  co_yield Lumen::Seconds{60};
  GarbageCollectionService::PrintGarbageCollectionToDebugLog();
  GarbageCollectionService::PrintGarbageCollectionToFile(FileSaveAction::PrintFilePath);
}

}  // namespace

void CounterServiceDemo::WhenStarted() {
  // A step is 0.2 at most, so it takes about 50 steps or more to reach 10, and AddSum tells how
  // many it took.
  for (float sum = 0; sum < 10; sum += Lumen::Random::Between(0.f, 0.2f)) CounterService::Increment("AddSum");
}

void CounterServiceDemo::EachFrame() {
  // CallsToFooMethod stays at 20 after the first 20 frames, while the counters below go on
  // changing.
  if (callsLeft_ > 0) {
    --callsLeft_;
    CounterService::Increment("CallsToFooMethod");
  }
  CounterService::Increment("FramesSinceStart");
  CounterService::Decrement("Example1");
  CounterService::Add("Example2", 2);
  CounterService::Subtract("Example3", 5);
  if (Lumen::Input::WentDown('a')) PrintCounters();
}

void StopwatchServiceDemo::WhenStarted() {
  StopwatchService::Start("Init");
  StopwatchService::Start("Loop");
  for (int i = 0; i < 10; ++i) {
    const std::string iteration = Format("Loop-Iteration-{0}", i);
    StopwatchService::Start(iteration);
    // The parts keep their names through the loop, so their times add up over ten rounds, for
    // Loop-Part-1 to 10 * 5 ms = 0.05 s; each iteration has a stopwatch of its own.
    StopwatchService::Start("Loop-Part-1");
    SleepMilliseconds(5);
    StopwatchService::Pause("Loop-Part-1");
    StopwatchService::Start("Loop-Part-2");
    SleepMilliseconds(Lumen::Random::Between(1, 20));
    StopwatchService::Pause("Loop-Part-2");
    StopwatchService::Pause(iteration);
  }
  StopwatchService::Pause("Loop");
  StopwatchService::Pause("Init");
  PrintStopwatches();
}

void StopwatchServiceDemo::EachFrame() {
  // Frame-N runs from here in one frame to here in the next. frame_ still holds the old number and
  // goes up in the Start below: the first call pauses 0 and starts 1, the second pauses 1 and
  // starts 2.
  StopwatchService::Pause(Format("Frame-{0}", frame_));
  StopwatchService::Start(Format("Frame-{0}", ++frame_));
  if (Lumen::Input::WentDown('b')) PrintStopwatches();
}

void TimestampServiceDemo::EachFrame() {
  TimestampService::LogNow("Update");
  // The first frame finds 0 and matches no case, so it logs Update alone; the special steps fall
  // into frames two to five. Later frames log only Update.
  switch (frame_++) {
    case 1:
      return TimestampService::LogNow("OneCall");
    case 2:
      TimestampService::LogNow("LoopStart");
      TimestampService::LogNow("Loop");
      for (int i = 0; i < 10; ++i) {
        // Sleeps for i = 0, 4 and 8, so three of the ten iterations stand out by 20 ms.
        if (i % 4 == 0) SleepMilliseconds(20);
        TimestampService::LogNow("LoopIteration");
      }
      TimestampService::LogNow("Loop");
      return TimestampService::LogNow("LoopEnd");
    case 3:
      TimestampService::LogNow("SleepStart");
      SleepMilliseconds(200);
      return TimestampService::LogNow("SleepEnd");
    case 4:
      TimestampService::PrintTimestampsToDebugLog();
      return TimestampService::PrintTimestampsToFile(FileSaveAction::PrintFilePath);
  }
}

void FileOutputServiceDemo::EachFrame() {
  constexpr const char* FrameTimes = "FrameTimes";
  if (recordings_ < 30) {
    const std::string line = Format("{0}\t{1}", ++recordings_, Lumen::FrameTime::Delta());
    FileOutputService::AppendLine(line, FileOutputService::DefaultFileName);
    FileOutputService::AppendLine(line, FrameTimes);
  } else {
    // Reached in every frame after the 30th. The first time closes both files; after that Save
    // finds neither open and does nothing.
    FileOutputService::Save(FileOutputService::DefaultFileName, FileSaveAction::None);
    FileOutputService::Save(FrameTimes, FileSaveAction::PrintFilePath);
  }
}

void FpsServiceDemo::WhenStarted() {
  // Comes first because FpsService starts its frame count and time again when the target changes.
  Lumen::FrameTime::SetTargetRate(60);
  FpsService::Initialize();
  StartRoutine(PrintFps());
}

void MemoryServiceDemo::WhenStarted() {
  MemoryService::Initialize();
  StartRoutine(PrintMemory());
}

void BatteryServiceDemo::WhenStarted() {
  BatteryService::Initialize();
  StartRoutine(PrintBattery());
}

void GarbageCollectionServiceDemo::WhenStarted() {
  GarbageCollectionService::Initialize();
  StartRoutine(PrintGarbageCollection());
}

}  // namespace Veltro
