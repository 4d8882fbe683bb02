#pragma once

#include <cstdint>

#include "core/promises/Promise.h"
#include "lumen/device/Files.h"

namespace Veltro {

// The app's files. Relative paths start at the manager's own folder.
class IFileManager {
 public:
  using Path = std::filesystem::path;

  virtual ~IFileManager() = default;

  virtual bool Exists(const Path& path, bool isRelative) const = 0;  // a file or a folder
  virtual void Delete(const Path& path, bool isRelative) = 0;        // with all that is in it
  virtual void Write(const Path& path, std::string_view bytes, bool isRelative) = 0;
  virtual Lumen::FileStream Write(const Path& path, bool isRelative) = 0;  // an old file keeps its contents
  virtual std::string Read(const Path& path, bool isRelative) const = 0;
  virtual Ref<Promise<>> Extract(const Path& archive, const Path& location, bool isRelative) = 0;
  virtual void Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) = 0;
  virtual std::int64_t AppDiskUsage() const = 0;  // in bytes
};

}  // namespace Veltro
