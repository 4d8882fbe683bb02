/*
 * Declares the file cache for pictures and the small class through which it makes and deletes its
 * folder. Init must come before the other file operations, because it sets the folder their paths
 * are resolved in. Files are added in two steps, created under one path and then entered under
 * another.
 */
#pragma once

#include "platform/downloads/campaigns/ICrmTileCache.h"
#include "platform/files/IFileFactory.h"

namespace Veltro {

// All caches of the process know the same files.
class CrmTileCache final : public ICrmTileCache {
 public:
  CrmTileCache(Ref<const IFileFactory> files, Ref<ICrmTileSystemDirectoryWrapper> directories)
      : files_(std::move(files)), directories_(std::move(directories)) {}

  bool IsInitialized() const override { return isInitialized_; }
  void Init(std::string_view rootFolderName) override;

  // False means the path was taken: the finished file has then been deleted, and the cached one is
  // to be used.
  bool AddFileToCache(const std::string& path, const std::string& finished) override;
  bool IsFileInCache(const std::string& path) const override;

  Ref<Lumen::Stream> TryCreateFile(const std::string& path) override;
  Ref<Lumen::Stream> TryOpenFileRead(const std::string& path) const override;
  void DeleteFile(const std::string& path) override;

 private:
  Ref<IFile> File(const std::string& path) const { return files_->CreateFile(folder_, path); }

  const Ref<const IFileFactory> files_;
  const Ref<ICrmTileSystemDirectoryWrapper> directories_;
  std::filesystem::path folder_;
  // Belongs to this object, although the set of known files is shared.
  bool isInitialized_ = false;
};

class CrmTileSystemDirectoryWrapper final : public ICrmTileSystemDirectoryWrapper {
 public:
  void CreateDirectory(const std::filesystem::path& path) override { create_directories(path); }
  void DeleteDirectory(const std::filesystem::path& path, bool recursive) override;
};

}  // namespace Veltro
