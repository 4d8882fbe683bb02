/*
 * Measures the time between frames and counts the frames of each length in whole milliseconds,
 * along with rates and dropped frames. EachFrame stops the frame stopwatch as it begins and
 * restarts it as it ends, so a length runs from the end of one call to the start of the next. The
 * results lie in static members, from which the printing methods take their table; the stopwatches
 * and running sums lie in measured.
 */
#include "debug/profiling/FpsService.h"

#include <algorithm>
#include <cmath>

#include "debug/profiling/StopwatchService.h"
#include "lumen/scene/FrameTime.h"

namespace Veltro {

std::map<std::int64_t, std::int32_t> FpsService::FramesWithFrameTime;
std::int32_t FpsService::CurrentFps = 0;
std::int32_t FpsService::NumberOfFramesLogged = 0;
std::int32_t FpsService::MostFramesInALength = 0;
std::int32_t FpsService::DroppedFrames = 0;
float FpsService::DroppedFramesPerMinute = 0;
float FpsService::AverageFps = 0;
float FpsService::FpsStandardDeviation = 0;
double FpsService::CpuFrameTime = 0;
double FpsService::GpuFrameTime = 0;
std::uint64_t FpsService::CpuFrequency = 0;
std::uint64_t FpsService::GpuFrequency = 0;

namespace {

struct {
  StopwatchWithStartingTime frame;
  StopwatchWithStartingTime second;
  std::int32_t framesInSecond = 0;
  TimeSpan time;  // of all frames that count
  int targetRate = 0;
} measured;

const ProcessState freshFpsService([] {
  FpsService::ResetService();
  // ResetService leaves these two as they are, so they are cleared here.
  FpsService::CurrentFps = 0;
  FpsService::DroppedFramesPerMinute = 0;
});

}  // namespace

void FpsService::ResetService() {
  FramesWithFrameTime.clear();
  NumberOfFramesLogged = MostFramesInALength = DroppedFrames = 0;
  AverageFps = FpsStandardDeviation = 0;
  CpuFrameTime = GpuFrameTime = 0;
  CpuFrequency = GpuFrequency = 0;
  measured = {};
}

// The time that this itself takes belongs to no frame, nor does a break.
void FpsService::EachFrame() {
  if (!ServiceRunning) {
    // Discards the unfinished frame, so the first one after a break counts with 0 ms.
    measured.frame.Reset();
    measured.second.Reset();
    measured.framesInSecond = 0;
    return;
  }
  const int targetRate = Lumen::FrameTime::TargetRate();
  // The rates refer to one target, so time and frame count begin again with another. The counts by
  // length stay.
  if (std::exchange(measured.targetRate, targetRate) != targetRate) {
    measured.time = {};
    NumberOfFramesLogged = 0;
  }
  measured.frame.Stop();
  measured.time += measured.frame.Elapsed();
  const std::int64_t length = measured.frame.ElapsedMilliseconds();

  ++measured.framesInSecond;
  measured.second.Start();
  if (measured.second.Elapsed() >= TimeSpan::FromSeconds(1)) {
    measured.second.Restart();
    CurrentFps = std::exchange(measured.framesInSecond, 0);
  }

  ++NumberOfFramesLogged;
  // A new length enters the map with 0 and is raised to 1 here.
  MostFramesInALength = std::max(MostFramesInALength, ++FramesWithFrameTime[length]);

  // Without a measured time the last value stays.
  if (const TimeSpan work = Lumen::FrameTime::Work(); work > TimeSpan())
    CpuFrameTime = work.TotalMilliseconds();
  CpuFrequency = TimeSpan::TicksPerSecond;

  const float seconds = static_cast<float>(measured.time.TotalSeconds());
  const auto frames = static_cast<float>(NumberOfFramesLogged);
  // Negative when frames come faster than the target: 0.96 s * 60 - 61 frames = -3.4, cut to -3.
  DroppedFrames = static_cast<std::int32_t>(seconds * static_cast<float>(targetRate) - frames);
  // The first frame has no measured time yet, hence the guard against dividing by 0.
  DroppedFramesPerMinute = seconds > 0 ? 60 * static_cast<float>(DroppedFrames) / seconds : 0;
  AverageFps = seconds > 0 ? frames / seconds : 0;
  FpsStandardDeviation = NumberOfFramesLogged > 1 ? std::sqrt(seconds / (frames - 1)) : 0;
  measured.frame.Restart();
}

// In the background there are no frames.
void FpsService::WhenPaused(bool paused) { paused ? measured.frame.Stop() : measured.frame.Start(); }

std::string FpsService::FpsToString() {
  std::string table = TableRow("Frame Time in ms", "Frame count");
  // The map is sorted by its key, so the rows go from the shortest length up.
  for (const auto& [length, count] : FramesWithFrameTime) table += TableRow(length, count);
  return table;
}

void FpsService::PrintFpsToDebugLog() { Lumen::EngineLog::Information(FpsToString()); }
void FpsService::PrintFpsToFile(FileSaveAction action) {
  FileOutputService::Print(FpsToString(), FpsFileName, action);
}
void FpsService::PrintFpsToServer(ServerSuccessAction action) {
  ServerOutputService::SendMessage(FpsFileName, FpsToString(), action);
}

}  // namespace Veltro
