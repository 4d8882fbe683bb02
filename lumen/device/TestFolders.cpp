#include "lumen/device/TestFolders.h"

#include <stdlib.h>
#include <sys/resource.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <string>
#include <system_error>

#include "lumen/device/App.h"

namespace Lumen {
namespace {

std::filesystem::path MakeFolder() {
  std::string path = std::filesystem::temp_directory_path() / "veltro-test-XXXXXX";
  if (!mkdtemp(path.data())) throw std::system_error(errno, std::system_category(), path);
  return path;
}

// The system counts what a file grows by, so reading, replacing and deleting still work, as on a full disk.
void LimitFiles(rlim_t size) {
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  limit.rlim_cur = std::min(size, limit.rlim_max);
  if (setrlimit(RLIMIT_FSIZE, &limit) != 0) throw std::system_error(errno, std::system_category());
}

}  // namespace

TestFolders::TestFolders() : before_(std::filesystem::current_path()), root_(MakeFolder()) {
  App::SetPaths({.Data = root_ / "app",
                 .Packaged = root_ / "packaged",
                 .Libraries = App::Paths().Libraries,
                 .Persistent = root_ / "persistent",
                 .Cache = root_ / "cache"});
}

TestFolders::~TestFolders() {
  FreeDisk();
  std::error_code ignored;
  std::filesystem::current_path(before_, ignored);
  remove_all(root_, ignored);
}

void TestFolders::FillDisk() {
  signal(SIGXFSZ, SIG_IGN);  // a write that fails shall return so, not end the process
  LimitFiles(0);
}

void TestFolders::FreeDisk() {
  LimitFiles(RLIM_INFINITY);
  signal(SIGXFSZ, SIG_DFL);
}

}  // namespace Lumen
