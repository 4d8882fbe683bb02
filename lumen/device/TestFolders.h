#pragma once

#include <filesystem>

namespace Lumen {

// Puts the app's folders into a temporary one, which goes away with this object.
class TestFolders {
 public:
  TestFolders();
  TestFolders(const TestFolders&) = delete;
  ~TestFolders();

  const std::filesystem::path& Root() const { return root_; }

  // While the disk is full, no file of this process grows. It has room again when this object ends.
  static void FillDisk();
  static void FreeDisk();

 private:
  const std::filesystem::path before_;  // the working folder
  const std::filesystem::path root_;
};

}  // namespace Lumen
