#include "debug/profiling/BatteryService.h"

#include <cmath>
#include <optional>

#include "base/Clock.h"
#include "base/RoundedText.h"
#include "debug/profiling/DataExchange.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {
namespace {

struct BatteryHistory {
  std::vector<BatteryLog> logs;
  BatteryLog current;
  DateTime lastLog;
  DateTime started;
};

std::optional<BatteryHistory> batteryHistory;  // none before somebody asks

const ProcessState freshBatteryService([] { batteryHistory.reset(); });

void ReadBattery(BatteryHistory& history) {
  BatteryLog& now = history.current;
  now.Date = Clock::Current().UtcNow();
  now.Status = Lumen::Facts::BatteryState();
  now.Level = BatteryService::Level();
  now.SecondsSinceLastLog = (now.Date - history.lastLog).TotalSeconds();
  now.SecondsSinceLoggingStarted = (now.Date - history.started).TotalSeconds();
}

void BeginBatteryLogs(BatteryHistory& history) {
  history.lastLog = history.started = Clock::Current().UtcNow();
  ReadBattery(history);
}

void LogBattery(BatteryHistory& history) {
  ReadBattery(history);
  history.logs.push_back(history.current);
  history.logs.back().State = DataExchange::CurrentGameState;
  history.lastLog = history.current.Date;
}

BatteryHistory& History() {
  if (!batteryHistory) {
    batteryHistory.emplace().current.State = DataExchange::CurrentGameState;
    BeginBatteryLogs(*batteryHistory);
  }
  return *batteryHistory;
}

}  // namespace

const std::vector<BatteryLog>& BatteryService::BatteryLogs() { return History().logs; }
const BatteryLog& BatteryService::CurrentBatteryLog() { return History().current; }

std::int32_t BatteryService::Level() {
  // Of what was 53 percent, the fraction is a little less.
  return static_cast<std::int32_t>(std::round(Lumen::Facts::BatteryLevel() * 1e4) / 100);
}

void BatteryService::ResetBatteryLogs() {
  History().logs.clear();
  BeginBatteryLogs(History());
}

void BatteryService::EnableOrDisableService() {
  ServiceRunning = !ServiceRunning;
  if (!ServiceRunning) return;
  BeginBatteryLogs(History());
  LogBattery(History());
}

void BatteryService::EachFrame() {
  if (!ServiceRunning) return;
  BatteryHistory& history = History();
  const std::int32_t level = Level();
  if (level != history.current.Level) {
    LogBattery(history);
    if (SaveLogAtLowPower && level >= 0 && level <= LowPowerPercentage)
      PrintBatteryToFile(FileSaveAction::PrintFilePath);
  }
  ReadBattery(history);
}

std::string BatteryService::BatteryToString() {
  std::string table = TableRow("DateTime", "Battery Status", "Battery Level", "Seconds Since Last Log",
                               "Seconds Since Logging Started", "State");
  for (const BatteryLog& log : BatteryLogs()) {
    table += TableRow(TableTime(log.Date), log.Status, log.Level, RoundedText(log.SecondsSinceLastLog, 4),
                      RoundedText(log.SecondsSinceLoggingStarted, 4), log.State);
  }
  return table;
}

void BatteryService::PrintBatteryToDebugLog() { Lumen::EngineLog::Information(BatteryToString()); }
void BatteryService::PrintBatteryToFile(FileSaveAction action) {
  FileOutputService::Print(BatteryToString(), BatteryFileName, action);
}
void BatteryService::PrintBatteryToServer() {
  ServerOutputService::SendMessage(BatteryFileName, BatteryToString(), ServerSuccessAction::None);
}

}  // namespace Veltro
