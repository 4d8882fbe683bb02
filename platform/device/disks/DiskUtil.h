#pragma once

#include <span>
#include <string_view>

#include "base/Ref.h"
#include "platform/device/disks/IStorageInformation.h"

namespace Veltro {

// The disks of an Android device. A call that fails throws a Lumen::JavaException.
class DiskUtil {
 public:
  struct StorageDeviceInfo {
    std::int64_t Size = 0;
    std::int64_t Used = 0;
    std::int64_t Free = 0;

    bool operator==(const StorageDeviceInfo&) const = default;
  };
  class StorageDevice;

  static Text InternalStoragePath();
  static Text ExternalStoragePath();
  static Text ExternalStoragePathFiles();
  static bool ShouldShowRequestAccessToExternalStorage();
  static bool RequestAccessToExternalStorage();

  // Those that can be written to.
  static std::vector<Ref<StorageDevice>> GetStorageDevices();
  // The disk that holds the file, the folder in which it shows, and the rest of the path. None of the three
  // when it isn't found.
  static Ref<StorageDevice> GetDeviceInfo(const std::string& fileName, Text& location, Text& relative);

  // Of a size such as "1.5G". Throws a FormatException for what is none.
  static std::int64_t ConvertBytes(std::string_view text);
};

class DiskUtil::StorageDevice final : public IStorageInformation {
 public:
  // Of the columns that "mount" prints: device, location, file system and options.
  StorageDevice(std::span<const std::string_view> mount, const StorageDeviceInfo& space);

  const std::string& Device() const { return device_; }  // what is mounted
  const std::vector<std::string>& MountLocations() const override { return mountLocations_; }
  const std::string& Fs() const { return fs_; }
  const std::vector<std::string>& Options() const { return options_; }
  std::int64_t Size() const { return space_.Size; }
  std::int64_t Used() const { return space_.Used; }
  std::int64_t Free() const override { return space_.Free; }

  bool IsOutOfSpace(std::int64_t threshold) const override { return Free() <= threshold; }
  bool LookupAccessibleRedirection(const std::string& relativePath, Text& fullPath) const override;

  // Takes over the other's locations if it is the same disk, to judge by its space.
  bool Merge(const StorageDevice& other);

 private:
  std::string device_;
  std::vector<std::string> mountLocations_;
  std::string fs_;
  std::vector<std::string> options_;
  StorageDeviceInfo space_;
};

}  // namespace Veltro
