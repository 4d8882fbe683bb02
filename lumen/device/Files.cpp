/*
 * Wraps the system's file calls in a stream and builds whole-file operations on it. Failed calls
 * mostly become a filesystem_error through Check and Fail. Files::Write and Files::Copy go through
 * Replace, which fills a neighbouring file under a lock, flushes it and renames it over the
 * target, so readers find old or new contents but no mixture. UnfinishedFile spreads the same
 * steps over an object's life, and there the latest writer wins instead of waiting.
 */
#include "lumen/device/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <functional>
#include <optional>
#include <system_error>
#include <utility>

#include "base/Format.h"
#include "lumen/device/EngineLog.h"

namespace Lumen {
namespace {

namespace fs = std::filesystem;

// The code is a parameter because not every failure comes from errno: some callers choose one,
// such as EINVAL or EBUSY.
[[noreturn]] void Fail(const char* action, const fs::path& path, int code) {
  throw fs::filesystem_error(action, path, std::error_code(code, std::system_category()));
}

int FlagsOf(FileStream::Mode mode) {
  switch (mode) {
    case FileStream::Mode::CreateNew:
      return O_CREAT | O_EXCL;
    case FileStream::Mode::Create:
      return O_CREAT | O_TRUNC;
    case FileStream::Mode::Open:
      return 0;
    case FileStream::Mode::OpenOrCreate:
      return O_CREAT;
    case FileStream::Mode::Truncate:
      return O_TRUNC;
    case FileStream::Mode::Append:
      return O_CREAT | O_APPEND;
  }
  return 0;
}

int FlagsOf(FileStream::Access access) {
  switch (access) {
    case FileStream::Access::Read:
      return O_RDONLY;
    case FileStream::Access::Write:
      return O_WRONLY;
    case FileStream::Access::ReadWrite:
      return O_RDWR;
  }
  return O_RDONLY;
}

// Repeats what a signal interrupted.
template <class Call>
std::int64_t Persist(Call call) {
  std::int64_t answer;
  do {
    answer = call();
  } while (answer < 0 && errno == EINTR);
  return answer;
}

// A rename changes the folder, not the file, so the folder needs its own fsync for the new name to
// outlast a power cut. A bare file name has an empty parent, which means the current folder.
void FlushFolder(const fs::path& folder) {
  const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (file < 0) return;  // not every file system lets folders be opened
  fsync(file);
  close(file);
}

enum class Target { Any, MustBeNew };

// Fills a file beside the other one, which it then replaces. Several threads and processes may do so with the
// same one, each in its turn. What a killed process has left is filled anew.
void Replace(const fs::path& path, const std::function<void(FileStream&)>& fill,
             Target target = Target::Any) {
  // In the same folder as the target, because a rename can't cross file systems.
  const fs::path beside = path.native() + ".veltro-unfinished";  // a name that nobody else uses
  std::optional<FileStream> file;
  try {
    // While this thread waited, the previous holder may have renamed the file onto the target.
    // Lock then gives false, and writing on would damage the finished file, so the name is opened
    // again.
    do {
      file.emplace(beside, FileStream::Mode::OpenOrCreate, FileStream::Access::Write);
    } while (!file->Lock());
    // Emptied only under the lock. Opening with Truncate would wipe what another writer is still
    // filling in.
    file->SetLength(0);
    fill(*file);
    // Has to come before the rename, or after a power cut the name could lead to contents that
    // never reached the disk.
    file->Flush();
    // Lets the system itself refuse an existing target, even one that appeared after Copy had
    // looked for it.
    const unsigned flags = target == Target::MustBeNew ? RENAME_NOREPLACE : 0;
    if (renameat2(AT_FDCWD, beside.c_str(), AT_FDCWD, path.c_str(), flags) != 0) Fail("", beside, errno);
  } catch (const fs::filesystem_error& error) {
    std::error_code ignored;
    // If opening failed, file is empty and there is nothing of ours to remove. Otherwise the lock
    // is still held here, as file outlives the try block.
    if (file) remove(beside, ignored);
    // An error about another file, such as the source of a copy, passes unchanged. One about the
    // neighbouring file is told with the path that the caller knows.
    if (error.path1() != beside) throw;
    throw fs::filesystem_error("cannot write", path, error.code());
  }
  FlushFolder(path.parent_path());
}

constexpr std::size_t Part = 64 * 1024;  // that is read at once

}  // namespace

FileStream::FileStream(fs::path path, Mode mode, Access access) : path_(std::move(path)) {
  const bool keeps = mode == Mode::Open || mode == Mode::OpenOrCreate;
  // The other modes create, empty or append, which needs the right to write. Refused before open,
  // so that an old file stays as it was.
  if (access == Access::Read && !keeps) Fail("cannot open for reading alone", path_, EINVAL);
  const int flags = FlagsOf(mode) | FlagsOf(access) | O_CLOEXEC;
  file_ = static_cast<int>(Persist([&] { return open(path_.c_str(), flags, 0600); }));
  Check(file_, "cannot open");
  // O_APPEND moves the position only when something is written; this makes Position give the end
  // from the start.
  if (mode == Mode::Append) lseek(file_, 0, SEEK_END);
}

FileStream::FileStream(FileStream&& other) noexcept
    : path_(std::move(other.path_)), file_(std::exchange(other.file_, -1)) {}

FileStream& FileStream::operator=(FileStream&& other) noexcept {
  // The file held so far passes to the other stream, which closes it in its turn.
  std::swap(path_, other.path_);
  std::swap(file_, other.file_);
  return *this;
}

FileStream::~FileStream() {
  if (file_ >= 0) close(file_);
}

std::string FileStream::Read(std::size_t count) {
  std::string bytes(count, '\0');
  std::size_t have = 0;
  // The system may deliver less than it was asked for, so only an answer of 0 counts as the end. A
  // result shorter than count therefore means that the file is over.
  while (have < count) {
    const auto more =
        Check(Persist([&] { return read(file_, bytes.data() + have, count - have); }), "cannot read");
    if (more == 0) break;
    have += more;
  }
  bytes.resize(have);
  return bytes;
}

void FileStream::Write(std::string_view bytes) {
  while (!bytes.empty()) {
    bytes.remove_prefix(
        Check(Persist([&] { return write(file_, bytes.data(), bytes.size()); }), "cannot write"));
  }
}

std::uint64_t FileStream::Position() const {
  return Check(lseek(file_, 0, SEEK_CUR), "cannot tell the position");
}

void FileStream::Seek(std::uint64_t position) {
  Check(lseek(file_, static_cast<off_t>(position), SEEK_SET), "cannot seek");
}

std::uint64_t FileStream::Length() const {
  struct stat status {};
  Check(fstat(file_, &status), "cannot tell the length");
  return static_cast<std::uint64_t>(status.st_size);
}

void FileStream::SetLength(std::uint64_t length) {
  // The position stays where it is, and a file that grows is filled with zeros.
  Check(Persist([&] { return ftruncate(file_, static_cast<off_t>(length)); }), "cannot set the length");
}

void FileStream::Flush() {
  Check(Persist([&] { return fsync(file_); }), "cannot flush");
}

bool FileStream::Lock() {
  // Such a lock belongs to the opened file, not to the process, so two streams of one process keep
  // each other out as well.
  Check(Persist([&] { return flock(file_, LOCK_EX); }), "cannot lock");
  struct stat ours {};
  struct stat named {};
  Check(fstat(file_, &ours), "cannot identify");
  // Device and inode tell whether the name still leads to the file that was locked.
  return stat(path_.c_str(), &named) == 0 && named.st_dev == ours.st_dev && named.st_ino == ours.st_ino;
}

void FileStream::Close() {
  // The number is forgotten before the answer is checked. Linux releases it even when close fails,
  // and the destructor might otherwise close a file that has since got the same number.
  if (IsOpen()) Check(close(std::exchange(file_, -1)), "cannot close");
}

std::uint64_t FileStream::Check(std::int64_t answer, const char* action) const {
  if (answer < 0) Fail(action, path_, errno);
  return static_cast<std::uint64_t>(answer);
}

UnfinishedFile::UnfinishedFile(fs::path path)
    : path_(std::move(path)),
      unfinished_(path_.native() + ".veltro-part"),
      stream_((remove(unfinished_), unfinished_), FileStream::Mode::CreateNew, FileStream::Access::Write) {}

UnfinishedFile::~UnfinishedFile() {
  try {
    // False after Keep, as the file has left this name, and also when a later writer has taken the
    // name; neither file is removed then.
    if (stream_.Lock()) remove(unfinished_);
  } catch (const fs::filesystem_error&) {
    // The next one takes the name over.
  }
}

void UnfinishedFile::Keep() {
  if (!stream_.Lock()) Fail("cannot keep", path_, EBUSY);
  stream_.Flush();
  rename(unfinished_, path_);
}

std::string Files::Read(const fs::path& path) {
  FileStream file(path);
  std::string contents = file.Read(Part);
  // A full part means that there may be more. 200000 bytes come as three parts of 65536 and one of
  // 3392, which ends the loop; exactly 65536 bytes take a second, empty read.
  for (std::size_t last = contents.size(); last == Part;) {
    const std::string more = file.Read(Part);
    contents += more;
    last = more.size();
  }
  return contents;
}

void Files::Write(const fs::path& path, std::string_view contents) {
  Replace(path, [&](FileStream& file) { file.Write(contents); });
}

void Files::Copy(const fs::path& source, const fs::path& target, bool overwrite) {
  if (!overwrite && exists(target)) Fail("cannot copy onto", target, EEXIST);
  // Opened before Replace, so a source that isn't there fails under its own path and before
  // anything is created.
  FileStream from(source);
  const auto fill = [&](FileStream& to) {
    for (std::string part = from.Read(Part); !part.empty(); part = from.Read(Part)) to.Write(part);
  };
  Replace(target, fill, overwrite ? Target::Any : Target::MustBeNew);
}

void Files::MoveAside(const fs::path& path) {
  const fs::path aside = path.native() + ".broken";
  std::error_code error;
  // Takes the place of an earlier ".broken" file. A failure is only logged, not thrown.
  rename(path, aside, error);
  EngineLog::Warning(
      error ? Veltro::Format("{0} can't be read, nor moved aside: {1}", path.native(), error.message())
            : Veltro::Format("{0} can't be read. It was moved to {1}", path.native(), aside.native()));
}

void Files::DeleteTree(const fs::path& folder) {
  // remove_all would accept a plain file or a folder that doesn't exist without complaint.
  if (!is_directory(folder)) Fail("cannot delete the folder", folder, exists(folder) ? ENOTDIR : ENOENT);
  remove_all(folder);
}

std::uint64_t Files::SizeOfTree(const fs::path& folder) {
  std::uint64_t size = 0;
  std::error_code gone;  // others may delete files and folders meanwhile
  for (fs::recursive_directory_iterator at(folder), end; at != end; at.increment(gone)) {
    // Links are sorted out first because is_regular_file looks at what they lead to.
    if (!at->is_symlink(gone) && at->is_regular_file(gone)) {
      const std::uint64_t length = at->file_size(gone);
      // For a file that has just vanished, file_size gives the largest number there is, which
      // would spoil the sum.
      if (!gone) size += length;
    }
  }
  return size;
}

}  // namespace Lumen
