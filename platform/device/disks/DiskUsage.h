#pragma once

#include "base/Ref.h"
#include "base/Text.h"
#include "platform/device/disks/IDiskUsage.h"

namespace Veltro {

// What Android tells of its disks. A call that fails throws a Lumen::JavaException.
class DiskUsageAndroid final : public IDiskUsage {
 public:
  bool IsInstalledOnExternalStorage() const;
  bool IsExternalStorageAvailableForReading() const;
  bool IsExternalStorageAvailableForWriting() const;

  std::int64_t UsableSpace() const;
  std::int64_t FreeSpace() const override;
  std::int64_t TotalSpace() const override;
  std::int64_t UsedSpace() const override;
  std::int64_t GetUsableSpace(const std::string& path) const override;

  void DebugLog() const;  // all disks and their space

 private:
  const Text& StoragePath() const;

  mutable Text storagePath_;  // once it is known
};

// The one that everybody shares.
class DiskUsage {
 public:
  static const Ref<IDiskUsage>& Instance();
};

}  // namespace Veltro
