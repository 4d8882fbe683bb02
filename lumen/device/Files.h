#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "lumen/device/Stream.h"

namespace Lumen {

// An open file. Only the user may read the files that it makes. Whatever fails here throws a
// std::filesystem::filesystem_error with the path and the system's code.
class FileStream final : public Stream {
 public:
  enum class Mode {
    CreateNew,     // there must be none yet
    Create,        // an old one is emptied
    Open,          // there must be one
    OpenOrCreate,  // an old one keeps its contents
    Truncate,      // there must be one, and it is emptied
    Append,        // an old one keeps its contents; all that is written goes behind them
  };
  enum class Access { Read, Write, ReadWrite };

  // Only Open and OpenOrCreate go without the right to write.
  explicit FileStream(std::filesystem::path path, Mode mode = Mode::Open, Access access = Access::Read);
  FileStream(FileStream&& other) noexcept;
  FileStream& operator=(FileStream&& other) noexcept;
  ~FileStream() override;

  std::string Read(std::size_t count) override;
  void Write(std::string_view bytes) override;

  std::uint64_t Position() const override;
  void Seek(std::uint64_t position) override;
  std::uint64_t Length() const override;
  void SetLength(std::uint64_t length) override;
  void Flush() override;  // returns once the disk has everything

  // Waits until no other stream has locked the file; the lock ends with the stream. False when another file,
  // or none, has its name by then.
  bool Lock();

  bool IsOpen() const override { return file_ >= 0; }
  void Close() override;

 private:
  // Throws when the system's answer is negative.
  std::uint64_t Check(std::int64_t answer, const char* action) const;

  std::filesystem::path path_;
  int file_ = -1;
};

// A file that gets its name when it is whole. Until then it has another one, which the latest of several
// takes over from the others, and unless it is kept it goes.
class UnfinishedFile final {
 public:
  explicit UnfinishedFile(std::filesystem::path path);
  UnfinishedFile(const UnfinishedFile&) = delete;
  ~UnfinishedFile();

  void Write(std::string_view bytes) { stream_.Write(bytes); }
  void Keep();  // once the disk has everything

 private:
  std::filesystem::path path_;
  std::filesystem::path unfinished_;
  FileStream stream_;
};

// What std::filesystem lacks.
class Files {
 public:
  static std::string Read(const std::filesystem::path& path);

  // Whatever happens meanwhile, the file is the old one or the new one, whole.
  static void Write(const std::filesystem::path& path, std::string_view contents);
  // The same for a copy. Unless it may overwrite, there must be no target yet.
  static void Copy(const std::filesystem::path& source, const std::filesystem::path& target, bool overwrite);

  // Makes room where a file can't be understood. A warning tells where it is now. A disk that refuses that
  // keeps it where it is.
  static void MoveAside(const std::filesystem::path& path);

  static void DeleteTree(const std::filesystem::path& folder);           // there must be one
  static std::uint64_t SizeOfTree(const std::filesystem::path& folder);  // bytes of all files in it
};

}  // namespace Lumen
