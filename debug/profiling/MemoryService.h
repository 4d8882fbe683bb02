/*
 * Offers samples of memory use, statistics on their growth, tables of them, and sizes of single
 * objects. The public interface is static and works on one shared set of samples, so callers need
 * no instance. The private hooks take a sample each frame and write what is left of the full log
 * when the app quits. Enabling or resetting the service clears the samples, and with them the
 * statistics.
 */
#pragma once

#include <cstdint>
#include <string>

#include "base/DateTime.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/SamplingService.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {

// The figures of one frame. MonoUsedSizeLong holds the same value as UsedHeapSizeLong.
struct MemoryLog {
  // Counts from 0 again once the samples are cleared.
  std::int64_t LogNumber = 0;
  // The type is qualified because the member takes its name.
  Veltro::DateTime DateTime;
  std::int64_t UsedHeapSizeLong = 0;
  std::int64_t MonoHeapSizeLong = 0;
  std::int64_t MonoUsedSizeLong = 0;
  std::int64_t TempAllocatorSize = 0;
  std::int64_t TotalAllocatedMemoryLong = 0;
  std::int64_t TotalReservedMemoryLong = 0;
  std::int64_t TotalUnusedReservedMemoryLong = 0;
  std::string State = {};  // where the app was
};

// How much memory the process uses, how fast that grows, and how much of it never comes back.
class MemoryService final : public SamplingService<MemoryService> {
 public:
  static constexpr const char* ObjectName = "MemoryService";
  static constexpr const char* DisplayName = "Memory Service";
  static constexpr const char* MemorySnapshotFileName = "MemorySnapshot";
  static constexpr const char* MemoryFullLogFileName = "MemoryFull";
  static constexpr const char* MemoryStopwatchName = "Memory Profiling Time";
  static constexpr const char* MemoryFullLogStopwatchName = "Memory Full Log Time";
  // Also the size of a block of the full log, which is thus written once in 100 samples.
  static constexpr std::int32_t MemoryLogBufferSize = 100;

  static void EnableService();
  static void DisableService();
  // Ends the full log, but leaves the service running if it was.
  static void ResetService();

  // The full log: every sample, in one file that grows.
  static bool PrintLogToFileEnabled();
  // May come before or after EnableService; blocks are written only while the service samples.
  static void EnablePrintLogToFile();
  static void DisablePrintLogToFile();

  // Refers to the live entry, which the next sample changes.
  static const MemoryLog& LastMemoryLog();
  static double FrameToFrameMemoryIncrease();  // bytes
  static double MemoryIncreasePerSecond();
  // Negative if the heap falls lower than it did before.
  static double MemoryLeakedPerSecond();
  // 0 until the heap has fallen once.
  static double MemoryAfterLastGarbageCollection();
  static double MemoryMeasurementTime();  // seconds
  static double MemoryFullLogTime();

  // Without onlyUpToCurrent, the table has the whole ring, where the newest row needn't be the
  // last.
  static std::string MemoryToString(bool includeHeader, bool onlyUpToCurrent);
  static void PrintMemorySnapshotToDebugLog();
  static void PrintMemoryToFile(const std::string& fileName, FileSaveAction action, bool includeHeader,
                                bool onlyUpToCurrent);
  static void PrintMemorySnapshotToFile();
  static void PrintMemoryFullLogToFile(bool printHeader, bool onlyUpToCurrent);
  static void PrintMemoryToServer(const std::string& title, ServerSuccessAction action);
  static void PrintMemorySnahpshotToServer(const std::string& title, ServerSuccessAction action) {
    PrintMemoryToServer(title, action);
  }
  static void PrintMemorySnapshotToServer();

  // Of the objects themselves, without what they refer to.
  static std::int64_t MemorySizeForObject(const Tracked& object);
  static std::int64_t MemorySizeForGameObjectWithComponents(const Lumen::Object& object);
  static std::int64_t MemorySizeForGameObjectWithChildren(const Lumen::Object& object);

 private:
  void EachFrame() override;
  void WhenQuitting() override;
  void WhenDestroyed() override;
};

}  // namespace Veltro
