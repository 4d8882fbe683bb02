#pragma once

#include <sys/types.h>

#include <cstdint>
#include <filesystem>

namespace Lumen {

// A temporary folder of the browser's own, for its data and its way to the app. It goes away with this
// object; one that a killed app has left behind goes when RemoveLeftBehind is called.
class BrowserFolder {
 public:
  explicit BrowserFolder(uid_t owner);  // throws a std::system_error
  BrowserFolder(const BrowserFolder&) = delete;
  ~BrowserFolder();

  const std::filesystem::path& Path() const { return path_; }
  static std::uintmax_t SizeOf(const std::filesystem::path& path);  // on the disk, with all that is in it

  static void RemoveLeftBehind();

 private:
  std::filesystem::path path_;
  int lock_ = -1;  // tells others that somebody lives here
};

}  // namespace Lumen
