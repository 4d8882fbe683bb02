#include "debug/profiling/TimestampService.h"

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "base/RoundedText.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

std::map<std::int32_t, TimestampLog> timestamps;
std::int32_t lastUsedId = 0;

const ProcessState freshTimestampService(&TimestampService::Reset);

}  // namespace

const std::map<std::int32_t, TimestampLog>& TimestampService::Timestamps() { return timestamps; }

std::vector<TimestampWithIntervals> TimestampService::WithIntervals() {
  std::vector<TimestampWithIntervals> all;
  std::map<std::string_view, DateTime> lastOfText;
  for (const auto& [id, log] : timestamps) {
    const DateTime last = all.empty() ? log.DateTime : all.back().Log.DateTime;
    const auto identical = lastOfText.try_emplace(log.Log, log.DateTime).first;
    all.push_back(
        {id, log, (log.DateTime - last).TotalSeconds(), (log.DateTime - identical->second).TotalSeconds()});
    identical->second = log.DateTime;
  }
  return all;
}

void TimestampService::LogNow(const std::string& text) {
  timestamps[++lastUsedId] = {Clock::Current().UtcNow(), text};
}

void TimestampService::Remove(std::int32_t timestampId) { timestamps.erase(timestampId); }

void TimestampService::Reset() {
  timestamps.clear();
  lastUsedId = 0;
}

std::string TimestampService::TimestampsToString() {
  std::string table = TableRow("Datetime", "TimeSinceLastLog", "TimeSinceLastIdenticalLog", "Log");
  for (const auto& [id, log, sinceLast, sinceLastIdentical] : WithIntervals()) {
    table += TableRow(TableTime(log.DateTime), RoundedText(sinceLast, 9), RoundedText(sinceLastIdentical, 9),
                      log.Log);
  }
  return table;
}

void TimestampService::PrintTimestampsToDebugLog() { Lumen::EngineLog::Information(TimestampsToString()); }
void TimestampService::PrintTimestampsToFile(FileSaveAction action) {
  FileOutputService::Print(TimestampsToString(), TimestampFileName, action);
}
void TimestampService::PrintTimestampsToServer(ServerSuccessAction action) {
  ServerOutputService::SendMessage(TimestampFileName, TimestampsToString(), action);
}

}  // namespace Veltro
