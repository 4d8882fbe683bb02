/*
 * Runs FileSystemWrapper on a real temporary folder, which is made for each test and deleted
 * afterwards with all that is in it. The tests are about what must not happen to files: unasked
 * replacement, half copies, loss on the way to another file system. WhenFull runs a call while
 * TestFolders keeps the disk full, and frees the disk before it returns the error code.
 */
#include "core/utilities/FileSystem.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "lumen/device/TestFolders.h"

namespace Veltro::Brum::Utilities::SystemWrappers {
namespace {

using IO::AbsoluteFilePath;
using IO::AbsolutePath;
using IO::RelativeFilePath;
using std::filesystem::filesystem_error;

class FileSystemTest : public testing::Test {
 protected:
  FileSystemTest() { files.CreateDirectory(folder); }
  ~FileSystemTest() override { files.DeleteDirectory(folder, true); }

  AbsoluteFilePath At(const char* name) const { return folder.Combine(RelativeFilePath(name)); }
  AbsoluteFilePath Write(const char* name, std::string_view text) const {
    files.WriteAllText(AbsolutePath(At(name).ToString()), text);
    return At(name);
  }

  // The system's code of what the call throws while the disk is full.
  template <class Call>
  static std::error_code WhenFull(Call call) {
    Lumen::TestFolders::FillDisk();
    // Stays empty if the call throws nothing, and then doesn't equal the code that the tests
    // expect.
    std::error_code thrown;
    try {
      call();
    } catch (const filesystem_error& error) {
      thrown = error.code();
    }
    Lumen::TestFolders::FreeDisk();
    return thrown;
  }

  FileSystemWrapper files;
  // The process id keeps test processes that run side by side out of each other's folders. Members
  // are initialised before the constructor's body, so the path is ready when the folder is made.
  AbsolutePath folder{testing::TempDir() + "files" + std::to_string(getpid())};
};

TEST_F(FileSystemTest, NeverReplacesAFileUnasked) {
  const auto first = Write("first", "1");
  const auto second = Write("second", "2");
  EXPECT_THROW(files.MoveFile(first, second), filesystem_error);
  EXPECT_THROW(files.CopyFile(first, second, false), filesystem_error);
  files.CopyFile(first, second, true);
  EXPECT_EQ(Lumen::Files::Read(*second.ToString()), "1");
  files.MoveFile(first, At("third"));
  EXPECT_FALSE(files.FileExists(first));
  EXPECT_TRUE(files.FileExists(At("third")));
}

TEST_F(FileSystemTest, AFullDiskGetsNoHalfCopy) {
  const auto source = Write("source", std::string(100'000, 'x'));
  // The simulated full disk shows as file_too_large, not as a lack of space.
  EXPECT_EQ(WhenFull([&] { files.CopyFile(source, At("copy"), false); }), std::errc::file_too_large);
  // Only the source is left, so neither a part of the copy nor a temporary file remains.
  EXPECT_EQ(files.GetAllFiles(folder).size(), 1u);
}

TEST_F(FileSystemTest, AFileThatMovesToAnotherFileSystemArrivesWholeOrNotAtAll) {
  const std::string target = "/dev/shm/moved" + std::to_string(getpid());
  const auto device = [](const std::string& path) {
    struct stat status {};
    // Zero stands for a path that can't be examined.
    return stat(path.c_str(), &status) == 0 ? status.st_dev : 0;
  };
  // If both folders were on one device, a plain rename would do and the copying branch would not
  // be reached.
  if (device("/dev/shm") == 0 || device("/dev/shm") == device(*folder.ToString())) GTEST_SKIP();

  const auto source = Write("source", std::string(100'000, 'x'));
  // The source has to survive this failure, as the same file is moved again below.
  EXPECT_EQ(WhenFull([&] { files.MoveFile(source, AbsoluteFilePath(target)); }), std::errc::file_too_large);
  EXPECT_FALSE(std::filesystem::exists(target));
  files.MoveFile(source, AbsoluteFilePath(target));
  EXPECT_FALSE(files.FileExists(source));
  EXPECT_EQ(Lumen::Files::Read(target), std::string(100'000, 'x'));
  // The target lies outside the test's folder, so the fixture would not remove it.
  std::filesystem::remove(target);
}

TEST_F(FileSystemTest, AMissingFolderIsAnErrorAndAMissingFileIsNot) {
  const AbsolutePath missing(*folder.ToString() + "/missing");
  EXPECT_THROW(files.DeleteDirectory(missing, true), filesystem_error);
  EXPECT_THROW(files.DeleteFile(AbsoluteFilePath(*missing.ToString() + "/file")), filesystem_error);
  // Here the folder exists and only the file is missing, which is accepted; in the call before,
  // the folder was missing as well.
  files.DeleteFile(At("file"));

  files.CreateDirectory(missing);
  Write("missing/file", "");
  EXPECT_THROW(files.DeleteDirectory(missing, false), filesystem_error);
  // Neither the subfolder nor the file within it is listed.
  EXPECT_TRUE(files.GetAllFiles(folder).empty());
  ASSERT_EQ(files.GetAllFiles(missing).size(), 1u);
  EXPECT_EQ(files.GetAllFiles(missing).front(), RelativeFilePath("file"));
}

}  // namespace
}  // namespace Veltro::Brum::Utilities::SystemWrappers
