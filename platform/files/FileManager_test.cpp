/*
 * Tests the file manager in temporary folders and the search for room against a made-up phone. The
 * first fixture gives a base folder and a path outside it. StorageTest adds a Java host whose
 * answers each test sets, so the sizes and places of two disks are known exactly. Thresholds are
 * tried right at the free space, where "more than" and "at least" differ.
 */
#include "platform/files/FileManager.h"

#include <gtest/gtest.h>

#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "platform/files/FileManagerFactory.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

class FileManagerTest : public testing::Test {
 protected:
  // Comes first, because the paths below are made from it.
  const Lumen::TestFolders folders;
  const std::filesystem::path outside = folders.Root() / "outside";
  FileManager files{folders.Root() / "base"};
};

TEST_F(FileManagerTest, RelativePathsStartAtItsFolder) {
  files.Write("games/one", "0123456789", true);
  // Three bytes go over the ten that are there, so the last seven must remain.
  files.Write("games/one", true).Write("abc");
  EXPECT_EQ(files.Read(files.BasePath() / "games/one", false), "abc3456789");
  files.Write(outside, "x", true);  // an absolute path stays what it is
  EXPECT_EQ(Lumen::Files::Read(outside), "x");

  // Without leave to overwrite, the copy throws, and the next line shows that the ten bytes are
  // still there.
  EXPECT_THROW(files.Copy(outside, "games/one", true, false), std::filesystem::filesystem_error);
  EXPECT_EQ(files.DirectorySize(), 10);
  files.Copy(outside, "games/one", true, true);
  // Asked about a file, it measures the folder around it, which holds just this one byte.
  EXPECT_EQ(FileManager::GetDirectorySize(files.BasePath() / "games/one"), 1);

  EXPECT_TRUE(files.IsDirectory("games", true));
  EXPECT_FALSE(files.IsFile("games", true));
  files.Delete("games", true);
  // The second time there is nothing left to delete, which must not throw.
  files.Delete("games", true);
  EXPECT_FALSE(files.Exists("games/one", true));
}

TEST_F(FileManagerTest, TellsWhatTheAppTakesUp) {
  const auto& app = Lumen::App::Paths();
  // A manager without a path writes into the cache. Its 3 bytes, 2 persistent ones and 1 of the
  // app make the 6 below.
  FileManager().Write("a", "123", true);
  files.Write(app.Persistent / "b", "45", false);
  files.Write(app.Data / "c", "6", false);
  EXPECT_EQ(files.AppDiskUsage(), 6);
  files.Write(app.Data / "c", "more", false);  // the installed app is measured once
  // A folder that is missing can't be measured and counts as -1.
  remove_all(app.Cache);
  // The app still counts as 1 byte although its file now has 4; with 2 persistent bytes and -1 for
  // the cache that makes 2.
  EXPECT_EQ(files.AppDiskUsage(), 1 + 2 - 1);
}

TEST_F(FileManagerTest, RemembersWhereThingsWerePut) {
  for (const char* name : {"one", "two", "three"}) files.Write(name, "x", true);
  const auto path = [&](const char* name) { return files.BasePath() / name; };
  files.RegisterFileLocation("game", path("one"), true);
  // Replaces the location and deletes the file at the old one.
  files.RegisterFileLocation("game", path("two"), true);
  EXPECT_FALSE(files.Exists("one", true));
  // Replaces the location as well, but leaves the old file alone.
  files.RegisterFileLocation("game", path("three"), false);
  EXPECT_TRUE(files.Exists("two", true));
  EXPECT_EQ(files.GetFileLocation("game"), path("three").native());

  // This works because the calls above have opened the store; before them it would throw.
  const auto store = FileManagement::FileManagerFactory::CreatePersistentStore("FileManagerStore");
  // Has no prefix, so Purge must spare both the entry and the file it names.
  store->Strings["other"] = path("two").native();
  files.Purge(true);
  EXPECT_EQ(files.GetFileLocation("game"), Text());
  EXPECT_FALSE(files.Exists("three", true));
  EXPECT_TRUE(files.Exists("two", true));
  EXPECT_EQ(store->Strings.size(), 1u);
}

// A phone with a disk of its own and a card. It knows its answers by method and first text.
class TwoDisks final : public Lumen::Java::Host {
 public:
  using Value = Lumen::Java::Value;

  // The key is the method alone, or the method, a space and the first argument if that is a text,
  // as in "canWrite /card/app".
  std::map<std::string, Value> Answers;

  Value CallStatic(std::string_view, std::string_view method, std::span<const Value> arguments) override {
    const Text* text = arguments.empty() ? nullptr : std::get_if<Text>(&arguments[0]);
    // Gives the path back as it came, so the tests needn't list an answer for each one.
    if (method == "getAbsoluteFile") return *text;
    const auto answer = Answers.find(std::string(method) + (text ? " " + text->value() : ""));
    // What has no answer fails like a call on a device, which is how the tests get an unknown
    // disk.
    if (answer == Answers.end()) throw Lumen::JavaException(std::string(method));
    return answer->second;
  }
  Value GetStatic(std::string_view, std::string_view) override { return {}; }
  Ref<Lumen::Java::Object> Activity() override { return {}; }
  void OnUiThread(std::function<void()>) override {}
};

class StorageTest : public FileManagerTest {
 protected:
  // The members are made before the body runs, so the phone is ready to be handed over.
  StorageTest() { Lumen::Java::SetHost(phone); }

  const Ref<TwoDisks> phone = MakeRef<TwoDisks>();
  const std::string own = folders.Root() / "own";
  const std::string card = folders.Root() / "card";
  const std::string games = own + "/app/games";
};

TEST_F(StorageTest, FindsTheSamePlaceOnADiskWithRoom) {
  using FileManagement::FileManagerFactory;
  // With no answers the call to Java fails, and a disk that isn't known counts as full.
  EXPECT_TRUE(FileManager::IsOutOfSpace(games, 0));  // nothing is known yet
  EXPECT_EQ(FileManager::FindPath(0, games), Text());

  // The third number of each line is the free space: 500 on the own disk and 5000 on the card.
  phone->Answers = {
      {"getProcessOutput df", Text(own + " 900 400 500 1\n" + card + " 9000 4000 5000 1\n")},
      {"getProcessOutput mount", Text("/dev/a " + own + " ext4 rw\n/dev/b " + card + " vfat rw\n")},
      {"canWrite " + card + "/app", true}};
  const auto manager = FileManagerFactory::CreateFileManager(games);
  // 500 is more than 499 but not more than 500, so these two lines mark the exact border.
  EXPECT_FALSE(manager->IsOutOfSpace(499));
  EXPECT_TRUE(FileManagerFactory::IsOutOfSpace(games, 500));
  EXPECT_EQ(manager->FindPath(499), games);
  EXPECT_EQ(FileManagerFactory::FindPath(500, games), card + "/app/games");
  // The card has exactly 5000, which isn't more than the threshold either.
  EXPECT_EQ(manager->FindPath(5000), Text());
  EXPECT_EQ(FileManager::FindPath(0, folders.Root()), Text());  // on neither disk

  Text location;
  EXPECT_EQ(FileManager::QueryFreeSpace(games, location), 500);
  EXPECT_EQ(location, own);
  EXPECT_EQ(FileManager::QueryFreeSpace(folders.Root(), location), 0);
  // The location of the earlier query must not be left standing when no disk is found.
  EXPECT_EQ(location, Text());
}

TEST_F(StorageTest, SuggestsTheOtherStorageWhereTheOwnIsFull) {
  // The last path begins with the same letters as the own storage but is a folder beside it.
  phone->Answers = {{"GetInternalStoragePath", Text(own)},
                    {"GetExternalStoragePath", Text(card)},
                    {"getUsableSpace " + games, std::int64_t{500}},
                    {"getUsableSpace " + card + "/app/games", std::int64_t{5000}},
                    {"getUsableSpace " + own + "er/games", std::int64_t{0}}};
  EXPECT_EQ(FileManager::SuggestLocation(499, games), games);
  EXPECT_EQ(FileManager::SuggestLocation(500, games), card + "/app/games");
  EXPECT_EQ(FileManager::SuggestLocation(5000, games), Text());
  // Starting from the card, the search turns to the own storage, whose 500 bytes are too few as
  // well.
  EXPECT_EQ(FileManager::SuggestLocation(5000, card + "/app/games"), Text());
  // The path has no room and lies below neither storage, so there is no counterpart to try.
  EXPECT_EQ(FileManager::SuggestLocation(0, own + "er/games"), Text());
  // Without a card, the full own storage has nothing to turn to.
  phone->Answers["GetExternalStoragePath"] = Text();
  EXPECT_EQ(FileManager::SuggestLocation(500, games), Text());
}

}  // namespace
}  // namespace Veltro
