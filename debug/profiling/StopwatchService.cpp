#include "debug/profiling/StopwatchService.h"

#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

std::vector<std::pair<std::string, StopwatchWithStartingTime>> stopwatches;

const ProcessState freshStopwatchService(&StopwatchService::ResetStopwatches);

auto FindStopwatch(const std::string& name) {
  return std::ranges::find(stopwatches, name, &std::pair<std::string, StopwatchWithStartingTime>::first);
}

// A new one if there is none yet.
StopwatchWithStartingTime& StopwatchOf(const std::string& name, TimeSpan startingTime = {}) {
  auto stopwatch = FindStopwatch(name);
  if (stopwatch == stopwatches.end()) stopwatch = stopwatches.emplace(stopwatch, name, startingTime);
  return stopwatch->second;
}

}  // namespace

void StopwatchWithStartingTime::Start() {
  if (!std::exchange(isRunning_, true)) since_ = Clock::Current().Steady();
}

void StopwatchWithStartingTime::Stop() {
  measured_ = Measured();
  isRunning_ = false;
}

void StopwatchWithStartingTime::Reset() {
  isRunning_ = false;
  measured_ = {};
}

void StopwatchWithStartingTime::Restart() {
  Reset();
  Start();
}

TimeSpan StopwatchWithStartingTime::Measured() const {
  return isRunning_ ? measured_ + (Clock::Current().Steady() - since_) : measured_;
}

std::int64_t StopwatchWithStartingTime::ElapsedMilliseconds() const {
  return Measured().Ticks() / TimeSpan::TicksPerMillisecond +
         StartingTime.Ticks() / TimeSpan::TicksPerMillisecond;
}

const std::vector<std::pair<std::string, StopwatchWithStartingTime>>& StopwatchService::Stopwatches() {
  return stopwatches;
}

void StopwatchService::Start(const std::string& stopwatchName, float startingTime) {
  StopwatchOf(stopwatchName, TimeSpan::FromMilliseconds(std::round(startingTime * 1e3))).Start();
}

void StopwatchService::Pause(const std::string& stopwatchName) {
  if (const auto known = FindStopwatch(stopwatchName); known != stopwatches.end()) known->second.Stop();
}

void StopwatchService::Reset(const std::string& stopwatchName) { StopwatchOf(stopwatchName).Reset(); }

bool StopwatchService::IsRunning(const std::string& stopwatchName) {
  return StopwatchOf(stopwatchName).IsRunning();
}

double StopwatchService::GetStopwatchTime(const std::string& stopwatchName) {
  return StopwatchOf(stopwatchName).Elapsed().TotalSeconds();
}

void StopwatchService::ResetStopwatches() { stopwatches.clear(); }

std::string StopwatchService::StopwatchesToString() {
  std::string table = TableRow("Stopwatch Name", "Total Time", "IsRunning");
  for (const auto& [name, stopwatch] : stopwatches) {
    table += TableRow(name, stopwatch.Elapsed().TotalSeconds(), stopwatch.IsRunning() ? "Running" : "Paused");
  }
  return table;
}

void StopwatchService::PrintStopwatchesToDebugLog() { Lumen::EngineLog::Information(StopwatchesToString()); }
void StopwatchService::PrintStopwatchesToFile(FileSaveAction action) {
  FileOutputService::Print(StopwatchesToString(), StopwatchFileName, action);
}
void StopwatchService::PrintStopwatchesToServer(ServerSuccessAction action) {
  ServerOutputService::SendMessage(StopwatchFileName, StopwatchesToString(), action);
}

}  // namespace Veltro
