#include "platform/files/FileManager.h"

#include <optional>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "lumen/device/App.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

using Lumen::Files;
using Lumen::FileStream;

std::optional<std::int64_t> installedSize;  // it doesn't change while the app runs

const ProcessState freshFileManager([] { installedSize = {}; });

constexpr std::string_view LocationPrefix = "$FileManager_";

std::string LocationKey(std::string_view id) { return std::string(LocationPrefix) + std::string(id); }

Ref<IPersistentStore> Locations() {
  constexpr const char* Name = "FileManagerStore";
  FileManagement::FileManagerFactory::OpenSettingStore(Name);
  return FileManagement::FileManagerFactory::CreatePersistentStore(Name);
}

}  // namespace

FileManager::FileManager(Path basePath)
    : basePath_(basePath.empty() ? Lumen::App::Paths().Cache : std::move(basePath)) {}

bool FileManager::Exists(const Path& path, bool isRelative) const {
  return exists(FullPath(path, isRelative));
}

bool FileManager::IsDirectory(const Path& path, bool isRelative) const {
  return is_directory(FullPath(path, isRelative));
}

bool FileManager::IsFile(const Path& path, bool isRelative) const {
  return Exists(path, isRelative) && !IsDirectory(path, isRelative);
}

void FileManager::Delete(const Path& path, bool isRelative) { remove_all(FullPath(path, isRelative)); }

void FileManager::Write(const Path& path, std::string_view bytes, bool isRelative) {
  const Path file = FullPath(path, isRelative);
  create_directories(file.parent_path());
  Files::Write(file, bytes);
}

FileStream FileManager::Write(const Path& path, bool isRelative) {
  const Path file = FullPath(path, isRelative);
  create_directories(file.parent_path());
  return FileStream(file, FileStream::Mode::OpenOrCreate, FileStream::Access::Write);
}

std::string FileManager::Read(const Path& path, bool isRelative) const {
  return Files::Read(FullPath(path, isRelative));
}

void FileManager::Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) {
  Files::Copy(FullPath(from, isRelative), FullPath(to, isRelative), overwrite);
}

std::int64_t FileManager::AppDiskUsage() const {
  const auto& folders = Lumen::App::Paths();
  if (!installedSize) installedSize = GetDirectorySize(folders.Data);
  return *installedSize + GetDirectorySize(folders.Persistent) + GetDirectorySize(folders.Cache);
}

std::int64_t FileManager::GetDirectorySize(const Path& path) {
  try {
    const bool isFile = exists(path) && !is_directory(path);
    return static_cast<std::int64_t>(Files::SizeOfTree(isFile ? path.parent_path() : path));
  } catch (const std::exception& exception) {
    Log::Warn("FileManager", "Error while getting disk usage at path {0} - {1}", path.native(),
              FullText(exception));
    return -1;
  }
}

void FileManager::RegisterFileLocation(std::string_view id, const Path& path, bool removeIfExist) {
  if (const Text old = GetFileLocation(id); old && removeIfExist) Delete(*old, false);
  const auto locations = Locations();
  locations->Strings[LocationKey(id)] = path.native();
  locations->Commit();
}

Text FileManager::GetFileLocation(std::string_view id) const {
  const auto& kept = Locations()->Strings;
  const auto found = kept.find(LocationKey(id));
  return found == kept.end() ? Text() : found->second;
}

void FileManager::Purge(bool removeFiles) {
  const auto locations = Locations();
  std::erase_if(locations->Strings, [&](const auto& entry) {
    if (!entry.first.starts_with(LocationPrefix)) return false;
    if (removeFiles && entry.second) Delete(*entry.second, false);
    return true;
  });
  locations->Commit();
}

}  // namespace Veltro
