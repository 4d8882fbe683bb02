#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {

// Measures time by the Clock while it runs, beginning at a starting time.
class StopwatchWithStartingTime {
 public:
  StopwatchWithStartingTime() = default;
  explicit StopwatchWithStartingTime(TimeSpan startingTime) : StartingTime(startingTime) {}

  void Start();  // goes on where it was paused
  void Stop();
  void Reset();  // stops, and the measured time is 0 again
  void Restart();
  bool IsRunning() const { return isRunning_; }

  TimeSpan Elapsed() const { return Measured() + StartingTime; }
  std::int64_t ElapsedMilliseconds() const;
  std::int64_t ElapsedTicks() const { return Elapsed().Ticks(); }

  TimeSpan StartingTime;

 private:
  TimeSpan Measured() const;

  bool isRunning_ = false;
  TimeSpan since_;
  TimeSpan measured_;
};

// Named stopwatches, for any code.
class StopwatchService {
 public:
  static constexpr const char* StopwatchFileName = "Stopwatches";

  static const std::vector<std::pair<std::string, StopwatchWithStartingTime>>& Stopwatches();

  // The starting time, in seconds, counts only where the stopwatch is new.
  static void Start(const std::string& stopwatchName, float startingTime = 0);
  static void Pause(const std::string& stopwatchName);
  static void Reset(const std::string& stopwatchName);
  static bool IsRunning(const std::string& stopwatchName);
  static double GetStopwatchTime(const std::string& stopwatchName);  // seconds
  static void ResetStopwatches();                                    // forgets all
  static void Dispose() { ResetStopwatches(); }

  static std::string StopwatchesToString();
  static void PrintStopwatchesToDebugLog();
  static void PrintStopwatchesToFile(FileSaveAction action);
  static void PrintStopwatchesToServer(ServerSuccessAction action);
};

}  // namespace Veltro
