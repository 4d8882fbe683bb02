/*
 * A folder in use is refused until its owner goes, while its subfolder and a missing folder can be
 * had.
 */
#include "startup/FolderOwner.h"

#include <gtest/gtest.h>

#include "base/Exception.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

TEST(FolderOwnerTest, OnlyOneProgramWorksOnAFolder) {
  const Lumen::TestFolders folders;
  {
    const FolderOwner first(folders.Root());
    // The lock belongs to each opening of the folder, so one process can stand for two programs.
    EXPECT_THROW(FolderOwner{folders.Root()}, Exception);
    const FolderOwner elsewhere(folders.Root() / "persistent");
    const FolderOwner nowhere(folders.Root() / "missing");
  }
  const FolderOwner next(folders.Root());
}

}  // namespace
}  // namespace Veltro
