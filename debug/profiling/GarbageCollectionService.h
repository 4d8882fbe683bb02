#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/SamplingService.h"
#include "debug/profiling/ServerOutputService.h"

namespace Veltro {

struct GarbageCollectionLog {
  DateTime Date;
  std::int32_t Generation = 0;
  double TimeSinceLastGarbageCollectionForGeneration = 0;  // seconds
  std::int32_t GarbageCollectionsForGeneration = 0;        // since the start of the process
  std::string State;                                       // where the app was
};

// Each run of a memory collector. This process has none, so there is nothing to log until somebody supplies
// counts.
class GarbageCollectionService final : public SamplingService<GarbageCollectionService> {
 public:
  static constexpr const char* ObjectName = "GarbageCollectionService";
  static constexpr const char* DisplayName = "Garbage Collection Service";
  static constexpr const char* GarbageCollectionFileName = "GarbageCollection";

  // How often each generation has been collected.
  static std::function<std::vector<std::int32_t>()> Collections;

  static double GarbageCollectionsPerMinute;
  static std::int32_t NumberOfTimesGarbageWasCollected();

  static void Reset();

  static std::string GarbageCollectionToString();
  static void PrintGarbageCollectionToDebugLog();
  static void PrintGarbageCollectionToFile(FileSaveAction action);
  static void PrintGarbageCollectionToServer(ServerSuccessAction action);

 private:
  void EachFrame() override;
};

}  // namespace Veltro
