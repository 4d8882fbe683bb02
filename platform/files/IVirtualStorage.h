#pragma once

#include "lumen/device/Files.h"

namespace Veltro {

// The file system under the app's files. What fails throws a std::filesystem::filesystem_error.
class IVirtualStorage {
 public:
  using Path = std::filesystem::path;

  virtual ~IVirtualStorage() = default;

  virtual bool Exists(const Path& path) const = 0;  // a file, no folder
  virtual void Copy(const Path& source, const Path& target, bool overwrite) = 0;
  virtual void Move(const Path& source, const Path& target) = 0;  // needs no room on the disk
  virtual void Delete(const Path& path) = 0;                      // a missing file is no error
  virtual void WriteAllBytes(const Path& path, std::string_view bytes) = 0;
  virtual std::string ReadAllBytes(const Path& path) const = 0;
  virtual Lumen::FileStream GetStream(const Path& path, bool isReadOnly) = 0;  // of an existing file
  virtual void CreateDirectory(const Path& path) = 0;                          // with all its parents
};

}  // namespace Veltro
