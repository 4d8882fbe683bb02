/*
 * Checks the order and number of a restart's steps through a diary that fake screens, fake
 * downloads and the models' reset event write into. Halting doesn't stop the fake screens by
 * itself: a test raises Stopped when it wants to, which lets it look at the time in between. The
 * clock is a test clock, so the minute's wait passes without real waiting.
 */
#include "framework/app/watchers/RestartWatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "core/promises/DisposablePromise.h"
#include "core/threads/Scheduler.h"
#include "framework/app/TestModels.h"
#include "framework/statemachine/StateMachineInternal.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "platform/downloads/IDownloaderService.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// One list for all writers, so that the order between screens, downloads and models can be
// compared.
std::vector<std::string> diary;

// Stops when the test says so.
class Screens : public Lumen::Component, public StateMachineInternal {
 public:
  bool ResetFails = false;

  void Halt() override { Note("halts"); }
  void Reset() override {
    // Noted before the throw, so a failed reset still shows in the diary.
    Note("resets");
    if (ResetFails) throw Exception("Nothing moves");
  }
  void Start() override { Note("starts"); }

 private:
  void Note(const std::string& act) { diary.push_back(Owner().Name() + " " + act); }
};

// Only CancelAll leaves a trace. The rest merely fills the interface and yields nothing.
class Downloads final : public IDownloaderService {
 public:
  void CancelAll() override { diary.emplace_back("downloads end"); }

  std::uint32_t MaxNumberOfParallelDownloads() const override { return 1; }
  void SetMaxNumberOfParallelDownloads(std::uint32_t) override {}
  Ref<IAnalyticsEventService> Analytics() const override { return nullptr; }
  void SetAnalytics(Ref<IAnalyticsEventService>) override {}
  Ref<IDownload> ActiveDownload() const override { return nullptr; }
  DownloadOutcome DownloadWithReporting(const Ref<IDownload>&) override { return nullptr; }
  DownloadOutcome DownloadWithReporting(const Text&, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    return nullptr;
  }
  DownloadOutcome Download(const Ref<IDownload>&) override { return nullptr; }
  DownloadOutcome Download(const DownloadBuilder&) override { return nullptr; }
  DownloadOutcome Download(const Text&, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    return nullptr;
  }
  DownloadOutcome DownloadWithTimeout(const Text&, const Ref<Lumen::DownloadHandler>&, TimeSpan) override {
    return nullptr;
  }
};

class RestartWatcherTest : public testing::Test {
 protected:
  RestartWatcherTest() {
    // The list outlives a test, so leftovers of the one before are dropped first.
    diary.clear();
    models->Context->Register<IDownloaderService>(ServiceType::Public, MakeRef<Downloads>());
    models->OnModelsReset.Add([] { diary.emplace_back("models reset"); });
  }

  Lumen::Handle<Screens> AddScreens(const std::string& name) {
    const auto screens = Lumen::Object::Make(name)->Add<Screens>();
    // The watcher goes through its machines in this order, which is why the expected diaries list
    // the screens as they were added.
    watcher->StateMachines.emplace_back(screens);
    return screens;
  }
  static std::vector<std::string> TakeDiary() { return std::exchange(diary, {}); }

  // Members are made in order of declaration, so the test clock is there before the scheduler and
  // the watcher.
  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  const Lumen::Handle<IApplicationModel> application = models->Get<IApplicationModel>();
  const Lumen::Handle<RestartWatcher> watcher = Lumen::Object::Make("Watcher")->Add<RestartWatcher>();
};

TEST_F(RestartWatcherTest, WaitsForTheNetworkAndForAllScreensAndThenBeginsAnewOnce) {
  const std::vector screens{AddScreens("lobby"), AddScreens("game"), AddScreens("chat")};
  // Stands for something an old screen still waits for. Its callback would write into the diary if
  // the restart didn't dispose of it.
  const auto pending = DisposablePromise<>::Make();
  pending->Then([] { diary.emplace_back("an old screen hears of it"); });

  models->Network->Set(false);
  application->RestartApplication();
  // A second request during the wait must not lead to a second round of halts.
  application->RestartApplication();
  // Another report that the network is missing doesn't end the wait.
  models->Network->Set(false);
  EXPECT_THAT(TakeDiary(), IsEmpty());
  models->Network->Set(true);
  EXPECT_THAT(TakeDiary(), ElementsAre("lobby halts", "game halts", "chat halts"));

  // The screens stop in another order than they were halted. Two of three leave the count at 1, so
  // nothing may happen yet, not even through the request that follows.
  screens[2]->Stopped.Raise(*screens[2]);
  screens[0]->Stopped.Raise(*screens[0]);
  application->RestartApplication();
  EXPECT_THAT(TakeDiary(), IsEmpty());
  screens[1]->Stopped.Raise(*screens[1]);
  // All resets come before the downloads and models, and all starts after them.
  EXPECT_THAT(TakeDiary(), ElementsAre("lobby resets", "game resets", "chat resets", "downloads end",
                                       "models reset", "lobby starts", "game starts", "chat starts"));
  // Neither the old promise nor the network, whose subscription ended with the wait, may set
  // anything off now.
  pending->Dispatch();
  models->Network->Set(true);
  EXPECT_THAT(TakeDiary(), IsEmpty());

  // The finished restart has released its flag, so a new request is carried out, at once as the
  // network is there.
  application->RestartApplication();
  EXPECT_THAT(TakeDiary(), ElementsAre("lobby halts", "game halts", "chat halts"));
}

TEST_F(RestartWatcherTest, WaitsAMinuteForTheNetworkAtMost) {
  AddScreens("lobby");
  models->Network->Set(false);
  application->RestartApplication();
  // 59 seconds are still within the wait, and one more makes the full 60.
  clock.Advance(TimeSpan::FromSeconds(59));
  Lumen::World::Step(0.02);
  EXPECT_THAT(TakeDiary(), IsEmpty());
  clock.Advance(TimeSpan::FromSeconds(1));
  Lumen::World::Step(0.02);
  // The network comes back after the timeout has already halted the lobby. A second "lobby halts"
  // would mean that the watcher was still listening.
  models->Network->Set(true);
  EXPECT_THAT(TakeDiary(), ElementsAre("lobby halts"));
}

TEST_F(RestartWatcherTest, WithoutScreensItGoesOnAtOnce) {
  // Destroying the owner leaves a null handle in the watcher's list. It is erased, and with no
  // machine left to wait for, StartOver runs directly.
  AddScreens("gone with their scene")->Owner().Destroy();
  application->RestartApplication();
  EXPECT_THAT(TakeDiary(), ElementsAre("downloads end", "models reset"));
}

TEST_F(RestartWatcherTest, WhatFailsLeavesThePlayerNeitherWithoutScreensNorWithoutAnotherRestart) {
  const auto screens = AddScreens("lobby");
  screens->ResetFails = true;
  // Added after the fixture's own callback, so "models reset" is written before this one throws.
  models->OnModelsReset.Add([] { throw Exception("A model is stuck"); });
  Lumen::TestLog log;
  // The second round only happens if the first released isRestarting_ in spite of both failures.
  for (int restart = 0; restart < 2; ++restart) {
    application->RestartApplication();
    screens->Stopped.Raise(*screens);
    EXPECT_THAT(TakeDiary(),
                ElementsAre("lobby halts", "lobby resets", "downloads end", "models reset", "lobby starts"));
  }
  // Once per round: a failure is logged and not swallowed.
  EXPECT_THAT(log, testing::Contains(HasSubstr("Nothing moves")).Times(2));
  EXPECT_THAT(log, testing::Contains(HasSubstr("A model is stuck")).Times(2));
}

TEST_F(RestartWatcherTest, DesignersCanResetTheModelsAlone) {
  AddScreens("lobby");
  // The lobby is in the list, yet it is neither halted, reset nor started.
  watcher->OnStateMachineReset();
  EXPECT_THAT(TakeDiary(), ElementsAre("downloads end", "models reset"));
}

}  // namespace
}  // namespace Veltro
