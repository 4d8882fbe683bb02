/*
 * Polls a supplied counter once a frame and turns each change into a row of a table. EachFrame
 * compares the counts with those it saw last, appends to the logs and refreshes the rate per
 * minute; the Print methods only pass the table on to a log, a file or a server. The state is
 * shared by the whole process and starts anew with Reset, which EachFrame calls itself if the
 * stopwatch isn't running yet.
 */
#include "debug/profiling/GarbageCollectionService.h"

#include "base/Clock.h"
#include "base/RoundedText.h"
#include "debug/profiling/DataExchange.h"
#include "debug/profiling/StopwatchService.h"

namespace Veltro {

std::function<std::vector<std::int32_t>()> GarbageCollectionService::Collections;
double GarbageCollectionService::GarbageCollectionsPerMinute = 0;

namespace {

struct Generation {
  DateTime lastTime;
  std::int32_t lastCount = 0;
};

struct {
  std::vector<GarbageCollectionLog> logs;
  std::vector<Generation> generations;
  DateTime started;
  StopwatchWithStartingTime time;
} collected;

// Unlike Reset, this also drops the supplied Collections and the rate.
const ProcessState freshGarbageCollectionService([] {
  collected = {};
  GarbageCollectionService::Collections = nullptr;
  GarbageCollectionService::GarbageCollectionsPerMinute = 0;
});

}  // namespace

// Counts rows, not collections: a count that jumps from 0 to 3 between two frames adds one.
std::int32_t GarbageCollectionService::NumberOfTimesGarbageWasCollected() {
  return static_cast<std::int32_t>(collected.logs.size());
}

void GarbageCollectionService::Reset() {
  collected = {};
  collected.started = Clock::Current().UtcNow();
  collected.time.Start();
}

void GarbageCollectionService::EachFrame() {
  if (!ServiceRunning || !Collections) return;
  if (!collected.time.IsRunning()) Reset();
  const std::vector<std::int32_t> counts = Collections();
  // A generation seen for the first time measures from the start, with a last count of 0. Those
  // already known keep their values, as resize fills only new places.
  collected.generations.resize(counts.size(), {collected.started});
  for (std::size_t i = 0; i < counts.size(); ++i) {
    Generation& generation = collected.generations[i];
    // Any difference makes a row, a fall as well.
    if (counts[i] == generation.lastCount) continue;
    const DateTime now = Clock::Current().UtcNow();
    collected.logs.push_back({now, static_cast<std::int32_t>(i), (now - generation.lastTime).TotalSeconds(),
                              counts[i], DataExchange::CurrentGameState});
    // Only after the row is made, which still needs the previous time.
    generation = {now, counts[i]};
  }
  const double minutes = collected.time.Elapsed().TotalMinutes();
  // Two rows in 20 seconds make 2 / (1/3) = 6. The rate sinks from frame to frame while nothing is
  // collected.
  GarbageCollectionsPerMinute = minutes > 0 ? NumberOfTimesGarbageWasCollected() / minutes : 0;
}

std::string GarbageCollectionService::GarbageCollectionToString() {
  std::string table = TableRow("DateTime", "Generation", "Collections For Generation",
                               "Time Since Last Collection For Generation", "State");
  for (const GarbageCollectionLog& log : collected.logs) {
    table += TableRow(TableTime(log.Date), log.Generation, log.GarbageCollectionsForGeneration,
                      RoundedText(log.TimeSinceLastGarbageCollectionForGeneration, 4), log.State);
  }
  return table;
}

void GarbageCollectionService::PrintGarbageCollectionToDebugLog() {
  Lumen::EngineLog::Information(GarbageCollectionToString());
}
void GarbageCollectionService::PrintGarbageCollectionToFile(FileSaveAction action) {
  FileOutputService::Print(GarbageCollectionToString(), GarbageCollectionFileName, action);
}
void GarbageCollectionService::PrintGarbageCollectionToServer(ServerSuccessAction action) {
  ServerOutputService::SendMessage(GarbageCollectionFileName, GarbageCollectionToString(), action);
}

}  // namespace Veltro
