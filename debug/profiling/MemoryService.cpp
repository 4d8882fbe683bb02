/*
 * Samples the memory of the process each frame into a ring of 100 entries, from which the tables
 * for snapshots and for the full log are made. Each sample after the first also goes to AddGrowth,
 * which keeps running means of the growth and watches what the heap still holds after it falls.
 * With the full log on, the ring is written whenever its last slot is filled, and the rest when
 * the log, the service or the app ends. Whatever clears the samples must therefore write that rest
 * first.
 */
#include "debug/profiling/MemoryService.h"

#include <array>

#include "base/Classes.h"
#include "base/Clock.h"
#include "debug/profiling/DataExchange.h"
#include "debug/profiling/StopwatchService.h"
#include "lumen/device/Memory.h"
#include "lumen/scene/FrameTime.h"

namespace Veltro {
namespace {

struct {
  std::array<MemoryLog, MemoryService::MemoryLogBufferSize> ring;
  MemoryLog last;
  // Samples taken since the last reset, and so also the number of the next one.
  std::int64_t count = 0;

  // Of the second that is being collected.
  double time = 0;
  std::int64_t frames = 0;
  std::int64_t increase = 0;

  // Means of all seconds before it.
  std::int64_t seconds = 0;
  double increasePerFrame = 0;
  double increasePerSecond = 0;

  // The heap falls whenever something large ends. What it then keeps tells of leaks.
  double afterLastFall = 0;
  // The sum of the differences between one low and the next. It shrinks if a low is deeper than
  // the one before.
  double leaked = 0;
} memory;

struct {
  bool isOn = false;
  // Stays set after a failed write, so that the next block tries the header again.
  bool needsHeader = false;
} fullLog;

const ProcessState freshMemoryService([] {
  memory = {};
  fullLog = {};
});

// The slot of the next sample, and so also the number of rows in the unfinished block: after 250
// samples it is 50.
std::size_t MemorySlot() {
  return static_cast<std::size_t>(memory.count % MemoryService::MemoryLogBufferSize);
}

// Whoever closes the file meanwhile gets a second one.
void PrintMemoryBlock(bool onlyUpToCurrent) {
  const bool hasHeader =
      fullLog.needsHeader || !FileOutputService::IsOpen(MemoryService::MemoryFullLogFileName);
  MemoryService::PrintMemoryFullLogToFile(hasHeader, onlyUpToCurrent);
  // Must follow the write, whose outcome it reads. A block without a header leaves this false even
  // if it fails, since the open file has its header already.
  fullLog.needsHeader = hasHeader && FileOutputService::LastFileWriteState == FileWriteState::Failure;
}

// Without the service, nothing has been measured for it.
void PrintRestOfFullLog() {
  if (fullLog.isOn && MemoryService::ServiceRunning) PrintMemoryBlock(true);
}

void ForgetMemory() {
  memory = {};
  StopwatchService::Reset(MemoryService::MemoryStopwatchName);
  StopwatchService::Reset(MemoryService::MemoryFullLogStopwatchName);
}

// Lows are compared with each other: 100 and then 120 add 20 to leaked, however much was used in
// between. A frame in which the heap falls adds nothing to the increase, but still counts among
// the frames.
void AddGrowth(std::int64_t before, std::int64_t now) {
  ++memory.frames;
  memory.time += Lumen::FrameTime::Delta();
  if (now < before) {
    // The first fall has nothing to compare with and only sets the mark.
    if (memory.afterLastFall > 0) memory.leaked += static_cast<double>(now) - memory.afterLastFall;
    memory.afterLastFall = static_cast<double>(now);
  } else {
    memory.increase += now - before;
  }
  if (memory.time < 1) return;

  // The seconds go up once, when the capture is made, so both means divide by the same number.
  // Each second weighs the same: 10 and then 20 give 10, then 10 + (20 - 10) / 2 = 15.
  const auto approach = [seconds = static_cast<double>(++memory.seconds)](double& mean, double value) {
    mean += (value - mean) / seconds;
  };
  const auto increase = static_cast<double>(memory.increase);
  approach(memory.increasePerFrame, increase / static_cast<double>(memory.frames));
  approach(memory.increasePerSecond, increase);
  // Carries the surplus over: 1.05 leaves .05 for the next second.
  memory.time -= 1;
  memory.frames = memory.increase = 0;
}

}  // namespace

// Starts anew even if the service is running already. What that run hasn't written yet must go out
// first, as ForgetMemory clears it.
void MemoryService::EnableService() {
  PrintRestOfFullLog();
  ForgetMemory();
  ServiceRunning = true;
  StopwatchService::Start(MemoryStopwatchName);
  if (fullLog.isOn) StopwatchService::Start(MemoryFullLogStopwatchName);
}

void MemoryService::DisableService() {
  StopwatchService::Pause(MemoryStopwatchName);
  StopwatchService::Pause(MemoryFullLogStopwatchName);
  // Before ServiceRunning turns false, or PrintRestOfFullLog would write nothing.
  if (fullLog.isOn) DisablePrintLogToFile();
  ServiceRunning = false;
  Lumen::Memory::StopCounting();
}

// Switches the full log off too, so whoever wants both must reset first and enable the log
// afterwards. ServiceRunning stays as it is.
void MemoryService::ResetService() {
  if (fullLog.isOn) DisablePrintLogToFile();
  ForgetMemory();
}

bool MemoryService::PrintLogToFileEnabled() { return fullLog.isOn; }

void MemoryService::EnablePrintLogToFile() {
  fullLog = {.isOn = true, .needsHeader = true};
  // Otherwise EnableService starts the stopwatch.
  if (!ServiceRunning) return;
  StopwatchService::Reset(MemoryFullLogStopwatchName);
  StopwatchService::Start(MemoryFullLogStopwatchName);
}

void MemoryService::DisablePrintLogToFile() {
  PrintRestOfFullLog();
  fullLog.isOn = false;
  StopwatchService::Pause(MemoryFullLogStopwatchName);
}

void MemoryService::EachFrame() {
  if (!ServiceRunning) return;
  const Lumen::Memory::Figures now = Lumen::Memory::Now();
  // Read before memory.last is replaced below.
  const std::int64_t before = memory.last.MonoUsedSizeLong;
  // With 100 reserved in all, and 40 used of a heap of 60, this is 20, and 80 count as allocated.
  const std::int64_t unused = now.ReservedHeap - now.UsedHeap;
  memory.last = {.LogNumber = memory.count,
                 .DateTime = Clock::Current().UtcNow(),
                 .UsedHeapSizeLong = now.UsedHeap,
                 .MonoHeapSizeLong = now.ReservedHeap,
                 .MonoUsedSizeLong = now.UsedHeap,
                 .TempAllocatorSize = now.TempAllocator,
                 .TotalAllocatedMemoryLong = now.Reserved - unused,
                 .TotalReservedMemoryLong = now.Reserved,
                 .TotalUnusedReservedMemoryLong = unused};

  const std::size_t slot = MemorySlot();
  memory.ring[slot] = memory.last;
  // Only the copy in the ring gets the State; the one that LastMemoryLog returns leaves it empty.
  memory.ring[slot].State = DataExchange::CurrentGameState;
  // The last slot is filled, and the next sample would overwrite the first of this block.
  if (fullLog.isOn && slot + 1 == memory.ring.size()) PrintMemoryBlock(false);

  // The first sample has no predecessor: compared with 0, the whole heap would pass for growth.
  // The count rises only now because the slot and the number of this sample came from it.
  if (memory.count++ > 0) AddGrowth(before, now.UsedHeap);
}

void MemoryService::WhenQuitting() { PrintRestOfFullLog(); }

// Counting costs each allocation a little.
void MemoryService::WhenDestroyed() { Lumen::Memory::StopCounting(); }

const MemoryLog& MemoryService::LastMemoryLog() { return memory.last; }
double MemoryService::FrameToFrameMemoryIncrease() { return memory.increasePerFrame; }
double MemoryService::MemoryIncreasePerSecond() { return memory.increasePerSecond; }
double MemoryService::MemoryAfterLastGarbageCollection() { return memory.afterLastFall; }
// Divides by finished seconds, so it is 0 until the first one is over.
double MemoryService::MemoryLeakedPerSecond() {
  return memory.seconds > 0 ? memory.leaked / static_cast<double>(memory.seconds) : 0;
}
double MemoryService::MemoryMeasurementTime() {
  return StopwatchService::GetStopwatchTime(MemoryStopwatchName);
}
double MemoryService::MemoryFullLogTime() {
  return StopwatchService::GetStopwatchTime(MemoryFullLogStopwatchName);
}

std::string MemoryService::MemoryToString(bool includeHeader, bool onlyUpToCurrent) {
  std::string table;
  if (includeHeader) {
    table = TableRow("MemoryLogNumber", "DateTime", "UsedHeapSizeLong", "MonoHeapSizeLong",
                     "MonoUsedSizeLong", "TempAllocatorSize", "TotalAllocatedMemoryLong",
                     "TotalReservedMemoryLong", "TotalUnusedReservedMemoryLong", "State");
  }
  // Up to the current slot means the samples since the ring last began again. Otherwise all slots
  // come in the order of the ring, not by age, and those not yet filled show their defaults.
  const std::size_t rows = onlyUpToCurrent ? MemorySlot() : memory.ring.size();
  for (std::size_t i = 0; i < rows; ++i) {
    const MemoryLog& log = memory.ring[i];
    table += TableRow(log.LogNumber, TableTime(log.DateTime), log.UsedHeapSizeLong, log.MonoHeapSizeLong,
                      log.MonoUsedSizeLong, log.TempAllocatorSize, log.TotalAllocatedMemoryLong,
                      log.TotalReservedMemoryLong, log.TotalUnusedReservedMemoryLong, log.State);
  }
  return table;
}

void MemoryService::PrintMemorySnapshotToDebugLog() {
  Lumen::EngineLog::Information(MemoryToString(true, false));
}
void MemoryService::PrintMemoryToFile(const std::string& fileName, FileSaveAction action, bool includeHeader,
                                      bool onlyUpToCurrent) {
  FileOutputService::Print(MemoryToString(includeHeader, onlyUpToCurrent), fileName, action);
}
void MemoryService::PrintMemorySnapshotToFile() {
  PrintMemoryToFile(MemorySnapshotFileName, FileSaveAction::PrintFilePath, true, false);
}
void MemoryService::PrintMemoryFullLogToFile(bool printHeader, bool onlyUpToCurrent) {
  PrintMemoryToFile(MemoryFullLogFileName, FileSaveAction::ReopenAfterSave, printHeader, onlyUpToCurrent);
}
void MemoryService::PrintMemoryToServer(const std::string& title, ServerSuccessAction action) {
  ServerOutputService::SendMessage(title, MemoryToString(true, false), action);
}
void MemoryService::PrintMemorySnapshotToServer() {
  PrintMemoryToServer(MemorySnapshotFileName, ServerSuccessAction::PrintUrl);
}

// A scene object has one fixed size. Anything else is looked up by its class, and counts as 0 if
// there is no entry for it.
std::int64_t MemoryService::MemorySizeForObject(const Tracked& object) {
  if (dynamic_cast<const Lumen::Object*>(&object)) return sizeof(Lumen::Object);
  const ClassInfo* info = Classes::Of(object);
  return info ? static_cast<std::int64_t>(info->Size) : 0;
}

std::int64_t MemoryService::MemorySizeForGameObjectWithComponents(const Lumen::Object& object) {
  std::int64_t size = MemorySizeForObject(object);
  for (const auto& component : object.GetAll<Lumen::Component>()) size += MemorySizeForObject(*component);
  return size;
}

// Goes down the whole tree and counts each object along with its own components.
std::int64_t MemoryService::MemorySizeForGameObjectWithChildren(const Lumen::Object& object) {
  std::int64_t size = MemorySizeForGameObjectWithComponents(object);
  for (const auto& child : object.Children()) size += MemorySizeForGameObjectWithChildren(*child);
  return size;
}

}  // namespace Veltro
