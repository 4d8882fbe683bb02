#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/SamplingService.h"
#include "lumen/device/Facts.h"

namespace Veltro {

struct BatteryLog {
  DateTime Date;
  Lumen::BatteryStatus Status = Lumen::BatteryStatus::Unknown;
  std::int32_t Level = 0;  // percent; -100: unknown
  double SecondsSinceLastLog = 0;
  double SecondsSinceLoggingStarted = 0;
  std::string State;  // where the app was
};

// Each change of the battery's level. When it is nearly empty, all of them are saved.
class BatteryService final : public SamplingService<BatteryService> {
 public:
  static constexpr const char* ObjectName = "BatteryService";
  static constexpr const char* DisplayName = "Battery Service";
  static constexpr const char* BatteryFileName = "Battery";
  static constexpr bool SaveLogAtLowPower = true;
  static constexpr std::int32_t LowPowerPercentage = 5;

  static const std::vector<BatteryLog>& BatteryLogs();  // the oldest first
  static const BatteryLog& CurrentBatteryLog();         // refreshed while it measures
  static std::int32_t Level();                          // right now, in percent; -100: unknown

  static void ResetBatteryLogs();
  static void EnableOrDisableService();

  static std::string BatteryToString();
  static void PrintBatteryToDebugLog();
  static void PrintBatteryToFile(FileSaveAction action);
  static void PrintBatteryToServer();

 private:
  void EachFrame() override;
};

}  // namespace Veltro
