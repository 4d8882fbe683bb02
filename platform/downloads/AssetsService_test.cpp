#include "platform/downloads/AssetsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/transport/PingConnectivity.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/downloads/DownloadScheduler.h"
#include "platform/files/FileManager.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::HasSubstr;

class AssetsServiceTest : public testing::Test {
 protected:
  AssetsServiceTest() {
    PingConnectivity::Instance().Scheduler = Scheduler::Instance();
    Answer("0123456789");
    EXPECT_EQ(FailureOf(Download()), "");
  }

  void Answer(std::string body) {
    server.Serve("/picture", [body](const ServerRequest&) { return ServerAnswer{.Body = body}; });
  }
  DownloadOutcome Download() { return service->DownloadToFile(server.Url("/picture"), "new/picture"); }

  // Empty after a success.
  static std::string FailureOf(const DownloadOutcome& download) {
    std::string message;
    download->Fail([&](const Failure& why) { message = why->what(); });
    Lumen::StepUntil([&] { return download->State() != PromiseState::Pending; });
    return message;
  }
  std::string Contents() const { return files->Read("new/picture", true); }
  bool HasPart() const { return files->Exists("new/picture.part", true); }

  const Lumen::TestFolders folders;
  Server server;
  const Ref<FileManager> files = MakeRef<FileManager>();
  const Ref<DownloadScheduler> downloader = MakeRef<DownloadScheduler>(Scheduler::Instance());
  const Ref<AssetsService> service = MakeRef<AssetsService>(files, downloader);
};

TEST_F(AssetsServiceTest, AnOldFileStaysUntilTheNewOneIsWhole) {
  EXPECT_EQ(Contents(), "0123456789");
  Answer("abc");
  server.CutNext("/picture", 1);
  EXPECT_NE(FailureOf(Download()), "");
  EXPECT_EQ(Contents(), "0123456789");
  EXPECT_FALSE(HasPart());

  EXPECT_EQ(FailureOf(Download()), "");
  EXPECT_EQ(Contents(), "abc");
  server.AnswerNext("/picture", {.Status = 404, .Body = "There is no such picture"});
  EXPECT_THAT(FailureOf(Download()), HasSubstr("404"));
  EXPECT_EQ(Contents(), "abc");
  EXPECT_FALSE(HasPart());
}

TEST_F(AssetsServiceTest, AFullDiskIsTheReason) {
  Lumen::TestFolders::FillDisk();
  EXPECT_THAT(FailureOf(Download()), HasSubstr("picture"));
  Lumen::TestFolders::FreeDisk();
  EXPECT_EQ(Contents(), "0123456789");
  EXPECT_FALSE(HasPart());
  EXPECT_EQ(FailureOf(Download()), "");
}

TEST_F(AssetsServiceTest, OneDownloadAtATimeGoesIntoAFile) {
  Answer("abc");
  const auto download = Download();
  EXPECT_EQ(Download(), download);
  EXPECT_THROW(service->DownloadToFile(server.Url("/other"), "new/picture"), InvalidOperationException);
  EXPECT_THROW(service->DownloadToFile(server.Url("/picture"), ""), ArgumentException);
  EXPECT_EQ(FailureOf(download), "");
  EXPECT_EQ(Contents(), "abc");

  const auto unwanted = Download();
  unwanted->Abort();
  EXPECT_EQ(FailureOf(Download()), "");
  EXPECT_EQ(Contents(), "abc");
}

}  // namespace
}  // namespace Veltro
