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

 private:
  const std::filesystem::path before_;  // the working folder
  const std::filesystem::path root_;
};

}  // namespace Lumen
