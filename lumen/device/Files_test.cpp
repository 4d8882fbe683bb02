/*
 * Checks streams, whole-file operations and unfinished files against real files in a test folder.
 * Failures are compared by the system's code and by the path in the exception, since callers
 * should see the file they named and not the temporary one beside it. Several tests also look at
 * what is left in the folder afterwards.
 */
#include "lumen/device/Files.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "lumen/device/TestFolders.h"

namespace Lumen {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Mode = FileStream::Mode;
using Access = FileStream::Access;
using Code = std::errc;

// The system's code and path of what the call throws.
template <class Call>
std::pair<Code, std::filesystem::path> Thrown(Call call) {
  // Without an exception the result is a zero code and an empty path, which the tests read as
  // success. Exceptions of another type pass through and fail the test.
  try {
    call();
  } catch (const std::filesystem::filesystem_error& error) {
    return {Code(error.code().value()), error.path1()};
  }
  return {};
}

class FilesTest : public testing::Test {
 protected:
  // Has to stay before file_, whose initializer uses it.
  const TestFolders folders_;
  const std::filesystem::path file_ = folders_.Root() / "file";
};

TEST_F(FilesTest, EachModeTreatsOldContentsInItsOwnWay) {
  struct Case {
    Mode mode;
    Access access;
    std::string whenThereIsOne;  // what the file holds after "new" was written; empty: it can't be opened
    std::string whenThereIsNone;
  };
  // Open and OpenOrCreate write from the start without cutting: "new" covers the first three
  // letters of "oldcontents" and leaves "newcontents". The last two cases ask for reading alone,
  // which the constructor refuses whether or not there is a file.
  const Case cases[] = {
      {Mode::CreateNew, Access::Write, "", "new"},
      {Mode::Create, Access::Write, "new", "new"},
      {Mode::Open, Access::Write, "newcontents", ""},
      {Mode::OpenOrCreate, Access::ReadWrite, "newcontents", "new"},
      {Mode::Truncate, Access::ReadWrite, "new", ""},
      {Mode::Append, Access::Write, "oldcontentsnew", "new"},
      {Mode::Create, Access::Read, "", ""},
      {Mode::Truncate, Access::Read, "", ""},
  };
  for (const auto& [mode, access, whenThereIsOne, whenThereIsNone] : cases) {
    for (const bool thereIsOne : {true, false}) {
      SCOPED_TRACE(testing::Message() << "mode " << int(mode) << (thereIsOne ? ", old file" : ", no file"));
      std::filesystem::remove(file_);
      if (thereIsOne) Files::Write(file_, "oldcontents");
      // The stream is a temporary, so it is closed before the contents are looked at.
      const auto [code, path] = Thrown([&] { FileStream(file_, mode, access).Write("new"); });
      const std::string& expected = thereIsOne ? whenThereIsOne : whenThereIsNone;
      const bool opens = !expected.empty();
      EXPECT_EQ(code == Code(), opens);
      EXPECT_EQ(path, opens ? "" : file_);
      // A refused open must neither create a file nor remove the old one.
      ASSERT_EQ(std::filesystem::exists(file_), opens || thereIsOne);
      EXPECT_EQ(exists(file_) ? Files::Read(file_) : "", opens ? expected : thereIsOne ? "oldcontents" : "");
    }
  }
}

TEST_F(FilesTest, AStreamReadsWritesAndCutsAnywhere) {
  FileStream stream(file_, Mode::CreateNew, Access::ReadWrite);
  stream.Write("0123456789");
  stream.Seek(4);
  // Makes "0123xy6789" and leaves the position at 6.
  stream.Write("xy");
  EXPECT_EQ(stream.Position(), 6u);
  stream.SetLength(8);
  // Cut to "0123xy67", the file has two characters left behind position 6, which SetLength didn't
  // move.
  EXPECT_EQ(stream.Read(100), "67");
  EXPECT_EQ(stream.Read(100), "");
  FileStream moved = std::move(stream);
  EXPECT_FALSE(stream.IsOpen());
  moved.Seek(0);
  EXPECT_EQ(moved.Read(5), "0123x");
  moved.Close();
  // After Close the descriptor is -1, so the system refuses the call, and the path is still there
  // for the error.
  EXPECT_EQ(Thrown([&] { moved.Seek(0); }), std::pair(Code::bad_file_descriptor, file_));
}

TEST_F(FilesTest, AFailedWriteChangesNothing) {
  const auto folder = folders_.Root() / "folder";
  std::filesystem::create_directories(folder / "below");
  // The neighbouring file can be written here; it is the rename onto a folder that fails. The
  // error still names the folder.
  EXPECT_EQ(Thrown([&] { Files::Write(folder, "text"); }), std::pair(Code::is_a_directory, folder));
  EXPECT_EQ(Thrown([&] { Files::Write(folder / "none/file", "text"); }).first,
            Code::no_such_file_or_directory);
  Files::Write(file_, "text");
  // Longer than the 64 KiB that are read at once, so reading has to join several parts.
  Files::Write(file_, std::string(200'000, 'x'));
  EXPECT_EQ(Files::Read(file_), std::string(200'000, 'x'));
  EXPECT_EQ(std::filesystem::status(file_).permissions(), std::filesystem::perms(0600));
  TestFolders::FillDisk();
  EXPECT_EQ(Thrown([&] { Files::Write(file_, "more"); }), std::pair(Code::file_too_large, file_));
  TestFolders::FreeDisk();
  EXPECT_EQ(Files::Read(file_), std::string(200'000, 'x'));
  // The failed writes must have removed their neighbouring files as well.
  for (const auto& entry : std::filesystem::directory_iterator(folders_.Root())) {
    EXPECT_THAT(entry.path().native(), Not(HasSubstr("unfinished")));
  }
}

TEST_F(FilesTest, AnUnfinishedFileHasAnotherNameUntilItIsKept) {
  const auto names = [this] {
    std::vector<std::string> all;
    for (const auto& entry : std::filesystem::directory_iterator(folders_.Root())) {
      if (entry.is_regular_file()) all.push_back(entry.path().filename());
    }
    return all;
  };
  Files::Write(file_, "old");
  { UnfinishedFile(file_).Write("half a"); }
  // The destructor has removed the part that wasn't kept.
  EXPECT_THAT(names(), ElementsAre(file_.filename()));
  {
    UnfinishedFile first(file_);
    first.Write("first");
    // Takes the temporary name away from first, whose Keep then finds another file under it and
    // reports that it is busy.
    UnfinishedFile second(file_);
    second.Write("sec");
    EXPECT_EQ(Thrown([&] { first.Keep(); }), std::pair(Code::device_or_resource_busy, file_));
    second.Write("ond");
    // Until Keep renames the new file, readers get the old one.
    EXPECT_EQ(Files::Read(file_), "old");
    second.Keep();
  }
  EXPECT_EQ(Files::Read(file_), "second");
  // Both destructors have run: nothing is left over, and the kept file wasn't removed.
  EXPECT_THAT(names(), ElementsAre(file_.filename()));
}

TEST_F(FilesTest, WhoeverWritesTheSameFileWaits) {
  std::vector<std::thread> writers;
  for (const char letter : {'a', 'b', 'c', 'd'}) {
    writers.emplace_back([this, letter] {
      // Each length shows its round: 10000 in the first, 10019 in the last.
      for (int i = 0; i < 20; ++i) Files::Write(file_, std::string(10'000 + i, letter));
    });
  }
  for (std::thread& writer : writers) writer.join();
  const std::string contents = Files::Read(file_);
  // Whichever thread comes last, its final write is the one with 10019 letters. A single letter
  // throughout shows that no two writers were mixed.
  EXPECT_EQ(contents, std::string(10'019, contents[0]));
}

TEST_F(FilesTest, ACopyTakesAnotherFilesPlaceOnlyWhenItMay) {
  const auto copy = folders_.Root() / "copy";
  const std::string contents(200'000, 'x');
  Files::Write(file_, contents);
  Files::Copy(file_, copy, false);
  EXPECT_EQ(Files::Read(copy), contents);
  Files::Write(file_, "new");
  // The path is that of the target, as it is the target that stands in the way.
  EXPECT_EQ(Thrown([&] { Files::Copy(file_, copy, false); }), std::pair(Code::file_exists, copy));
  EXPECT_EQ(Files::Read(copy), contents);
  Files::Copy(file_, copy, true);
  EXPECT_EQ(Files::Read(copy), "new");
  const auto none = folders_.Root() / "none";
  // Here the source is at fault, and the error names it even though overwriting is allowed.
  EXPECT_EQ(Thrown([&] { Files::Copy(none, copy, true); }), std::pair(Code::no_such_file_or_directory, none));
}

TEST_F(FilesTest, ATreeEndsAtItsLinks) {
  const auto tree = folders_.Root() / "tree";
  std::filesystem::create_directories(tree / "a/b");
  Files::Write(file_, "outside");
  Files::Write(tree / "one", "123");
  Files::Write(tree / "a/b/two", "4567");
  create_symlink(file_, tree / "link");
  // Leads back to a folder that contains the tree, so following it would go round in circles.
  create_directory_symlink(folders_.Root(), tree / "a/up");
  // "123" and "4567" make 3 + 4 = 7 bytes. Counting "outside" through the link would give 14.
  EXPECT_EQ(Files::SizeOfTree(tree), 7u);
  Files::DeleteTree(tree);
  EXPECT_FALSE(exists(tree));
  // Deleting the tree removed the link, not the file it led to.
  EXPECT_EQ(Files::Read(file_), "outside");
  EXPECT_EQ(Thrown([&] { Files::DeleteTree(tree); }), std::pair(Code::no_such_file_or_directory, tree));
  EXPECT_EQ(Thrown([&] { Files::SizeOfTree(tree); }).first, Code::no_such_file_or_directory);
  EXPECT_EQ(Thrown([&] { Files::DeleteTree(file_); }).first, Code::not_a_directory);
}

}  // namespace
}  // namespace Lumen
