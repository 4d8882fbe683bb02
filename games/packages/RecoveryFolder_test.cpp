#include "games/packages/RecoveryFolder.h"

#include <gtest/gtest.h>

#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

namespace fs = std::filesystem;

class RecoveryFolderTest : public testing::Test {
 protected:
  // What is left of the latest game when the account begins to play.
  std::string LeftFor(const std::string& account) {
    GiveRecoveryFolderTo(account, folder);
    return exists(round) ? Lumen::Files::Read(round) : "";
  }

  const Lumen::TestFolders folders;
  const fs::path folder = folders.Root() / "recovery";
  const fs::path round = folder / "reels_7.json";
};

TEST_F(RecoveryFolderTest, EachAccountFindsItsOwnRoundsAgain) {
  create_directories(folder);
  Lumen::Files::Write(round, "ann's");  // from before folders had owners
  EXPECT_EQ(LeftFor("ann"), "ann's");
  EXPECT_EQ(LeftFor("../bob"), "");
  Lumen::Files::Write(round, "bob's");
  EXPECT_EQ(LeftFor("ann"), "ann's");
  EXPECT_EQ(LeftFor("../bob"), "bob's");
}

TEST_F(RecoveryFolderTest, AChangeThatWasCutOffIsMadeUpFor) {
  for (const char* account : {"ann", "bob"}) {
    LeftFor(account);
    Lumen::Files::Write(round, account);
  }
  rename(folder, folder.native() + ".bob");
  create_directories(folder);  // by the next start, before the player is known
  EXPECT_EQ(LeftFor("ann"), "ann");
  EXPECT_EQ(LeftFor("bob"), "bob");
}

}  // namespace
}  // namespace Veltro
