/*
 * Implements the file operations with std::filesystem, a few system calls and Lumen::Files. Each
 * path passes through Native first, which throws an ArgumentException for an absent one. Errors
 * found by hand go through Fail, so that they have the same type as those that std::filesystem
 * throws itself.
 */
#include "core/utilities/FileSystem.h"

#include <fcntl.h>
#include <stdio.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>

#include "base/Exception.h"

namespace Veltro::Brum::Utilities::SystemWrappers {
namespace {

namespace fs = std::filesystem;

fs::path Native(const IO::BasePath& path) {
  if (!path.ToString()) throw ArgumentException("A path is missing");
  return *path.ToString();
}

[[noreturn]] void Fail(const char* action, const fs::path& path, int code) {
  throw fs::filesystem_error(action, path, std::error_code(code, std::generic_category()));
}

}  // namespace

bool FileSystemWrapper::FileExists(const IO::AbsoluteFilePath& path) const {
  std::error_code ignored;  // what can't be seen isn't there
  const auto status = fs::status(Native(path), ignored);
  // Status follows links, so a link to a file counts as a file and a link to a folder doesn't.
  // Devices and pipes count as files too.
  return fs::exists(status) && !fs::is_directory(status);
}

bool FileSystemWrapper::DirectoryExists(const IO::AbsolutePath& path) const {
  std::error_code ignored;
  return fs::is_directory(Native(path), ignored);
}

void FileSystemWrapper::CreateDirectory(const IO::AbsolutePath& path) const {
  fs::create_directories(Native(path));
}

void FileSystemWrapper::DeleteDirectory(const IO::AbsolutePath& path, bool recursive) const {
  const fs::path folder = Native(path);
  if (recursive) return Lumen::Files::DeleteTree(folder);
  // rmdir removes only an empty folder; one with content is an error.
  if (rmdir(folder.c_str()) != 0) Fail("can't delete folder", folder, errno);
}

void FileSystemWrapper::MoveFile(const IO::AbsoluteFilePath& source,
                                 const IO::AbsoluteFilePath& target) const {
  const fs::path from = Native(source);
  const fs::path to = Native(target);
  // RENAME_NOREPLACE makes the check for an existing target and the move a single step, so a file
  // that appears at the last moment isn't overwritten.
  if (renameat2(AT_FDCWD, from.c_str(), AT_FDCWD, to.c_str(), RENAME_NOREPLACE) == 0) return;
  // A rename can't cross file systems. Only then is the file copied, again without overwriting,
  // and the source removed last, so a copy that throws leaves the source in place.
  if (errno != EXDEV) Fail("can't move file", from, errno);
  Lumen::Files::Copy(from, to, false);
  fs::remove(from);
}

void FileSystemWrapper::CopyFile(const IO::AbsoluteFilePath& source, const IO::AbsoluteFilePath& target,
                                 bool overwrite) const {
  Lumen::Files::Copy(Native(source), Native(target), overwrite);
}

void FileSystemWrapper::DeleteFile(const IO::AbsoluteFilePath& path) const {
  const fs::path file = Native(path);
  // fs::remove would delete an empty folder as well, so folders are refused beforehand.
  if (fs::is_directory(file)) Fail("can't delete file", file, EISDIR);
  // To fs::remove a missing folder looks the same as a missing file, which is no error, so the
  // folder is checked separately.
  if (!fs::is_directory(file.parent_path())) Fail("can't delete file", file, ENOENT);
  fs::remove(file);
}

Lumen::FileStream FileSystemWrapper::FileOpen(const IO::AbsoluteFilePath& path, FileMode mode,
                                              FileAccess access) const {
  return Lumen::FileStream(Native(path), mode, access);
}

std::vector<IO::RelativeFilePath> FileSystemWrapper::GetAllFiles(const IO::AbsolutePath& path) const {
  std::vector<IO::RelativeFilePath> files;
  for (const auto& entry : fs::directory_iterator(Native(path))) {
    // A link to a folder is left out too, because is_directory follows links.
    if (!entry.is_directory()) files.emplace_back(entry.path().filename().string());
  }
  return files;
}

void FileSystemWrapper::WriteAllText(const IO::AbsolutePath& file, std::string_view contents) const {
  Lumen::Files::Write(Native(file), contents);
}

}  // namespace Veltro::Brum::Utilities::SystemWrappers
