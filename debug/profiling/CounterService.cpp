#include "debug/profiling/CounterService.h"

#include <algorithm>

#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

std::vector<std::pair<std::string, std::int32_t>> counters;

const ProcessState freshCounterService(&CounterService::ResetCounters);

// Beyond their limits, counters begin at the other end.
std::int32_t Wrapped(std::int64_t value) { return static_cast<std::int32_t>(value); }

}  // namespace

const std::vector<std::pair<std::string, std::int32_t>>& CounterService::Counters() { return counters; }

void CounterService::Add(const std::string& counterName, std::int32_t amount) {
  auto counter = std::ranges::find(counters, counterName, &std::pair<std::string, std::int32_t>::first);
  if (counter == counters.end()) counter = counters.emplace(counter, counterName, 0);
  counter->second = Wrapped(std::int64_t{counter->second} + amount);
}

void CounterService::Subtract(const std::string& counterName, std::int32_t amount) {
  Add(counterName, Wrapped(-std::int64_t{amount}));
}

void CounterService::Reset(const std::string& counterName) {
  std::erase_if(counters, [&](const auto& counter) { return counter.first == counterName; });
}

void CounterService::ResetCounters() { counters.clear(); }

std::string CounterService::CountersToString() {
  std::string table = TableRow("Counter", "Value");
  for (const auto& [name, value] : counters) table += TableRow(name, value);
  return table;
}

void CounterService::PrintCountersToDebugLog() { Lumen::EngineLog::Information(CountersToString()); }
void CounterService::PrintCountersToFile(FileSaveAction action) {
  FileOutputService::Print(CountersToString(), CounterFileName, action);
}
void CounterService::PrintCountersToServer(ServerSuccessAction action) {
  ServerOutputService::SendMessage(CounterFileName, CountersToString(), action);
}

}  // namespace Veltro
