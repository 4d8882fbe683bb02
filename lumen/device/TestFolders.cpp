#include "lumen/device/TestFolders.h"

#include <stdlib.h>

#include <cerrno>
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

}  // namespace

TestFolders::TestFolders() : before_(std::filesystem::current_path()), root_(MakeFolder()) {
  App::SetPaths({.Data = root_ / "app",
                 .Packaged = root_ / "packaged",
                 .Persistent = root_ / "persistent",
                 .Cache = root_ / "cache"});
}

TestFolders::~TestFolders() {
  std::error_code ignored;
  std::filesystem::current_path(before_, ignored);
  remove_all(root_, ignored);
}

}  // namespace Lumen
