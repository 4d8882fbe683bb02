#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "base/Ref.h"
#include "lumen/device/Stream.h"

namespace Veltro {

// Pictures in files, for as long as the process runs. All paths are relative to the cache's folder.
class ICrmTileCache {
 public:
  virtual ~ICrmTileCache() = default;

  virtual bool IsInitialized() const = 0;
  virtual void Init(std::string_view rootFolderName) = 0;  // with an empty folder

  // A finished file gets the path under which it is found from now on. False when there is one already,
  // which stays.
  virtual bool AddFileToCache(const std::string& path, const std::string& finished) = 0;
  virtual bool IsFileInCache(const std::string& path) const = 0;

  virtual Ref<Lumen::Stream> TryCreateFile(const std::string& path) = 0;
  virtual Ref<Lumen::Stream> TryOpenFileRead(const std::string& path) const = 0;
  // What can't be deleted goes with the folder.
  virtual void DeleteFile(const std::string& path) = 0;
};

class ICrmTileSystemDirectoryWrapper {
 public:
  virtual ~ICrmTileSystemDirectoryWrapper() = default;

  virtual void CreateDirectory(const std::filesystem::path& path) = 0;  // with all its parents
  virtual void DeleteDirectory(const std::filesystem::path& path, bool recursive) = 0;
};

}  // namespace Veltro
