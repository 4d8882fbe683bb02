#pragma once

#include "base/Ref.h"
#include "base/Text.h"
#include "platform/files/IFileManager.h"

namespace Veltro {

class FileManager final : public IFileManager {
 public:
  // Without a path, the cache.
  explicit FileManager(Path basePath = {});

  const Path& BasePath() const { return basePath_; }

  bool Exists(const Path& path, bool isRelative) const override;
  bool IsDirectory(const Path& path, bool isRelative) const;
  bool IsFile(const Path& path, bool isRelative) const;
  void Delete(const Path& path, bool isRelative) override;
  void Write(const Path& path, std::string_view bytes, bool isRelative) override;
  Lumen::FileStream Write(const Path& path, bool isRelative) override;
  std::string Read(const Path& path, bool isRelative) const override;
  void Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) override;

  std::int64_t AppDiskUsage() const override;
  std::int64_t DirectorySize() const { return GetDirectorySize(basePath_); }
  // Of the folder, or of the one that the file is in; -1 when it can't be told.
  static std::int64_t GetDirectorySize(const Path& path);

  // Remembers across restarts where something was put.
  void RegisterFileLocation(std::string_view id, const Path& path, bool removeIfExist);
  Text GetFileLocation(std::string_view id) const;
  void Purge(bool removeFiles);  // forgets all locations

 private:
  Path FullPath(const Path& path, bool isRelative) const { return isRelative ? basePath_ / path : path; }

  const Path basePath_;
};

// The file manager as a service.
class FileManagerService final : public IFileManager {
 public:
  explicit FileManagerService(Ref<IFileManager> files) : files_(std::move(files)) {}

  bool Exists(const Path& path, bool isRelative) const override { return files_->Exists(path, isRelative); }
  void Delete(const Path& path, bool isRelative) override { files_->Delete(path, isRelative); }
  void Write(const Path& path, std::string_view bytes, bool isRelative) override {
    files_->Write(path, bytes, isRelative);
  }
  Lumen::FileStream Write(const Path& path, bool isRelative) override {
    return files_->Write(path, isRelative);
  }
  std::string Read(const Path& path, bool isRelative) const override {
    return files_->Read(path, isRelative);
  }
  void Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) override {
    files_->Copy(from, to, isRelative, overwrite);
  }
  std::int64_t AppDiskUsage() const override { return files_->AppDiskUsage(); }

 private:
  const Ref<IFileManager> files_;
};

}  // namespace Veltro
