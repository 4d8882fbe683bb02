/*
 * Keeps finished pictures as files in one folder and remembers their paths in a set shared by the
 * process. A picture is written under a temporary path by way of TryCreateFile, and AddFileToCache
 * then renames it and enters it into the set. What counts as cached is decided by the set and not
 * by the disk.
 */
#include "platform/downloads/campaigns/CrmTileCache.h"

#include <set>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

std::set<std::string> cachedTiles;

const ProcessState freshTiles([] { cachedTiles.clear(); });

}  // namespace

void CrmTileCache::Init(std::string_view rootFolderName) {
  if (isInitialized_) return;
  folder_ = Lumen::App::Paths().Persistent / rootFolderName;
  // The set and the folder are emptied together, or paths would be known whose files are gone.
  cachedTiles.clear();
  directories_->DeleteDirectory(folder_, true);
  directories_->CreateDirectory(folder_);
  isInitialized_ = true;
}

bool CrmTileCache::AddFileToCache(const std::string& path, const std::string& finished) {
  // Another request has brought the same picture first. Its file may be open already, so it stays
  // and the new one goes.
  if (IsFileInCache(path)) {
    DeleteFile(finished);
    return false;
  }
  rename(File(finished)->FullPath(), File(path)->FullPath());
  cachedTiles.insert(path);
  return true;
}

bool CrmTileCache::IsFileInCache(const std::string& path) const { return cachedTiles.contains(path); }

Ref<Lumen::Stream> CrmTileCache::TryCreateFile(const std::string& path) {
  const auto file = File(path);
  file->Write("");
  return MakeRef<Lumen::FileStream>(file->GetStream(false));
}

Ref<Lumen::Stream> CrmTileCache::TryOpenFileRead(const std::string& path) const {
  return MakeRef<Lumen::FileStream>(File(path)->GetStream(true));
}

void CrmTileCache::DeleteFile(const std::string& path) {
  // The file may have been renamed or deleted before, which is no failure here.
  std::error_code ignored;
  remove(File(path)->FullPath(), ignored);
}

void CrmTileSystemDirectoryWrapper::DeleteDirectory(const std::filesystem::path& path, bool recursive) {
  // Met on the very first start, when Init finds no folder yet.
  if (!is_directory(path)) {
    Log::Warn(this, "DeleteDirectory Failed. {0} not found", path.native());
  } else if (recursive) {
    remove_all(path);
  } else {
    remove(path);
  }
}

}  // namespace Veltro
