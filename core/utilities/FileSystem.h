/*
 * Puts file operations behind an interface, with an implementation that works on the real disk.
 * The path types tell files from folders and absolute from relative paths, so many mix-ups show in
 * the signatures. Moving never replaces a target, and copying does so only on request.
 */
#pragma once

#include <string_view>
#include <vector>

#include "core/utilities/Paths.h"
#include "lumen/device/Files.h"

namespace Veltro::Brum::Utilities::SystemWrappers {

// The file system, so that somebody can put another in its place. What fails throws a
// std::filesystem::filesystem_error with path and system code.
class IFileSystemWrapper {
 public:
  using FileMode = Lumen::FileStream::Mode;
  using FileAccess = Lumen::FileStream::Access;

  virtual ~IFileSystemWrapper() = default;

  // False for a folder, and also for a path whose status can't be read.
  virtual bool FileExists(const IO::AbsoluteFilePath& path) const = 0;
  virtual bool DirectoryExists(const IO::AbsolutePath& path) const = 0;
  // A folder that is already there is no error.
  virtual void CreateDirectory(const IO::AbsolutePath& path) const = 0;  // with all its parents
  // Unless recursive is set, the folder must be empty. A missing folder is an error either way.
  virtual void DeleteDirectory(const IO::AbsolutePath& path, bool recursive) const = 0;
  // Throws if the target exists. Between file systems this is a copy followed by a removal, so for
  // a moment both files are there.
  virtual void MoveFile(const IO::AbsoluteFilePath& source, const IO::AbsoluteFilePath& target) const = 0;
  virtual void CopyFile(const IO::AbsoluteFilePath& source, const IO::AbsoluteFilePath& target,
                        bool overwrite) const = 0;
  // Throws if the path names a folder, or if the folder that should hold the file is missing.
  virtual void DeleteFile(const IO::AbsoluteFilePath& path) const = 0;  // a missing one is no error
  virtual Lumen::FileStream FileOpen(const IO::AbsoluteFilePath& path, FileMode mode,
                                     FileAccess access) const = 0;
  // The files directly in the folder, by their names.
  virtual std::vector<IO::RelativeFilePath> GetAllFiles(const IO::AbsolutePath& path) const = 0;
  virtual void WriteAllText(const IO::AbsolutePath& file, std::string_view contents) const = 0;
};

// Holds no data of its own, so one instance does the same as another, and all its methods can be
// const.
class FileSystemWrapper final : public IFileSystemWrapper {
 public:
  bool FileExists(const IO::AbsoluteFilePath& path) const override;
  bool DirectoryExists(const IO::AbsolutePath& path) const override;
  void CreateDirectory(const IO::AbsolutePath& path) const override;
  void DeleteDirectory(const IO::AbsolutePath& path, bool recursive) const override;
  void MoveFile(const IO::AbsoluteFilePath& source, const IO::AbsoluteFilePath& target) const override;
  void CopyFile(const IO::AbsoluteFilePath& source, const IO::AbsoluteFilePath& target,
                bool overwrite) const override;
  void DeleteFile(const IO::AbsoluteFilePath& path) const override;
  Lumen::FileStream FileOpen(const IO::AbsoluteFilePath& path, FileMode mode,
                             FileAccess access) const override;
  std::vector<IO::RelativeFilePath> GetAllFiles(const IO::AbsolutePath& path) const override;
  void WriteAllText(const IO::AbsolutePath& file, std::string_view contents) const override;
};

}  // namespace Veltro::Brum::Utilities::SystemWrappers
