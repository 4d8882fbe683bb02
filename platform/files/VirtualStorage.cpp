/*
 * Passes each call on to the file system or to Files, with extra checks only where directories
 * matter.
 */
#include "platform/files/VirtualStorage.h"

namespace Veltro {

using Lumen::Files;
using Lumen::FileStream;

// A directory counts as absent.
bool VirtualStorage::Exists(const Path& path) const { return exists(path) && !is_directory(path); }

void VirtualStorage::Copy(const Path& source, const Path& target, bool overwrite) {
  Files::Copy(source, target, overwrite);
}

// The standard rename replaces a file that already stands at the target.
void VirtualStorage::Move(const Path& source, const Path& target) { rename(source, target); }

void VirtualStorage::Delete(const Path& path) {
  // A missing file is no error. Without the check, remove would also delete an empty directory.
  if (Exists(path)) remove(path);
}

void VirtualStorage::WriteAllBytes(const Path& path, std::string_view bytes) { Files::Write(path, bytes); }

std::string VirtualStorage::ReadAllBytes(const Path& path) const { return Files::Read(path); }

FileStream VirtualStorage::GetStream(const Path& path, bool isReadOnly) {
  return FileStream(path, FileStream::Mode::Open,
                    isReadOnly ? FileStream::Access::Read : FileStream::Access::ReadWrite);
}

void VirtualStorage::CreateDirectory(const Path& path) { create_directories(path); }

}  // namespace Veltro
