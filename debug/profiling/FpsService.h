#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/SamplingService.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {

// How long frames take, how many there are a second, and how many too few.
class FpsService final : public SamplingService<FpsService> {
 public:
  static constexpr const char* ObjectName = "FPSService";
  static constexpr const char* DisplayName = "FPS Service";
  static constexpr const char* FpsFileName = "FPS";

  static void ResetService();

  static std::string FpsToString();
  static void PrintFpsToDebugLog();
  static void PrintFpsToFile(FileSaveAction action);
  static void PrintFpsToServer(ServerSuccessAction action);

  // What it has measured; others only read it.
  static std::map<std::int64_t, std::int32_t> FramesWithFrameTime;  // by their length in whole milliseconds
  static std::int32_t CurrentFps;                                   // in the last whole second
  static std::int32_t NumberOfFramesLogged;
  static std::int32_t MostFramesInALength;
  static std::int32_t DroppedFrames;
  static float DroppedFramesPerMinute;
  static float AverageFps;
  static float FpsStandardDeviation;
  static double CpuFrameTime;         // milliseconds
  static double GpuFrameTime;         // 0: nobody measures it
  static std::uint64_t CpuFrequency;  // ticks a second of the clock that measures it
  static std::uint64_t GpuFrequency;

 private:
  void EachFrame() override;
  void WhenPaused(bool paused) override;
};

}  // namespace Veltro
