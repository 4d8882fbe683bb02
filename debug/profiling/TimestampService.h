#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {

struct TimestampLog {
  Veltro::DateTime DateTime;
  std::string Log;
};

// With the seconds since the event before, and since the last one with the same text; 0 where there is none.
struct TimestampWithIntervals {
  std::int32_t Id = 0;
  TimestampLog Log;
  double SinceLast = 0;
  double SinceLastIdentical = 0;
};

// Events with their times, for any code.
class TimestampService {
 public:
  static constexpr const char* TimestampFileName = "Timestamps";

  static const std::map<std::int32_t, TimestampLog>& Timestamps();  // by id, from 1 on
  static std::vector<TimestampWithIntervals> WithIntervals();

  static void LogNow(const std::string& text);
  static void Remove(std::int32_t timestampId);
  static void Reset();
  static void Dispose() { Reset(); }

  static std::string TimestampsToString();
  static void PrintTimestampsToDebugLog();
  static void PrintTimestampsToFile(FileSaveAction action);
  static void PrintTimestampsToServer(ServerSuccessAction action);
};

}  // namespace Veltro
