/*
 * Makes the single DiskUtility on first request and answers its readings by asking a separately
 * held disk service for bytes and converting them to whole megabytes.
 */
#include "core/routines/DiskUtility.h"

#include <memory>

#include "base/ProcessState.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

std::unique_ptr<DiskUtility> instance;
Ref<IDiskUsage> diskUsage;

const ProcessState freshDiskUtility([] {
  instance = nullptr;
  diskUsage = nullptr;
});

}  // namespace

DiskUtility::DiskUtility() : defaultStorageLocation_(Lumen::App::Paths().Persistent) {}

IDiskUtility& DiskUtility::Instance() {
  // The constructor is private, so std::make_unique could not call it; this member can.
  if (!instance) instance.reset(new DiskUtility);
  return *instance;
}

void DiskUtility::SetDiskUsage(Ref<IDiskUsage> usage) { diskUsage = std::move(usage); }

std::int64_t DiskUtility::UsableSpace() const {
  // The only reading that depends on the storage path.
  return BytesToMegaBytes(diskUsage->GetUsableSpace(defaultStorageLocation_));
}
std::int64_t DiskUtility::FreeSpace() const { return BytesToMegaBytes(diskUsage->FreeSpace()); }
std::int64_t DiskUtility::TotalSpace() const { return BytesToMegaBytes(diskUsage->TotalSpace()); }
std::int64_t DiskUtility::UsedSpace() const { return BytesToMegaBytes(diskUsage->UsedSpace()); }

}  // namespace Veltro
