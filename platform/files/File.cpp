/*
 * Reads and writes single files below a given folder. The path is checked once, when the object is
 * made, and after that the disk is reached through the storage alone. A transactional write goes
 * in a fixed order: restore, copy, write, delete the copy. The copy's existence is the mark of an
 * unfinished write, so it may go only when the new contents are complete.
 */
#include "platform/files/File.h"

#include "base/Exception.h"
#include "base/Format.h"
#include "core/log/Log.h"
#include "platform/files/VirtualStorage.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

// The path is judged after its dots are resolved: "/games/../one" becomes "one" and is accepted,
// "a/../../b" becomes "../b" and throws.
fs::path PathBelow(const fs::path& root, std::string_view relativePath) {
  // Joined to the root, a path with a leading separator would replace it. Just one is dropped, so
  // "//a" is still absolute and throws.
  if (relativePath.starts_with(fs::path::preferred_separator)) relativePath.remove_prefix(1);
  const fs::path relative = fs::path(relativePath).lexically_normal();
  if (relative.is_absolute() || (!relative.empty() && *relative.begin() == "..")) {
    throw ArgumentException(Format("The path {0} leads out of its folder", relativePath));
  }
  return root / relative;
}

// Made on first use and shared by the files of all factories.
const Ref<IVirtualStorage>& DeviceStorage() {
  static const Ref<IVirtualStorage> storage = MakeRef<VirtualStorage>();
  return storage;
}

}  // namespace

File::File(const fs::path& root, std::string_view relativePath, Ref<IVirtualStorage> storage)
    : storage_(std::move(storage)), path_(PathBelow(root, relativePath)) {}

void File::Write(std::string_view contents) {
  storage_->CreateDirectory(path_.parent_path());
  storage_->WriteAllBytes(path_, contents);
}

TransactionalFile::TransactionalFile(const fs::path& root, std::string_view relativePath,
                                     Ref<IVirtualStorage> storage)
    : File(root, relativePath, std::move(storage)), backup_(FullPath().native() + ".bak") {
  // Exists doesn't look for a copy, so an interrupted write has to be undone before anyone can
  // ask.
  Restore();
}

std::string TransactionalFile::ReadAsString() {
  Restore();
  return File::ReadAsString();
}

// What is written through the stream gets no copy; Write alone makes one.
Lumen::FileStream TransactionalFile::GetStream(bool isReadOnly) {
  Restore();
  return File::GetStream(isReadOnly);
}

void TransactionalFile::Write(std::string_view contents) {
  // A copy that is still there holds the good contents. It must be back in place before the next
  // one is made.
  Restore();
  const bool isNew = !Exists();
  // Until the copy is whole, the file is the only good one: a failure here must not touch it.
  if (!isNew) Storage().Copy(FullPath(), backup_, false);
  try {
    File::Write(contents);
    // If this fails, the write counts as failed too, and the old contents come back.
    Storage().Delete(backup_);
  } catch (...) {
    try {
      // A new file has no old contents to return to, so what was begun is removed.
      isNew ? File::Delete() : Restore();
    } catch (const std::exception& exception) {
      Log::Warn(this, "The old contents of {0} come back when it is next opened: {1}", FullPath().native(),
                FullText(exception));
    }
    // The caller learns why the write failed, not why the undoing did.
    throw;
  }
}

// The copy goes first. Were it left behind by a failure in between, it would bring the deleted
// file back.
void TransactionalFile::Delete() {
  Storage().Delete(backup_);
  File::Delete();
}

// The move also uses up the copy, so a second call does nothing.
void TransactionalFile::Restore() {
  if (Storage().Exists(backup_)) Storage().Move(backup_, FullPath());
}

Ref<IFile> FileFactory::CreateFile(const fs::path& root, std::string_view relativePath) const {
  return MakeRef<File>(root, relativePath, DeviceStorage());
}

Ref<IFile> FileFactory::CreateTransactionalFile(const fs::path& root, std::string_view relativePath) const {
  return MakeRef<TransactionalFile>(root, relativePath, DeviceStorage());
}

}  // namespace Veltro
