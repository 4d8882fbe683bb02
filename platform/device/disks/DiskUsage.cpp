/*
 * Answers questions about storage paths and space on Android by calling static Java methods by
 * name through AskDisk. Figures asked for without a path refer to one storage path, which
 * FindStoragePath picks on first use and StoragePath then keeps. The debug log asks Java afresh
 * for the paths it dumps and leaves the kept one alone. Callers share one instance, made on
 * demand.
 */
#include "platform/device/disks/DiskUsage.h"

#include <algorithm>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "lumen/device/Java.h"

namespace Veltro {
namespace {

using Paths = std::vector<std::string>;

Ref<IDiskUsage> sharedDiskUsage;

// Emptying the pointer makes the next Instance call build a new object, which has no storage path
// kept yet.
const ProcessState freshDiskUsage([] { sharedDiskUsage = nullptr; });

template <class Result, class... Arguments>
Result AskDisk(std::string_view method, const Arguments&... arguments) {
  return Lumen::Java::CallStatic<Result>("com.kelvane.android.DiskUtils", method, arguments...);
}

Text FindStoragePath() {
  if (!AskDisk<bool>("isInstalledOnExternalStorage")) return AskDisk<Text>("getDataDirectoryPath");
  // Removable external storage is used directly; otherwise a secondary path is looked for first.
  if (!AskDisk<bool>("isExternalStorageRemovable")) {
    const Paths cards = AskDisk<Paths>("getRawSecondaryStoragePaths");
    if (cards.size() == 1) return cards.front();
    if (cards.size() > 1) {
      const Paths sticks = AskDisk<Paths>("getExternalUSBPaths");
      // Finds the first card that is not also listed as a USB path: with cards A and B and stick
      // A, it is B. If every card is a stick, the external storage directory below serves instead.
      const auto card = std::ranges::find_if(
          cards, [&](const std::string& path) { return !std::ranges::count(sticks, path); });
      if (card != cards.end() && !card->empty()) return *card;
    }
  }
  return AskDisk<Text>("getExternalStorageDirectoryPath");
}

template <class... Arguments>
void LogDisk(std::string_view message, const Arguments&... arguments) {
  Log::Debug("DiskUsage", message, arguments...);
}

void Dump(std::string_view label, const Text& path) {
  LogDisk("Dump for {0} - {1}", label, path);
  // Without a path no sizes are asked for, and the log goes on with the next one.
  if (!path) return LogDisk("Path is null");
  LogDisk("Usable space - {0}", AskDisk<std::int64_t>("getUsableSpace", path));
  LogDisk("Free space - {0}", AskDisk<std::int64_t>("getFreeSpace", path));
  LogDisk("Total space - {0}", AskDisk<std::int64_t>("getTotalSpace", path));
  LogDisk("Used space - {0}", AskDisk<std::int64_t>("getUsedSpace", path));
}

struct LabelledPath {
  std::string_view Method;
  std::string_view Label;
};

// The names are passed to Java as text, so they must match its methods exactly. These methods give
// a single path, those in ListedPaths a list.
constexpr LabelledPath SinglePaths[] = {{"getRootPath", "Root Path: "},
                                        {"getDataDirectoryPath", "Data Path: "},
                                        {"getDownloadCacheDirectoryPath", "Cache Path: "},
                                        {"getExternalStorageDirectoryPath", "Ext Storage Path: "},
                                        {"getRawExternalStorageDirectoryPath", "Raw Ext Storage Path: "},
                                        {"getRawEmulatedStoragePath", "Raw Emulated Path: "}};
constexpr LabelledPath ListedPaths[] = {{"getRawSecondaryStoragePaths", "Secondary Storage: "},
                                        {"getExternalUSBPaths", "External Usb Storage: "}};

}  // namespace

bool DiskUsageAndroid::IsInstalledOnExternalStorage() const {
  return AskDisk<bool>("isInstalledOnExternalStorage");
}
bool DiskUsageAndroid::IsExternalStorageAvailableForReading() const {
  // The flag tells whether writing is wanted; false asks for reading.
  return AskDisk<bool>("canAccessExternalMedia", false);
}
bool DiskUsageAndroid::IsExternalStorageAvailableForWriting() const {
  return AskDisk<bool>("canAccessExternalMedia", true);
}

std::int64_t DiskUsageAndroid::UsableSpace() const {
  return AskDisk<std::int64_t>("getUsableSpace", StoragePath());
}
std::int64_t DiskUsageAndroid::FreeSpace() const {
  return AskDisk<std::int64_t>("getFreeSpace", StoragePath());
}
std::int64_t DiskUsageAndroid::TotalSpace() const {
  return AskDisk<std::int64_t>("getTotalSpace", StoragePath());
}
std::int64_t DiskUsageAndroid::UsedSpace() const {
  return AskDisk<std::int64_t>("getUsedSpace", StoragePath());
}
std::int64_t DiskUsageAndroid::GetUsableSpace(const std::string& path) const {
  return AskDisk<std::int64_t>("getUsableSpace", path);
}

const Text& DiskUsageAndroid::StoragePath() const {
  // A path once found is kept for the life of the object, so a later change of storage goes
  // unnoticed. A null result is not kept, and the next call searches again.
  if (!storagePath_) storagePath_ = FindStoragePath();
  return storagePath_;
}

void DiskUsageAndroid::DebugLog() const {
  LogDisk("Disk Configuration");
  LogDisk("isInstalledOnExternalStorage {0}", IsInstalledOnExternalStorage());
  LogDisk("isExternalStorageRemovable {0}", AskDisk<bool>("isExternalStorageRemovable"));
  LogDisk("canAccessExternalMedia for reading {0}", IsExternalStorageAvailableForReading());
  LogDisk("canAccessExternalMedia for writing {0}", IsExternalStorageAvailableForWriting());
  LogDisk("Path Dump");
  for (const auto& [method, label] : SinglePaths) Dump(label, AskDisk<Text>(method));
  for (const auto& [method, label] : ListedPaths) {
    // An empty list writes no line, not even its label.
    for (const std::string& path : AskDisk<Paths>(method)) Dump(label, path);
  }
}

const Ref<IDiskUsage>& DiskUsage::Instance() {
  if (!sharedDiskUsage) sharedDiskUsage = MakeRef<DiskUsageAndroid>();
  // This refers to the shared pointer itself, so a caller who needs the object beyond a reset must
  // copy the Ref.
  return sharedDiskUsage;
}

}  // namespace Veltro
