/*
 * Downloads a package from a local server into files and into memory, through the real scheduler
 * and file system. The fixture writes the package into the folder that the server hands out, and
 * FailureOf steps until a promise is settled. The tests then compare the bytes, the leftover part
 * file and the requests that the server has seen.
 */
#include "platform/downloads/wrappers/Downloader.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/transport/PingConnectivity.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/downloads/DownloadScheduler.h"
#include "sandbox/services/FileServer.h"

namespace Veltro::Brum::Utilities::VeltroWrappers {
namespace {

using IO::AbsoluteFilePath;

constexpr const char* Address = "/files/package";

// The numbers from 0 on, run together. Those up to 135184 give exactly 700000 bytes, and as they
// keep changing, a piece that is lost or put in the wrong place shows up in the comparison.
std::string Package() {
  std::string bytes;
  for (int i = 0; bytes.size() < 700'000; ++i) bytes += std::to_string(i);
  return bytes;
}

class WrappedDownloaderTest : public testing::Test {
 protected:
  WrappedDownloaderTest() {
    PingConnectivity::Instance().Scheduler = Scheduler::Instance();
    Lumen::Files::Write(folders.Root() / "package", package);
  }

  // Empty after a success.
  static std::string FailureOf(const Ref<BasePromise>& download) {
    std::string message;
    download->Fail([&](const Failure& why) { message = why->what(); });
    // Steps on while the promise is pending; one that failed at the start already has its final
    // state here.
    Lumen::StepUntil([&] { return download->State() != PromiseState::Pending; });
    return message;
  }
  std::string Download(bool tryResume) {
    return FailureOf(
        downloader.DownloadToFile(AbsoluteFilePath(server.Url(Address)), AbsoluteFilePath(file), tryResume));
  }

  // The order of the members matters: the paths and the file server are made from the folders, and
  // the file server needs the server.
  const Lumen::TestFolders folders;
  const std::string package = Package();
  const std::string file = folders.Root() / "downloaded";
  Server server;
  FileServer fileServer{server, folders.Root()};
  Downloader downloader{MakeRef<DownloadScheduler>(Scheduler::Instance()), Scheduler::Instance(),
                        MakeRef<SystemWrappers::FileSystemWrapper>()};
};

TEST_F(WrappedDownloaderTest, WhatBrokeOffGoesOnIfItMay) {
  for (const bool tryResume : {true, false}) {
    // Stands for an earlier download, which a broken one must leave as it is.
    Lumen::Files::Write(file, "old");
    // Breaks off within the 700000 bytes, so that there is a beginning to go on from.
    server.CutNext(Address, 500'000);
    EXPECT_NE(Download(tryResume), "");
    EXPECT_EQ(Lumen::Files::Read(file), "old");
    // The part file is kept just where a later try may use it.
    EXPECT_EQ(std::filesystem::exists(file + ".part"), tryResume);

    EXPECT_EQ(Download(tryResume), "");
    // A Range header shows that the rest was asked for, not the whole package again.
    EXPECT_EQ(server.Requests(Address).back().Header("Range").has_value(), tryResume);
    EXPECT_EQ(Lumen::Files::Read(file), package);
    EXPECT_FALSE(std::filesystem::exists(file + ".part"));
  }
}

TEST_F(WrappedDownloaderTest, AMemoryStreamStandsAtItsEnd) {
  Ref<Lumen::MemoryStream> received;
  const auto download = downloader.DownloadToMemoryStream(AbsoluteFilePath(server.Url(Address)));
  // Only keeps the stream; the checks wait until the promise is settled.
  download->Then([&](const auto& stream) { received = stream; });
  EXPECT_EQ(FailureOf(download), "");
  EXPECT_EQ(received->Bytes(), package);
  // Whoever reads the stream from its start has to move it back first.
  EXPECT_EQ(received->Position(), package.size());
  EXPECT_TRUE(received->IsOpen());
}

// Four bad starts: a folder that doesn't exist, no file path, an address of the wrong kind and no
// address.
TEST_F(WrappedDownloaderTest, WhatCantBeginFailsAtOnce) {
  const AbsoluteFilePath address(server.Url(Address));
  const Ref<BasePromise> downloads[] = {
      downloader.DownloadToFile(address, AbsoluteFilePath(folders.Root() / "missing/file"), false),
      downloader.DownloadToFile(address, AbsoluteFilePath({}), false),
      downloader.DownloadToFile(AbsoluteFilePath("ftp://server/file"), AbsoluteFilePath(file), true),
      downloader.DownloadToMemoryStream(AbsoluteFilePath({})),
  };
  // Nothing is stepped in between, so the promises must have failed by the time they were
  // returned.
  for (const auto& download : downloads) EXPECT_EQ(download->State(), PromiseState::Failed);
  // The failures come before any request is sent.
  EXPECT_TRUE(server.Requests(Address).empty());
}

}  // namespace
}  // namespace Veltro::Brum::Utilities::VeltroWrappers
