/*
 * Works on files below a base folder, measures folders and looks for a place with enough room.
 * Paths go through FullPath first, where a relative one is joined to the base folder. The searches
 * for room ask the device about its disks and count an unknown disk as full. Remembered locations
 * live in a named store, which is opened on demand and committed after each change.
 */
#include "platform/files/FileManager.h"

#include <optional>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "platform/device/disks/DiskUsage.h"
#include "platform/device/disks/DiskUtil.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/FileTasks.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

using Lumen::Files;
using Lumen::FileStream;

std::optional<std::int64_t> installedSize;  // it doesn't change while the app runs

// Empties the size, so that the next AppDiskUsage measures the installed app again.
const ProcessState freshFileManager([] { installedSize = {}; });

// Sets the locations apart from other entries of the store, since Purge goes by it. The id "game"
// is kept as "$FileManager_game".
constexpr std::string_view LocationPrefix = "$FileManager_";

std::string LocationKey(std::string_view id) { return std::string(LocationPrefix) + std::string(id); }

// The store must be open before it can be fetched, or the factory throws. Opening it again changes
// nothing.
Ref<IPersistentStore> Locations() {
  constexpr const char* Name = "FileManagerStore";
  FileManagement::FileManagerFactory::OpenSettingStore(Name);
  return FileManagement::FileManagerFactory::CreatePersistentStore(Name);
}

// The disk that holds the path, if the device can tell.
Ref<IStorageInformation> DiskOf(const std::filesystem::path& path, Text& location, Text& relative) {
  try {
    return DiskUtil::GetDeviceInfo(path, location, relative);
  } catch (const Lumen::JavaException& exception) {
    // A failed call to the device isn't passed on: callers get null and must decide what an
    // unknown disk means.
    Log::Warn("FileManager", "No disk is known for {0}: {1}", path.native(), exception.what());
    return nullptr;
  }
}

}  // namespace

FileManager::FileManager(Path basePath)
    : basePath_(basePath.empty() ? Lumen::App::Paths().Cache : std::move(basePath)) {}

bool FileManager::IsFile(const Path& path, bool isRelative) const {
  return Exists(path, isRelative) && !IsDirectory(path, isRelative);
}

// Takes a folder with everything in it, and a path that doesn't exist is no error. An empty
// relative path is the base folder itself.
void FileManager::Delete(const Path& path, bool isRelative) { remove_all(FullPath(path, isRelative)); }

void FileManager::Write(const Path& path, std::string_view bytes, bool isRelative) {
  const Path file = FullPath(path, isRelative);
  create_directories(file.parent_path());
  Files::Write(file, bytes);
}

// For writing over a file, not replacing it: the old bytes beyond what is written stay. "abc"
// written over "0123456789" gives "abc3456789".
FileStream FileManager::Write(const Path& path, bool isRelative) {
  const Path file = FullPath(path, isRelative);
  create_directories(file.parent_path());
  return FileStream(file, FileStream::Mode::OpenOrCreate, FileStream::Access::Write);
}

std::string FileManager::Read(const Path& path, bool isRelative) const {
  return Files::Read(FullPath(path, isRelative));
}

Ref<Promise<>> FileManager::Extract(const Path& archive, const Path& location, bool isRelative) {
  return UnzipperFactory::Extract(FullPath(archive, isRelative), FullPath(location, isRelative));
}

void FileManager::Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) {
  // One flag serves both paths, but joining leaves an absolute path as it is, so the two kinds can
  // be mixed when it is true.
  Files::Copy(FullPath(from, isRelative), FullPath(to, isRelative), overwrite);
}

Ref<Promise<>> FileManager::WriteAsync(const Path& path, std::string bytes, bool isRelative) {
  return WriteFileTask(FullPath(path, isRelative), std::move(bytes)).Outcome();
}

Ref<Promise<std::string>> FileManager::ReadAsync(const Path& path, bool isRelative) const {
  return ReadFileTask(FullPath(path, isRelative)).Outcome();
}

// The installed app is measured on the first call and its size kept; the other two folders are
// measured each time.
std::int64_t FileManager::AppDiskUsage() const {
  const auto& folders = Lumen::App::Paths();
  if (!installedSize) installedSize = GetDirectorySize(folders.Data);
  return *installedSize + GetDirectorySize(folders.Persistent) + GetDirectorySize(folders.Cache);
}

std::int64_t FileManager::GetDirectorySize(const Path& path) {
  try {
    // A path that doesn't exist isn't replaced by its parent. It is measured as it stands, fails
    // and gives -1.
    const bool isFile = exists(path) && !is_directory(path);
    return static_cast<std::int64_t>(Files::SizeOfTree(isFile ? path.parent_path() : path));
  } catch (const std::exception& exception) {
    Log::Warn("FileManager", "Error while getting disk usage at path {0} - {1}", path.native(),
              FullText(exception));
    return -1;
  }
}

bool FileManager::IsOutOfSpace(const Path& path, std::int64_t threshold) {
  Text location;
  Text relative;
  const auto disk = DiskOf(path, location, relative);
  // Without a known disk the answer is yes, so that nobody counts on room that can't be confirmed.
  return !disk || disk->IsOutOfSpace(threshold);
}

std::int64_t FileManager::QueryFreeSpace(const Path& path, Text& location) {
  Text relative;
  const auto disk = DiskOf(path, location, relative);
  return disk ? disk->Free() : 0;
}

// With 500 bytes free on the path's own disk and 5000 on a card, a threshold of 499 gives the path
// itself. At 500 its disk no longer has more than that, and the same folders on the card are
// given.
Text FileManager::FindPath(std::int64_t threshold, const Path& preferredPath) {
  Text location;
  Text relative;
  const auto preferred = DiskOf(preferredPath, location, relative);
  if (!preferred) return {};  // nobody knows which place would be the same elsewhere
  if (!preferred->IsOutOfSpace(threshold)) return preferredPath.native();
  for (const auto& disk : DiskUtil::GetStorageDevices()) {
    Text found;
    // The first disk with room wins, provided that the place on it can be used; having room isn't
    // enough.
    if (!disk->IsOutOfSpace(threshold) && disk->LookupAccessibleRedirection(*relative, found)) return found;
  }
  return {};
}

Text FileManager::SuggestLocation(std::int64_t threshold, const Path& preferredPath) {
  const auto suggest = [&](const Path& path, std::string_view message) -> Text {
    // Exactly the threshold is too little, as in FindPath.
    if (DiskUsage::Instance()->GetUsableSpace(path) <= threshold) return {};
    Log::Debug("FileManager", message);
    return path.native();
  };
  if (const Text preferred = suggest(preferredPath, "preferred location suggested")) return preferred;

  const Text internal = DiskUtil::InternalStoragePath();
  const Text external = DiskUtil::ExternalStoragePath();
  struct Move {
    std::string_view Message;
    const Text& From;
    const Text& To;
  };
  // Each entry is a storage that may hold the path and the one to turn to instead.
  for (const auto& [message, from, to] :
       {Move{"internalStorage {0}", internal, external}, Move{"externalStorage {0}", external, internal}}) {
    // Compares whole names, not letters: seen from "/own", "/owner/games" is "../owner/games" and
    // so doesn't lie below it.
    const Path below = from ? preferredPath.lexically_relative(*from) : Path();
    if (below.empty() || *below.begin() == "..") continue;
    Log::Debug("FileManager", message, *from);
    if (const Text other = to ? suggest(*to / below, "ref location suggested") : Text()) return other;
    Log::Debug("FileManager", "No space available");
    // The storage that holds the path decides. If its counterpart has no room or isn't there, the
    // search ends.
    return {};
  }
  Log::Debug("FileManager", "Unknown base location");
  return {};
}

// The path is kept as given and later deleted as an absolute one, so it has to be complete.
void FileManager::RegisterFileLocation(std::string_view id, const Path& path, bool removeIfExist) {
  if (const Text old = GetFileLocation(id); old && removeIfExist) Delete(*old, false);
  const auto locations = Locations();
  locations->Strings[LocationKey(id)] = path.native();
  // A store that can't be written throws here, although the new location is already in memory.
  locations->Commit();
}

Text FileManager::GetFileLocation(std::string_view id) const {
  // The Ref is gone after this line, but the factory holds the store too, so the reference stays
  // good.
  const auto& kept = Locations()->Strings;
  const auto found = kept.find(LocationKey(id));
  return found == kept.end() ? Text() : found->second;
}

void FileManager::Purge(bool removeFiles) {
  const auto locations = Locations();
  // Files are deleted while their entries are sorted out. Entries without the prefix belong to
  // others and stay, along with what they name.
  std::erase_if(locations->Strings, [&](const auto& entry) {
    if (!entry.first.starts_with(LocationPrefix)) return false;
    if (removeFiles && entry.second) Delete(*entry.second, false);
    return true;
  });
  locations->Commit();
}

void FileManager::OpenSettingStore(const Text& name) {
  FileManagement::FileManagerFactory::OpenSettingStore(name);
}

Ref<IPersistentStore> FileManager::CreatePersistentStore(const Text& name) const {
  return FileManagement::FileManagerFactory::CreatePersistentStore(name);
}

}  // namespace Veltro
