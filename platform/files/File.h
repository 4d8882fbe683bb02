/*
 * Declares a plain file, one that undoes interrupted writes, and the factory for both. The two
 * kinds share their path and storage through File, and callers use them as IFile.
 */
#pragma once

#include "platform/files/IFileFactory.h"
#include "platform/files/IVirtualStorage.h"

namespace Veltro {

// Its path is fixed when it is made, which doesn't touch the disk yet.
class File : public IFile {
 public:
  File(const std::filesystem::path& root, std::string_view relativePath, Ref<IVirtualStorage> storage);

  std::string ReadAsString() override { return storage_->ReadAllBytes(path_); }
  Lumen::FileStream GetStream(bool isReadOnly) override { return storage_->GetStream(path_, isReadOnly); }
  void Write(std::string_view contents) override;
  const std::filesystem::path& FullPath() const override { return path_; }
  bool Exists() const override { return storage_->Exists(path_); }
  void Delete() override { storage_->Delete(path_); }

 protected:
  // Lets a derived class handle files other than its own path, such as a copy beside it.
  IVirtualStorage& Storage() const { return *storage_; }

 private:
  // Used without a check, so it must not be null.
  const Ref<IVirtualStorage> storage_;
  const std::filesystem::path path_;
};

// Keeps a copy beside the file while it writes. One that is found later is what an interrupted write has
// left, and takes the file's place again.
class TransactionalFile final : public File {
 public:
  // Unlike File's, it may already change the disk, by moving a copy back.
  TransactionalFile(const std::filesystem::path& root, std::string_view relativePath,
                    Ref<IVirtualStorage> storage);

  std::string ReadAsString() override;
  Lumen::FileStream GetStream(bool isReadOnly) override;
  void Write(std::string_view contents) override;
  void Delete() override;

 private:
  void Restore();

  // The full path with ".bak" added, as "a.json.bak" for "a.json". It lies in the same folder,
  // which therefore exists whenever there is a file to copy.
  const std::filesystem::path backup_;
};

class FileFactory final : public IFileFactory {
 public:
  Ref<IFile> CreateFile(const std::filesystem::path& root, std::string_view relativePath) const override;
  Ref<IFile> CreateTransactionalFile(const std::filesystem::path& root,
                                     std::string_view relativePath) const override;
};

}  // namespace Veltro
