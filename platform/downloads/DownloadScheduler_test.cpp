/*
 * Tests the queue through DownloaderService, and with it the batch and the mirrored download,
 * without any transfer. FakeDownload writes its starts and cancellations into a diary, and the
 * test settles its outcome by hand, so the order of the entries shows what the scheduler did. The
 * batch gets a downloader of its own, Addresses, whose outcomes are settled by address. The
 * expectations on the diary right after a call rely on the scheduler taking a coroutine's first
 * step at once.
 */
#include "platform/downloads/DownloadScheduler.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/threads/Scheduler.h"
#include "lumen/device/Stream.h"
#include "platform/downloads/DownloadHandlerBatch.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "platform/downloads/DownloaderService.h"
#include "platform/downloads/MirroredDownload.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Ends when the test says so, or in its first step.
class FakeDownload final : public IDownload {
 public:
  FakeDownload(std::string name, std::vector<std::string>& diary, bool isShort = false)
      : name_(std::move(name)), diary_(diary), isShort_(isShort) {}

  DownloadOutcome Outcome() const override { return outcome_; }
  Ref<Lumen::DownloadHandler> Handler() const override { return nullptr; }
  void Cancel() override {
    diary_.push_back("no " + name_);
    // The outcome is gone before the listeners hear of the end, so Outcome() gives null from then
    // on, and a second Cancel isn't possible.
    std::exchange(outcome_, nullptr)->Abort();
  }
  Lumen::Routine Execute() override {
    diary_.push_back(name_);
    // Settles while the scheduler is still inside Schedule.
    if (isShort_) outcome_->Dispatch(this);
    co_return;
  }

 private:
  const std::string name_;
  std::vector<std::string>& diary_;
  const bool isShort_;
  DownloadOutcome outcome_ = MakeRef<DownloadOutcome::element_type>();
};

class DownloadSchedulerTest : public testing::Test {
 protected:
  // Hands back the download rather than its outcome, so that the test can settle or cancel it.
  Ref<FakeDownload> Queue(std::string name) {
    const auto download = MakeRef<FakeDownload>(std::move(name), diary);
    downloader->Download(download);
    return download;
  }

  // The fakes hold a reference to it, so it is declared before the downloader and destroyed after
  // it.
  std::vector<std::string> diary;
  const Ref<IDownloaderService> downloader = MakeRef<DownloaderService>(Scheduler::Instance());
};

TEST_F(DownloadSchedulerTest, RunsOneAfterAnotherWhateverBecomesOfThem) {
  const auto a = Queue("a");
  const auto b = Queue("b");
  const auto c = Queue("c");
  const auto d = Queue("d");
  EXPECT_EQ(downloader->ActiveDownload(), a);
  // It still waits behind a, so it leaves the queue without ever starting.
  b->Cancel();
  // Added after the scheduler's own listener; its exception must not keep c from starting.
  a->Outcome()->Finally([] { throw Exception("A careless listener"); });
  a->Outcome()->ReportFail(MakeFailure<Exception>("The disk is full"));
  EXPECT_THAT(diary, ElementsAre("a", "no b", "c"));
  c->Outcome()->Dispatch(nullptr);
  EXPECT_EQ(downloader->ActiveDownload(), d);
  d->Outcome()->Dispatch(nullptr);
  EXPECT_EQ(downloader->ActiveDownload(), nullptr);
  // A cancelled download has no outcome any more, so nothing is queued.
  EXPECT_EQ(downloader->Download(b), nullptr);
}

TEST_F(DownloadSchedulerTest, RunsAsManyAtOnceAsItMay) {
  const auto a = Queue("a");
  for (const char* name : {"b", "c", "d", "e"}) Queue(name);
  // The limit was 1, with a running and four waiting; each step up by one starts exactly one more.
  downloader->SetMaxNumberOfParallelDownloads(2);
  EXPECT_THAT(diary, ElementsAre("a", "b"));
  downloader->SetMaxNumberOfParallelDownloads(3);
  EXPECT_THAT(diary, ElementsAre("a", "b", "c"));
  // Zero counts as 1, and the three that run go on.
  downloader->SetMaxNumberOfParallelDownloads(0);
  EXPECT_EQ(downloader->MaxNumberOfParallelDownloads(), 1u);
  // Two still run against a limit of 1, so d has to wait.
  a->Outcome()->Dispatch(nullptr);
  EXPECT_THAT(diary, ElementsAre("a", "b", "c"));

  diary.clear();
  downloader->CancelAll();
  // The waiting d and e come first, then b and c, which run.
  EXPECT_THAT(diary, ElementsAre("no d", "no e", "no b", "no c"));
}

TEST_F(DownloadSchedulerTest, WhatAListenerOfACancelledDownloadAsksForIsDownloaded) {
  const auto a = Queue("a");
  // c is queued in the middle of CancelAll, while a still holds the only place. It starts once a
  // is cancelled, and isn't cancelled itself.
  Queue("b")->Outcome()->Fail([this](const Failure&) { Queue("c"); });
  downloader->CancelAll();
  EXPECT_THAT(diary, ElementsAre("a", "no b", "no a", "c"));
}

TEST_F(DownloadSchedulerTest, ADownloadMayEndInItsFirstStep) {
  int ended = 0;
  for (int i = 0; i < 1000; ++i) {
    // The outcome is settled before Then is called, so a late listener must be called too. If a
    // place weren't freed each time, the second download would wait for good.
    downloader->Download(MakeRef<FakeDownload>("", diary, true))
        ->Then([&](const Lumen::Handle<IDownload>& download) { ended += download ? 1 : 0; });
  }
  EXPECT_EQ(ended, 1000);
}

TEST_F(DownloadSchedulerTest, WhatCannotBeDownloadedFails) {
  // Takes the only place and never ends, so the addresses that are accepted below stay in the
  // queue and no request is sent.
  Queue("keeps the others waiting");
  const auto file = MakeRef<DownloadHandlerStream>(MakeRef<Lumen::MemoryStream>());
  const auto memory = MakeRef<Lumen::MemoryDownload>();
  // An empty message means that the download was accepted and just waits. No address and an empty
  // one fail differently, the case of the scheme doesn't matter, and ftp is refused for the stream
  // handler but not for the one in memory.
  const struct {
    Text url;
    Ref<Lumen::DownloadHandler> handler;
    const char* message;
  } cases[] = {
      {{}, memory, "Null in Url"},
      {"", memory, "url"},
      {"file:///etc/passwd", memory, "Not supported by Download, please use File Manager"},
      {"ftp://server/file", file, "Should start with http:// or https://"},
      {"HTTPS://server/file", file, ""},
      {"ftp://server/file", memory, ""},
  };
  for (const auto& [url, handler, message] : cases) {
    std::string failure;
    downloader->Download(url, handler, {})->Fail([&](const Failure& why) { failure = why->what(); });
    EXPECT_EQ(failure, message) << url.value_or("none");
  }
  // A missing scheduler is thrown at once, as there is no promise yet that could fail.
  EXPECT_THROW(DownloaderService(nullptr), ArgumentException);
}

// Gives every address an outcome that the test settles.
class Addresses final : public Downloader::IDownloader {
 public:
  DownloadOutcome Download(const Text& url, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    // Kept and returned alike, so that the test settles the very promise the batch listens to. The
    // address must not be null.
    return outcomes[*url] = MakeRef<DownloadOutcome::element_type>();
  }
  // The batch calls only the overload above; the others just fill the interface.
  Ref<IDownload> ActiveDownload() const override { return nullptr; }
  void CancelAll() override {}
  DownloadOutcome Download(const Ref<IDownload>&) override { return nullptr; }
  DownloadOutcome Download(const DownloadBuilder&) override { return nullptr; }
  DownloadOutcome DownloadWithTimeout(const Text&, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    return nullptr;
  }

  std::map<std::string, DownloadOutcome> outcomes;
};

TEST(DownloadHandlerBatchTest, EndsWithItsLastDownloadOrItsFirstFailure) {
  for (const bool fails : {false, true}) {
    const auto downloader = MakeRef<Addresses>();
    DownloadHandlerBatch batch(downloader);
    for (const char* url : {"a", "b", "c"}) batch.Include(url, nullptr);
    std::vector<float> progress;
    const auto outcome = batch.Execute()->Progress([&](float now) { progress.push_back(now); });
    // Out of order on purpose: progress depends on how many have ended, not on which.
    downloader->outcomes["b"]->Dispatch(nullptr);
    if (fails) {
      downloader->outcomes["a"]->ReportFail(MakeFailure<Exception>("Gone"));
      EXPECT_EQ(outcome->State(), PromiseState::Failed);
    } else {
      downloader->outcomes["a"]->Dispatch(nullptr);
      EXPECT_THAT(progress, ElementsAre(1 / 3.f, 2 / 3.f));
      EXPECT_EQ(outcome->State(), PromiseState::Pending);
    }
    // After a failure this is only the second of three to arrive, and the promise stays failed.
    downloader->outcomes["c"]->Dispatch(nullptr);
    EXPECT_EQ(outcome->State(), fails ? PromiseState::Failed : PromiseState::Fulfilled);
  }
}

class MirroredDownloadTest : public DownloadSchedulerTest {
 protected:
  Ref<FakeDownload> latest;
  Ref<MirroredDownload> mirrored =
      MakeRef<MirroredDownload>(downloader, MakeList<std::string>({"a", "b"}), 2);
  std::string failure;

  void Start() {
    // Has to be set before Execute, which makes the first attempt; latest then follows from
    // attempt to attempt.
    mirrored->DownloadFactory = [this](const std::string& url) {
      return latest = MakeRef<FakeDownload>(url, diary);
    };
    mirrored->Execute()->Fail([this](const Failure& why) { failure = why->what(); });
  }
  // The copy keeps the download alive: its failure may start the next attempt, which replaces
  // latest.
  void Fail(const char* why) { Ref(latest)->Outcome()->ReportFail(MakeFailure<Exception>(why)); }
};

TEST_F(MirroredDownloadTest, TriesItsMirrorsInTurn) {
  Start();
  mirrored = nullptr;  // it runs on
  Fail("First");
  Fail("Second");
  EXPECT_EQ(failure, "");
  // Two addresses and a 2 give three attempts, a, b and a again, and only the last failure is
  // told.
  Fail("Third");
  EXPECT_THAT(diary, ElementsAre("a", "b", "a"));
  EXPECT_EQ(failure, "Third");
}

TEST_F(MirroredDownloadTest, EndsWhenItIsCancelled) {
  Start();
  downloader->CancelAll();
  // No b follows: a cancelled attempt isn't taken for a failed mirror.
  EXPECT_THAT(diary, ElementsAre("a", "no a"));
  EXPECT_EQ(mirrored->Execute()->State(), PromiseState::Failed);
}

TEST_F(MirroredDownloadTest, HandsOverWhatAMirrorBrings) {
  Start();
  Fail("First");
  Lumen::Handle<IDownload> brought;
  // Asked again while the second attempt runs, it still delivers what that attempt brings.
  const auto outcome = mirrored->Execute()->Then([&](const auto& download) { brought = download; });
  latest->Outcome()->Dispatch(latest.Get());
  EXPECT_EQ(brought, latest.Get());
}

}  // namespace
}  // namespace Veltro
