/*
 * Keeps one set of named counts that all callers share and prints it as a table to the debug log,
 * a file or the log server. Increment and Decrement are Add with 1 and -1, and Dispose is
 * ResetCounters.
 */
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {

// Named counters, for any code. A name begins at 0.
class CounterService {
 public:
  static constexpr const char* CounterFileName = "Counters";

  static const std::vector<std::pair<std::string, std::int32_t>>& Counters();  // in the order of their coming

  static void Add(const std::string& counterName, std::int32_t amount);
  static void Increment(const std::string& counterName) { Add(counterName, 1); }
  static void Decrement(const std::string& counterName) { Add(counterName, -1); }
  static void Subtract(const std::string& counterName, std::int32_t amount);
  // A later use of the name begins again at 0 and at the end of Counters().
  static void Reset(const std::string& counterName);  // forgets it
  static void ResetCounters();
  static void Dispose() { ResetCounters(); }

  static std::string CountersToString();
  static void PrintCountersToDebugLog();
  static void PrintCountersToFile(FileSaveAction action);
  static void PrintCountersToServer(ServerSuccessAction action);
};

}  // namespace Veltro
