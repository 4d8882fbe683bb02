#pragma once

#include "base/Ref.h"
#include "base/Text.h"
#include "platform/files/IFileManager.h"

namespace Veltro {

class IPersistentStore;

class FileManager final : public IFileManager {
 public:
  // Without a path, the cache.
  explicit FileManager(Path basePath = {});

  const Path& BasePath() const { return basePath_; }

  bool Exists(const Path& path, bool isRelative) const override {
    return FileOrDirectoryExists(FullPath(path, isRelative));
  }
  bool IsDirectory(const Path& path, bool isRelative) const {
    return IsDirectoryPath(FullPath(path, isRelative));
  }
  bool IsFile(const Path& path, bool isRelative) const;
  void Delete(const Path& path, bool isRelative) override;
  void Write(const Path& path, std::string_view bytes, bool isRelative) override;
  Lumen::FileStream Write(const Path& path, bool isRelative) override;
  std::string Read(const Path& path, bool isRelative) const override;
  Ref<Promise<>> Extract(const Path& archive, const Path& location, bool isRelative) override;
  void Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) override;

  // The same on another thread.
  Ref<Promise<>> WriteAsync(const Path& path, std::string bytes, bool isRelative);
  Ref<Promise<std::string>> ReadAsync(const Path& path, bool isRelative) const;

  static bool FileOrDirectoryExists(const Path& path) { return exists(path); }
  static bool IsDirectoryPath(const Path& path) { return is_directory(path); }

  std::int64_t AppDiskUsage() const override;
  std::int64_t DirectorySize() const { return GetDirectorySize(basePath_); }
  // Of the folder, or of the one that the file is in; -1 when it can't be told.
  static std::int64_t GetDirectorySize(const Path& path);

  // Whether the disk has no more than that many bytes left. One that isn't found has none.
  bool IsOutOfSpace(std::int64_t threshold) const { return IsOutOfSpace(basePath_, threshold); }
  static bool IsOutOfSpace(const Path& path, std::int64_t threshold);
  static std::int64_t QueryFreeSpace(const Path& path, Text& location);  // and where its disk begins

  // The path itself if its disk has more than that many bytes left, else the same place on another disk that
  // has; absent where there is none. SuggestLocation knows the app's internal and external storage alone.
  Text FindPath(std::int64_t threshold) const { return FindPath(threshold, basePath_); }
  static Text FindPath(std::int64_t threshold, const Path& preferredPath);
  static Text SuggestLocation(std::int64_t threshold, const Path& preferredPath);

  // Remembers across restarts where something was put.
  void RegisterFileLocation(std::string_view id, const Path& path, bool removeIfExist);
  Text GetFileLocation(std::string_view id) const;
  void Purge(bool removeFiles);  // forgets all locations

  void OpenSettingStore(const Text& name);
  Ref<IPersistentStore> CreatePersistentStore(const Text& name) const;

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
  Ref<Promise<>> Extract(const Path& archive, const Path& location, bool isRelative) override {
    return files_->Extract(archive, location, isRelative);
  }
  void Copy(const Path& from, const Path& to, bool isRelative, bool overwrite) override {
    files_->Copy(from, to, isRelative, overwrite);
  }
  std::int64_t AppDiskUsage() const override { return files_->AppDiskUsage(); }

 private:
  const Ref<IFileManager> files_;
};

}  // namespace Veltro
