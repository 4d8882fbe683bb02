#include "startup/FolderOwner.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

#include "base/Exception.h"
#include "base/Format.h"

namespace Veltro {

// The folder itself can be opened on a read-only disk, too. A browser that the app starts doesn't inherit it.
FolderOwner::FolderOwner(const std::filesystem::path& folder)
    : folder_(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
  if (folder_ < 0 || flock(folder_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  close(folder_);
  throw Exception(Format("Veltro is already running. Its data are in {0}", folder.native()));
}

FolderOwner::~FolderOwner() {
  if (folder_ >= 0) close(folder_);
}

}  // namespace Veltro
