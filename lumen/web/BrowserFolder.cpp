#include "lumen/web/BrowserFolder.h"

#include <fcntl.h>
#include <stdlib.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <string>
#include <system_error>

namespace Lumen {
namespace {

constexpr const char* NameStart = "veltro-web-";

// The system releases it however the app ends. None when somebody else has it, or the folder has just gone.
int Lock(const std::filesystem::path& folder) {
  const int lock = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
  if (lock < 0) return -1;
  struct stat state {};
  if (flock(lock, LOCK_EX | LOCK_NB) == 0 && fstat(lock, &state) == 0 && state.st_nlink > 0) return lock;
  close(lock);
  return -1;
}

}  // namespace

BrowserFolder::BrowserFolder(uid_t owner) {
  // Another app that tidies up may take a new folder for one that was left behind.
  for (int attempt = 0; lock_ < 0 && attempt < 10; ++attempt) {
    std::string path = std::filesystem::temp_directory_path() / (std::string(NameStart) + "XXXXXX");
    if (!mkdtemp(path.data())) throw std::system_error(errno, std::system_category(), path);
    path_ = path;
    lock_ = Lock(path_);
  }
  if (lock_ < 0 || (owner != geteuid() && fchown(lock_, owner, owner) != 0)) {
    throw std::system_error(errno, std::system_category(), path_);
  }
}

BrowserFolder::~BrowserFolder() {
  std::error_code ignored;  // the next start tries again
  remove_all(path_, ignored);
  close(lock_);
}

// Meanwhile the browser goes on making and removing files.
std::uintmax_t BrowserFolder::SizeOf(const std::filesystem::path& path) {
  std::uintmax_t size = 0;
  std::error_code error;
  for (std::filesystem::recursive_directory_iterator entry(path, error), end; !error && entry != end;
       entry.increment(error)) {
    struct stat state {};
    // Even a file of one byte takes a whole block.
    if (lstat(entry->path().c_str(), &state) == 0) size += static_cast<std::uintmax_t>(state.st_blocks) * 512;
  }
  return size;
}

void BrowserFolder::RemoveLeftBehind() {
  std::error_code error;
  for (std::filesystem::directory_iterator entry(std::filesystem::temp_directory_path(), error), end;
       !error && entry != end; entry.increment(error)) {
    if (!entry->path().filename().native().starts_with(NameStart)) continue;
    const int lock = Lock(entry->path());
    if (lock < 0) continue;
    std::error_code ignored;
    remove_all(entry->path(), ignored);
    close(lock);
  }
}

}  // namespace Lumen
