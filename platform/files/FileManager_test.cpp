#include "platform/files/FileManager.h"

#include <gtest/gtest.h>

#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

class FileManagerTest : public testing::Test {
 protected:
  const Lumen::TestFolders folders;
  const std::filesystem::path outside = folders.Root() / "outside";
  FileManager files{folders.Root() / "base"};
};

TEST_F(FileManagerTest, RelativePathsStartAtItsFolder) {
  files.Write("games/one", "0123456789", true);
  files.Write("games/one", true).Write("abc");
  EXPECT_EQ(files.Read(files.BasePath() / "games/one", false), "abc3456789");
  files.Write(outside, "x", true);  // an absolute path stays what it is
  EXPECT_EQ(Lumen::Files::Read(outside), "x");

  EXPECT_THROW(files.Copy(outside, "games/one", true, false), std::filesystem::filesystem_error);
  EXPECT_EQ(files.DirectorySize(), 10);
  files.Copy(outside, "games/one", true, true);
  EXPECT_EQ(FileManager::GetDirectorySize(files.BasePath() / "games/one"), 1);

  EXPECT_TRUE(files.IsDirectory("games", true));
  EXPECT_FALSE(files.IsFile("games", true));
  files.Delete("games", true);
  files.Delete("games", true);
  EXPECT_FALSE(files.Exists("games/one", true));
}

TEST_F(FileManagerTest, TellsWhatTheAppTakesUp) {
  const auto& app = Lumen::App::Paths();
  FileManager().Write("a", "123", true);
  files.Write(app.Persistent / "b", "45", false);
  files.Write(app.Data / "c", "6", false);
  EXPECT_EQ(files.AppDiskUsage(), 6);
  files.Write(app.Data / "c", "more", false);  // the installed app is measured once
  remove_all(app.Cache);
  EXPECT_EQ(files.AppDiskUsage(), 1 + 2 - 1);
}

TEST_F(FileManagerTest, RemembersWhereThingsWerePut) {
  for (const char* name : {"one", "two", "three"}) files.Write(name, "x", true);
  const auto path = [&](const char* name) { return files.BasePath() / name; };
  files.RegisterFileLocation("game", path("one"), true);
  files.RegisterFileLocation("game", path("two"), true);
  EXPECT_FALSE(files.Exists("one", true));
  files.RegisterFileLocation("game", path("three"), false);
  EXPECT_TRUE(files.Exists("two", true));
  EXPECT_EQ(files.GetFileLocation("game"), path("three").native());

  const auto store = FileManagement::FileManagerFactory::CreatePersistentStore("FileManagerStore");
  store->Strings["other"] = path("two").native();
  files.Purge(true);
  EXPECT_EQ(files.GetFileLocation("game"), Text());
  EXPECT_FALSE(files.Exists("three", true));
  EXPECT_TRUE(files.Exists("two", true));
  EXPECT_EQ(store->Strings.size(), 1u);
}

}  // namespace
}  // namespace Veltro
