#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "backend/transport/PingConnectivity.h"
#include "base/Clock.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/downloads/DownloadBuilder.h"
#include "platform/downloads/DownloadException.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "sandbox/services/FileServer.h"

namespace Veltro {
namespace {

using Lumen::FileStream;
using testing::ElementsAre;
using testing::SizeIs;

std::string Noise(std::size_t size, unsigned seed) {
  std::minstd_rand random(seed);
  std::string bytes(size, '\0');
  for (char& byte : bytes) byte = static_cast<char>(random());
  return bytes;
}

class DownloadControllerTest : public testing::Test {
 protected:
  DownloadControllerTest() {
    create_directories(folders.Root() / "served");
    server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Body = "OK"}; });
    PingConnectivity& pinger = PingConnectivity::Instance();
    pinger.Scheduler = Scheduler::Instance();
    pinger.PingUrl = server.Url("/ping");
    pinger.BackoffPeriod = 0;
    pinger.SetNetworkReachableStatus(NetworkReachabilityState::Reachable);
  }

  void Offer(std::string_view contents) { Lumen::Files::Write(folders.Root() / "served" / "file", contents); }

  // With so many retries, into a file that keeps what it has.
  DownloadBuilder Settings(std::int32_t retries) {
    const auto open = [file = file] {
      return MakeRef<DownloadHandlerStream>(
          MakeRef<FileStream>(file, FileStream::Mode::OpenOrCreate, FileStream::Access::ReadWrite), true);
    };
    return {.Url = server.Url("/files/file"),
            .HandlerFactory = open,
            .RetryPolicy = MakeRef<MaxRetriesStrategy>(retries)};
  }
  void Start(const DownloadBuilder& settings) {
    download = settings.Build(Scheduler::Instance());
    download->Outcome()->Fail([this](const Failure& why) { failure = why; })->Finally([this] {
      ended = true;
    });
    Scheduler::Instance()->SubmitCoroutine(download->Execute());
  }
  void AwaitEnd() {
    Lumen::StepUntil([this] { return ended; });
  }
  void Run(const DownloadBuilder& settings) {
    failure = nullptr;
    ended = false;
    Start(settings);
    AwaitEnd();
  }

  std::vector<std::string> AskedRanges() {
    std::vector<std::string> ranges;
    for (const auto& request : server.Requests("/files/file")) {
      ranges.push_back(request.Header("Range").value_or(""));
    }
    return ranges;
  }

  void AwaitRequests(std::size_t count) {
    Lumen::StepUntil([&] { return AskedRanges().size() == count; });
  }

  const Lumen::TestFolders folders;
  const std::filesystem::path file = folders.Root() / "file";
  Server server;
  FileServer files{server, folders.Root() / "served"};
  Ref<IDownload> download;
  Failure failure;
  bool ended = false;
};

TEST_F(DownloadControllerTest, CompletesAnyPartialFile) {
  const std::string contents = Noise(400'000, 1);
  const std::string zeros(400'000, '\0');
  std::string periodic;
  while (periodic.size() < 400'000) periodic += contents.substr(0, 4096 + 10);
  const struct {
    const char* what;
    std::string partial;
    std::string contents;
    std::vector<std::string> ranges;
  } cases[] = {
      {"too short", contents.substr(0, 262'143), contents, {""}},
      {"long enough", contents.substr(0, 300'000), contents, {"bytes=295904-"}},
      {"complete", contents, contents, {"bytes=395904-"}},
      {"now shorter", contents.substr(0, 300'000), contents.substr(0, 298'000), {"bytes=295904-"}},
      {"now much shorter", contents, contents.substr(0, 300'000), {"bytes=395904-", ""}},
      {"now ends as it begins",
       contents.substr(0, 300'000),
       contents.substr(0, 295'904) + contents.substr(0, 9),
       {"bytes=295904-", ""}},
      {"of something else", Noise(300'000, 2), contents, {"bytes=295904-", ""}},
      {"ends as it begins", periodic.substr(0, 4106 * 70 + 4096), periodic, {"bytes=283324-"}},
      {"only zeros", zeros.substr(0, 300'000), zeros, {""}},
      {"old and short", Noise(200'000, 2), "new", {""}},
  };
  for (const bool honoursRanges : {true, false}) {
    files.IgnoreRanges(!honoursRanges);
    for (const auto& [what, partial, whole, ranges] : cases) {
      SCOPED_TRACE(std::string(what) + (honoursRanges ? ", continued" : ", from the start"));
      const std::size_t before = AskedRanges().size();
      Offer(whole);
      Lumen::Files::Write(file, partial);
      Run(Settings(1));
      EXPECT_EQ(failure, nullptr) << FullText(failure);
      EXPECT_TRUE(Lumen::Files::Read(file) == whole);
      auto asked = AskedRanges();
      asked.erase(asked.begin(), asked.begin() + static_cast<std::ptrdiff_t>(before));
      if (honoursRanges) {
        EXPECT_EQ(asked, ranges);
      }
    }
  }
}

TEST_F(DownloadControllerTest, GoesOnWhereAnAttemptOrTheProcessEnded) {
  const std::string contents = Noise(2'000'000, 1);
  Offer(contents);
  server.CutNext("/files/file", 1'000'000);
  server.CutNext("/files/file", 500'000);
  Run(Settings(0));
  EXPECT_TRUE(dynamic_pointer_cast<const DownloadException>(failure));
  Run(Settings(1));
  EXPECT_EQ(failure, nullptr);
  EXPECT_TRUE(Lumen::Files::Read(file) == contents);
  EXPECT_THAT(AskedRanges(), ElementsAre("", "bytes=995904-", "bytes=1491808-"));
}

TEST_F(DownloadControllerTest, WaitsForTheNetwork) {
  Offer("contents");
  int pings = 0;
  PingConnectivity::Instance().OnReachabilityStatusHasVerified.Add([&](auto) { ++pings; });
  server.Stop();
  Start(Settings(1));
  Lumen::StepUntil([&] { return pings == 10; });
  EXPECT_FALSE(ended);
  server.Start();
  AwaitEnd();
  EXPECT_EQ(failure, nullptr);
  EXPECT_EQ(Lumen::Files::Read(file), "contents");
}

TEST_F(DownloadControllerTest, APingThatFailsHoldsUpNoFirstAttemptAndOthersForAMinute) {
  TestClock clock;
  server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Status = 503}; });
  PingConnectivity::Instance().SetNetworkReachableStatus(NetworkReachabilityState::NotReachable);
  Offer("contents");
  Run(Settings(1));
  EXPECT_EQ(failure, nullptr);

  server.CutNext("/files/file", 3);
  ended = false;
  Start(Settings(1));
  // The server takes real time, in which no attempt may run out of its own.
  AwaitRequests(2);
  Lumen::PassUntil(clock, [&] { return AskedRanges().size() == 3; });
  EXPECT_GE(clock.Steady(), TimeSpan::FromMinutes(1));
  AwaitEnd();
  EXPECT_EQ(failure, nullptr);
}

TEST_F(DownloadControllerTest, AnErrorIsNoContents) {
  Run(Settings(5));
  EXPECT_THAT(AskedRanges(), SizeIs(6));
  const auto error = dynamic_pointer_cast<const DownloadException>(failure);
  ASSERT_TRUE(error);
  const auto last = dynamic_pointer_cast<const DownloadException>(error->Inner());
  ASSERT_TRUE(last);
  EXPECT_EQ(last->HttpStatusCode, 404);
  EXPECT_EQ(Lumen::Files::Read(file), "");
}

TEST_F(DownloadControllerTest, AFullDiskEndsItWithThatReason) {
  Offer("contents");
  Start(Settings(5));
  Lumen::TestFolders::FillDisk();
  AwaitEnd();
  Lumen::TestFolders::FreeDisk();
  const auto error = dynamic_pointer_cast<const DownloadException>(failure);
  ASSERT_TRUE(error);
  EXPECT_TRUE(dynamic_pointer_cast<const std::filesystem::filesystem_error>(error->Inner()));
  EXPECT_THAT(AskedRanges(), SizeIs(1));
}

TEST_F(DownloadControllerTest, ASilentServerTimesOut) {
  TestClock clock;
  server.Hold("/files/file");
  auto settings = Settings(1);
  settings.InactivityTimeout = TimeSpan::FromSeconds(20);
  settings.InactivityDelta = 0.01;
  Start(settings);
  for (std::size_t attempt = 1; attempt <= 2; ++attempt) {
    AwaitRequests(attempt);
    clock.Advance(TimeSpan::FromSeconds(19.9));
    Lumen::World::Step(0.02);
    EXPECT_FALSE(ended);
    EXPECT_THAT(AskedRanges(), SizeIs(attempt));
    clock.Advance(TimeSpan::FromSeconds(0.1));
    Lumen::StepUntil([&] { return ended || AskedRanges().size() > attempt; });
  }
  const auto error = dynamic_pointer_cast<const DownloadException>(failure);
  ASSERT_TRUE(error);
  EXPECT_STREQ(error->what(), "Download Timed Out");
  EXPECT_EQ(error->HttpStatusCode, 999);
}

TEST_F(DownloadControllerTest, TheBackgroundCostsNoAttempt) {
  TestClock clock;
  Offer("contents");
  server.Hold("/files/file");
  auto settings = Settings(5);
  settings.RequestTimeoutPolicy = MakeRef<ExponentialEscalationStrategy>(5, 5);  // begins with 0
  settings.InactivityTimeout = TimeSpan::FromSeconds(20);
  Start(settings);
  AwaitRequests(1);
  Lumen::App::SetPaused(true);
  clock.Advance(TimeSpan::FromMinutes(1));
  Lumen::App::SetPaused(false);
  Lumen::World::Step(0.02);
  server.Release("/files/file");
  AwaitEnd();
  EXPECT_EQ(failure, nullptr);
  EXPECT_THAT(AskedRanges(), SizeIs(1));
}

TEST_F(DownloadControllerTest, ACancelledOneEndsAtOnce) {
  server.Hold("/files/file");
  Start(Settings(5));
  AwaitRequests(1);
  // The last owner lets go of it while it is told.
  download->Outcome()->Fail([this](const Failure&) { download = nullptr; });
  download->Cancel();
  EXPECT_TRUE(dynamic_pointer_cast<const OperationAbortedException>(failure));
  server.Release("/files/file");
  for (int i = 0; i < 10; ++i) Lumen::World::Step(0.02);
  EXPECT_THAT(AskedRanges(), SizeIs(1));
  EXPECT_EQ(Lumen::Files::Read(file), "");
}

}  // namespace
}  // namespace Veltro
