#pragma once

#include <filesystem>

namespace Veltro {

// One program at a time may work on a folder: each writes its files whole, so two would undo each other's
// purchases.
class FolderOwner {
 public:
  // Throws when another program has it. Where a folder can't be locked, there is nobody to ask.
  explicit FolderOwner(const std::filesystem::path& folder);
  FolderOwner(const FolderOwner&) = delete;
  FolderOwner& operator=(const FolderOwner&) = delete;
  ~FolderOwner();

 private:
  const int folder_;
};

}  // namespace Veltro
