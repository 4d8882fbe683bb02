/*
 * Tells callers how much storage there is and whether it is running low. IsOutOfSpace compares the
 * usable space at the default location with a threshold, both in whole megabytes. Path and
 * threshold live in the one instance, so a change by one caller holds for all.
 */
#pragma once

#include <cstdint>
#include <string>

#include "base/Ref.h"
#include "platform/device/disks/IDiskUsage.h"

namespace Veltro {

// Space in megabytes of 1,048,576 bytes. Every reading asks the device anew.
class IDiskUtility {
 public:
  virtual ~IDiskUtility() = default;

  virtual std::int64_t OutOfSpaceThreshold() const = 0;
  virtual void SetOutOfSpaceThreshold(std::int64_t megabytes) = 0;
  virtual std::string DefaultStorageLocation() const = 0;
  virtual void SetDefaultStorageLocation(std::string path) = 0;

  virtual bool IsOutOfSpace() const = 0;
  virtual std::int64_t UsableSpace() const = 0;  // at the default location
  virtual std::int64_t FreeSpace() const = 0;
  virtual std::int64_t TotalSpace() const = 0;
  virtual std::int64_t UsedSpace() const = 0;
};

class DiskUtility final : public IDiskUtility {
 public:
  static IDiskUtility& Instance();
  // Start-up hands the disk service in. A reading without it throws.
  static void SetDiskUsage(Ref<IDiskUsage> usage);

  // Integer division drops the remainder: 52,428,799 bytes give 49, and one byte more gives 50.
  static constexpr std::int64_t BytesToMegaBytes(std::int64_t bytes) { return bytes / 1'048'576; }

  std::int64_t OutOfSpaceThreshold() const override { return minimumFreeMBsOfSpace_; }
  void SetOutOfSpaceThreshold(std::int64_t megabytes) override { minimumFreeMBsOfSpace_ = megabytes; }
  std::string DefaultStorageLocation() const override { return defaultStorageLocation_; }
  void SetDefaultStorageLocation(std::string path) override { defaultStorageLocation_ = std::move(path); }

  // Strictly below, so space equal to the threshold is still enough. Free and total space play no
  // part.
  bool IsOutOfSpace() const override { return UsableSpace() < minimumFreeMBsOfSpace_; }
  std::int64_t UsableSpace() const override;
  std::int64_t FreeSpace() const override;
  std::int64_t TotalSpace() const override;
  std::int64_t UsedSpace() const override;

 private:
  DiskUtility();

  // In megabytes, like the readings it is compared with.
  std::int64_t minimumFreeMBsOfSpace_ = 50;
  std::string defaultStorageLocation_;
};

}  // namespace Veltro
