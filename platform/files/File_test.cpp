/*
 * Tests that files stay below their root and that a transactional file keeps its old contents when
 * a write goes wrong. A storage with hooks makes a chosen step throw or kills the process there.
 * The tests then compare the whole folder, so a copy left behind shows up as well as wrong
 * contents.
 */
#include "platform/files/File.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "base/Exception.h"
#include "lumen/device/TestFolders.h"
#include "platform/files/VirtualStorage.h"

namespace Veltro {
namespace {

using Lumen::Files;
using Step = std::function<void()>;

// The device's storage, where something happens before a step or right after it.
struct Disk final : VirtualStorage {
  // The hooks start as empty lambdas because calling an unset std::function would throw.
  Step BeforeCopy = [] {};
  Step BeforeWrite = [] {};
  Step AfterWrite = [] {};

  void Copy(const Path& source, const Path& target, bool overwrite) override {
    BeforeCopy();
    VirtualStorage::Copy(source, target, overwrite);
  }
  void WriteAllBytes(const Path& path, std::string_view bytes) override {
    BeforeWrite();
    VirtualStorage::WriteAllBytes(path, bytes);
    // By now the bytes are written, so a throw here stands for a failure that comes after the new
    // contents are in place.
    AfterWrite();
  }
};

class FileTest : public testing::Test {
 protected:
  // Each file in the root folder with its contents.
  std::map<std::string, std::string> Contents() const {
    std::map<std::string, std::string> contents;
    for (const auto& entry : std::filesystem::directory_iterator(root)) {
      contents[entry.path().filename()] = Files::Read(entry.path());
    }
    return contents;
  }
  using OnlyStore = std::map<std::string, std::string>;

  const Lumen::TestFolders folders;
  const std::filesystem::path root = folders.Root() / "crm";
  const FileFactory factory;
};

TEST_F(FileTest, StaysBelowItsRoot) {
  // A leading slash still means below the root, and "..c" is an ordinary name although it begins
  // with two dots.
  const std::pair<const char*, const char*> inside[] = {
      {"b/c.txt", "b/c.txt"}, {"/b/c.txt", "b/c.txt"}, {"/b/../c.txt", "c.txt"}, {"..c", "..c"}};
  for (const auto& [relative, below] : inside) {
    EXPECT_EQ(factory.CreateFile("/a", relative)->FullPath(), std::filesystem::path("/a") / below);
    EXPECT_EQ(factory.CreateFile("/a/", relative)->FullPath(), std::filesystem::path("/a") / below);
  }
  for (const char* outside : {"/../../x", "..", "b/../../x", "//etc/passwd"}) {
    EXPECT_THROW(factory.CreateFile("/a", outside), ArgumentException) << outside;
    EXPECT_THROW(factory.CreateTransactionalFile("/a", outside), ArgumentException) << outside;
  }
}

TEST_F(FileTest, MakesItsFolderAndIsGoneAfterwards) {
  const auto file = factory.CreateFile(root, "tiles/one");
  file->Delete();
  EXPECT_THROW(file->GetStream(true), std::filesystem::filesystem_error);
  file->Write("old");
  // Exists is about files, and "tiles" is the folder that the write has made.
  EXPECT_FALSE(factory.CreateFile(root, "tiles")->Exists());
  file->GetStream(false).Write("n");
  // The stream starts at the beginning and doesn't cut the file: "n" over "old" gives "nld".
  EXPECT_EQ(file->ReadAsString(), "nld");
  EXPECT_THROW(file->GetStream(true).Write("n"), std::filesystem::filesystem_error);
  file->Delete();
  EXPECT_FALSE(file->Exists());
}

TEST_F(FileTest, AFailedCommitLeavesTheOldContents) {
  const auto fail = [] {
    throw std::filesystem::filesystem_error("disk", std::make_error_code(std::errc::no_space_on_device));
  };
  const auto disk = MakeRef<Disk>();
  TransactionalFile file(root, "store", disk);
  // Goes through the hooks by pointer to member. There are no old contents yet, so the folder must
  // be empty after each failure, and BeforeCopy is left out.
  for (Step Disk::*step : {&Disk::BeforeWrite, &Disk::AfterWrite}) {
    Disk& changed = *disk;
    changed.*step = fail;
    EXPECT_THROW(file.Write("new"), std::filesystem::filesystem_error);
    EXPECT_EQ(Contents(), OnlyStore());
    // Otherwise this hook would still throw when the next one has its turn.
    changed.*step = [] {};
  }
  file.Write("old");
  for (Step Disk::*step : {&Disk::BeforeCopy, &Disk::BeforeWrite, &Disk::AfterWrite}) {
    Disk& changed = *disk;
    changed.*step = fail;
    EXPECT_THROW(file.Write("new"), std::filesystem::filesystem_error);
    EXPECT_EQ(Contents(), (OnlyStore{{"store", "old"}}));
    changed.*step = [] {};
  }
  file.Write("new");
  EXPECT_EQ(Contents(), (OnlyStore{{"store", "new"}}));
}

TEST_F(FileTest, AKilledProcessLeavesTheOldContents) {
  factory.CreateTransactionalFile(root, "store")->Write("old");
  for (Step Disk::*step : {&Disk::BeforeWrite, &Disk::AfterWrite}) {
    // The step has to end a whole process, since SIGKILL leaves no chance for handlers or
    // destructors to tidy up.
    const pid_t child = fork();
    if (child == 0) {
      const auto disk = MakeRef<Disk>();
      (*disk).*step = [] { raise(SIGKILL); };
      TransactionalFile(root, "store", disk).Write("new");
      // Leaves without destructors, so the child wouldn't clear away the folders that the parent
      // still uses.
      _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // Had the hook not been reached, the child would have exited with 0 and the rest would prove
    // nothing.
    ASSERT_TRUE(WIFSIGNALED(status));
    EXPECT_EQ(Contents().size(), 2u);
    // Making the object is enough to bring the old contents back and remove the second file.
    factory.CreateTransactionalFile(root, "store");
    EXPECT_EQ(Contents(), (OnlyStore{{"store", "old"}}));
  }
}

TEST_F(FileTest, ACopyThatIsFoundLaterTakesTheFilesPlace) {
  const auto file = factory.CreateTransactionalFile(root, "store");
  const Step uses[] = {[&] { EXPECT_EQ(file->ReadAsString(), "old"); },
                       [&] { EXPECT_EQ(file->GetStream(true).Read(9), "old"); }};
  for (const Step& use : uses) {
    // Sets up what a write that was cut off leaves: a half-written file, and its old contents in
    // the copy.
    file->Write("half");
    Files::Write(root / "store.bak", "old");
    // Restoring must work without room on the disk, so the copy has to be moved and not copied
    // back.
    Lumen::TestFolders::FillDisk();
    use();
    EXPECT_THROW(file->Write("new"), std::filesystem::filesystem_error);
    Lumen::TestFolders::FreeDisk();
    EXPECT_EQ(Contents(), (OnlyStore{{"store", "old"}}));
  }
  Files::Write(root / "store.bak", "old");
  // The copy must go too, or the deleted file would come back from it at the next use.
  file->Delete();
  EXPECT_EQ(Contents(), OnlyStore());
}

}  // namespace
}  // namespace Veltro
