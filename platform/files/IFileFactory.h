#pragma once

#include "base/Ref.h"
#include "lumen/device/Files.h"

namespace Veltro {

// One file below a root folder, be it there or not.
class IFile {
 public:
  virtual ~IFile() = default;

  virtual std::string ReadAsString() = 0;
  virtual Lumen::FileStream GetStream(bool isReadOnly) = 0;  // of a file that is there
  virtual void Write(std::string_view contents) = 0;         // makes the missing folders too
  virtual const std::filesystem::path& FullPath() const = 0;
  virtual bool Exists() const = 0;
  virtual void Delete() = 0;
};

// The relative path may come from outside: one that leads out of the root throws an ArgumentException.
class IFileFactory {
 public:
  virtual ~IFileFactory() = default;

  virtual Ref<IFile> CreateFile(const std::filesystem::path& root, std::string_view relativePath) const = 0;
  // A write that fails or is cut off leaves the old contents.
  virtual Ref<IFile> CreateTransactionalFile(const std::filesystem::path& root,
                                             std::string_view relativePath) const = 0;
};

}  // namespace Veltro
