#include "platform/device/disks/DiskUtil.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>

#include "core/log/Log.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

using Lumen::Java;

constexpr std::string_view AndroidDisks = "com.kelvane.android.DiskUtils";

std::string OutputOf(std::string_view command) {
  const Text output = Java::CallStatic<Text>(AndroidDisks, "getProcessOutput", command);
  return Replace(output.value_or(""), "\t", " ");
}

using SpaceByLocation = std::map<std::string, DiskUtil::StorageDeviceInfo, std::less<>>;

SpaceByLocation ReadSpace() {
  SpaceByLocation all;
  const std::string output = OutputOf("df");
  for (const std::string_view line : Split(output, '\n')) {
    auto fields = Split(line, ' ');
    std::erase(fields, "");
    if (fields.size() < 5) continue;
    try {
      const DiskUtil::StorageDeviceInfo read{DiskUtil::ConvertBytes(fields[1]),
                                             DiskUtil::ConvertBytes(fields[2]),
                                             DiskUtil::ConvertBytes(fields[3])};
      if (read.Size < 1) continue;
      auto& kept = all.try_emplace(std::string(fields[0]), read).first->second;
      kept = {std::min(kept.Size, read.Size), std::min(kept.Used, read.Used), std::min(kept.Free, read.Free)};
    } catch (const FormatException& exception) {  // the headings, for one
      Log::Debug("DiskUtil", "Parse DF exception: {0}", exception.what());
    }
  }
  return all;
}

// Those of one name stand together.
void AddDevice(std::vector<Ref<DiskUtil::StorageDevice>>& devices,
               const Ref<DiskUtil::StorageDevice>& device) {
  auto place = devices.end();
  for (auto known = devices.begin(); known != devices.end(); ++known) {
    if ((*known)->Device() != device->Device()) continue;
    if ((*known)->Merge(*device)) return;
    place = known + 1;
  }
  devices.insert(place, device);
}

// "/" and "/data/" lead to what lies below them like "" and "/data".
std::string_view WithoutEndingSlash(std::string_view folder) {
  return folder.ends_with('/') ? folder.substr(0, folder.size() - 1) : folder;
}

bool LiesIn(std::string_view folder, std::string_view path) {
  folder = WithoutEndingSlash(folder);
  return path.starts_with(folder) && (path.size() == folder.size() || path[folder.size()] == '/');
}

// Android's answer isn't always right, so a no is tried out.
bool CanWriteBeside(const std::filesystem::path& file) {
  const std::filesystem::path folder = file.parent_path();
  if (folder.empty()) return false;
  try {
    create_directories(folder);
    if (Java::CallStatic<bool>(AndroidDisks, "canWrite", folder.native())) return true;
    const auto dummy = folder / "dummy";
    using Lumen::FileStream;
    FileStream(dummy, FileStream::Mode::CreateNew, FileStream::Access::Write).Close();
    return remove(dummy);
  } catch (const std::exception& exception) {
    Log::Debug("DiskUtil", "No access to {0}: {1}", folder.native(), exception);
    return false;
  }
}

}  // namespace

Text DiskUtil::InternalStoragePath() {
  return Java::CallStatic<Text>(AndroidDisks, "GetInternalStoragePath", Java::Activity());
}
Text DiskUtil::ExternalStoragePath() {
  return Java::CallStatic<Text>(AndroidDisks, "GetExternalStoragePath", Java::Activity());
}
Text DiskUtil::ExternalStoragePathFiles() {
  return Java::CallStatic<Text>(AndroidDisks, "GetExternalStoragePathEx", Java::Activity());
}
bool DiskUtil::ShouldShowRequestAccessToExternalStorage() {
  return Java::CallStatic<bool>(AndroidDisks, "ShouldShowRequestAccessToExternalStorage", Java::Activity());
}
bool DiskUtil::RequestAccessToExternalStorage() {
  return Java::CallStatic<bool>(AndroidDisks, "RequestAccessToExternalStorage", Java::Activity());
}

std::vector<Ref<DiskUtil::StorageDevice>> DiskUtil::GetStorageDevices() {
  std::vector<Ref<StorageDevice>> devices;
  const SpaceByLocation space = ReadSpace();
  const std::string output = OutputOf("mount");
  for (const std::string_view line : Split(output, '\n')) {
    if (!line.starts_with('/')) continue;
    const auto fields = Split(line, ' ');
    if (fields.size() < 4) {
      Log::Debug("DiskUtil", "*****EXCEPTION DISK UTIL [ {0} ]", line);
      continue;
    }
    const auto found = space.find(fields[1]);
    const auto device =
        MakeRef<StorageDevice>(fields, found == space.end() ? StorageDeviceInfo() : found->second);
    if (std::ranges::count(device->Options(), "rw")) AddDevice(devices, device);
  }
  std::erase_if(devices, [](const Ref<StorageDevice>& device) { return device->Size() == 0; });
  return devices;
}

Ref<DiskUtil::StorageDevice> DiskUtil::GetDeviceInfo(const std::string& fileName, Text& location,
                                                     Text& relative) {
  location = relative = {};
  Ref<StorageDevice> holder;
  const auto devices = GetStorageDevices();
  const std::string path = Java::CallStatic<Text>(AndroidDisks, "getAbsoluteFile", fileName).value_or("");
  for (const auto& device : devices) {
    for (const std::string& one : device->MountLocations()) {
      if (!LiesIn(one, path) || (location && location->size() >= one.size())) continue;
      holder = device;
      location = one;
    }
  }
  if (holder) relative = path.substr(WithoutEndingSlash(*location).size());
  return holder;
}

std::int64_t DiskUtil::ConvertBytes(std::string_view text) {
  constexpr std::string_view Units = "KMGT";
  const std::size_t unit = text.empty() ? text.npos : Units.find(ToUpper(text.substr(text.size() - 1)));
  const int exponent = unit == text.npos ? 0 : 10 * (static_cast<int>(unit) + 1);
  std::string number(text);
  if (unit != text.npos) std::erase(number, Units[unit]);
  const double bytes = std::ldexp(ParseReal(number).value_or(NAN), exponent);
  if (!(std::abs(bytes) < 0x1p63)) throw FormatException(Format("\"{0}\" is no size", text));
  return static_cast<std::int64_t>(bytes);
}

DiskUtil::StorageDevice::StorageDevice(std::span<const std::string_view> mount,
                                       const StorageDeviceInfo& space)
    : device_(mount[0]), mountLocations_{std::string(mount[1])}, fs_(mount[2]), space_(space) {
  for (const std::string_view option : Split(mount[3], ',')) options_.emplace_back(option);
}

bool DiskUtil::StorageDevice::LookupAccessibleRedirection(const std::string& relativePath,
                                                          Text& fullPath) const {
  for (const std::string& location : mountLocations_) {
    fullPath = std::string(WithoutEndingSlash(location)) + relativePath;
    if (CanWriteBeside(*fullPath)) return true;
  }
  fullPath = {};
  return false;
}

bool DiskUtil::StorageDevice::Merge(const StorageDevice& other) {
  if (space_ != other.space_) return false;
  for (const std::string& location : other.mountLocations_) {
    if (!std::ranges::count(mountLocations_, location)) mountLocations_.push_back(location);
  }
  return true;
}

}  // namespace Veltro
