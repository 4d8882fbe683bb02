/*
 * Runs the error watchers against test models and a real data router, and judges them by the
 * popups under the layer, by what telemetry was sent and by the restarts counted. Failures arrive
 * in the ways the watcher listens for: throwing promise listeners, engine log lines, throwing
 * router subscribers and errors posted to the model.
 */
#include "framework/app/watchers/ErrorWatcher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "backend/routing/DataRouterService.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "framework/app/TestModels.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/World.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ErrorWatcherTest : public testing::Test {
 protected:
  ErrorWatcherTest() {
    // The watcher hears Log calls by way of the engine log, to which this target passes them on.
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    const auto context = MakeRef<VeltroContext>();
    context->Register<IDataRouterService>(ServiceType::Public, router);
    // Has to be set before Watch, because the watcher's Initialize takes the router from the
    // context.
    models->SetVeltroContext(context);
    models->Get<IApplicationModel>()->RestartRequired.Add([this] { ++restarts; });
  }

  template <class Watcher = PallowErrorWatcher>
  Lumen::Handle<Watcher> Watch() {
    const auto watcher = Lumen::Object::Make("Watcher")->Add<Watcher>();
    watcher->Prefab = MakeRef<Lumen::Template>("Popup.prefab", KeptJson::Parse(R"({"name": "Popup"})"));
    // Popups become children of the layer, so its child count tells how many are up.
    watcher->Parent = layer;
    return watcher;
  }

  static void FailInListener() {
    const auto promise = MakeRef<Promise<>>();
    // The promise catches this and raises OnCallbackException, so the test itself doesn't see the
    // throw.
    promise->Then([] { throw Exception("Broken"); });
    promise->Dispatch();
  }

  // What the popup does when the player has read the only error.
  void Dismiss() {
    // Taken out before Clear, so that its callbacks can still be run at the end, when the model is
    // empty and enabled again.
    const auto error = errors->Pop();
    errors->Clear();
    errors->Enable();
    for (const Listener<>& callBack : error->CallBack()) callBack();
  }

  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Lumen::Handle<Lumen::Object> layer = Lumen::Object::Make("Errors");
  const Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  const Lumen::Handle<IErrorModel> errors = models->Get<IErrorModel>();
  const Lumen::Handle<TestTelemetry> telemetry = models->Get<TestTelemetry>();
  int restarts = 0;
};

TEST_F(ErrorWatcherTest, TenFailuresGiveOnePopupAndDismissingItRestartsTheApp) {
  std::vector<std::string> warnings;
  Lumen::EngineLog::Received.Add([&](const std::string& line, const std::string&, Lumen::LogKind kind) {
    if (kind == Lumen::LogKind::Warning) warnings.push_back(line);
  });
  Watch();
  for (int i = 0; i < 10; ++i) FailInListener();
  EXPECT_EQ(layer->ChildCount(), 1);
  // Each failure gives one warning and two reports, one as "Broken" and one as "GenericError",
  // while only the first makes a popup.
  EXPECT_EQ(warnings.size(), 10);
  EXPECT_THAT(warnings[0], HasSubstr("Exception: Exception: Broken"));
  EXPECT_THAT(telemetry->Sent, Contains("Broken").Times(10));
  EXPECT_THAT(telemetry->Sent, Contains("GenericError").Times(10));

  EXPECT_EQ(restarts, 0);
  Dismiss();
  EXPECT_EQ(layer->ChildCount(), 0);
  EXPECT_EQ(restarts, 1);
}

TEST_F(ErrorWatcherTest, ARestartTakesThePopupAway) {
  Watch();
  errors->Post(Error::InvalidBonus);
  // Marks an error as displayed, so that the last check can show that the watcher took the mark
  // back along with the popup.
  errors->NotifyErrorDisplayed();  // as the popup does
  models->ResetModels();
  EXPECT_EQ(layer->ChildCount(), 0);
  EXPECT_FALSE(errors->IsDisplayingError().Value());
}

TEST_F(ErrorWatcherTest, WhatComesWhileOneIsReadWaitsInItsOrder) {
  Watch();
  const auto post = [this](const char* description, std::int32_t priority) {
    errors->Post(MakeRef<const Error>(description, "TITLE", true, Text(), priority));
  };
  post("read", 500);
  errors->NotifyErrorDisplayed();
  post("urgent", 1000);
  post("late", 500);
  // Enabling while errors wait calls the watcher again, and it must find its popup still there.
  errors->Enable();  // somebody else may do so
  EXPECT_EQ(layer->ChildCount(), 1);
  // "urgent" has twice the priority of "read" but must not overtake it, because the player is
  // already reading that one.
  for (const char* next : {"read", "urgent", "late"}) EXPECT_EQ(errors->Pop()->Description, next);
}

TEST_F(ErrorWatcherTest, KnowsWhatTheLogSaysInVain) {
  struct Case {
    void (*log)();
    bool frameworkShows;
    bool appShows;
  };
  // Only the shader line tells the two watchers apart, since PallowErrorWatcher adds its beginning
  // to the parts that are ignored.
  for (const auto& [log, frameworkShows, appShows] : {
           Case{[] { Log::Error(nullptr, "Disk full"); }, true, true},
           Case{[] { Log::Warn(nullptr, "Disk nearly full"); }, false, false},
           Case{[] { Log::Error(nullptr, "Stale touch 3"); }, false, false},
           Case{[] { Log::Error(nullptr, "GLSL link error: L0010 Uniform tint"); }, true, false},
           Case{[] {
                  Lumen::EngineLog::SetPlainLines(false);
                  Lumen::EngineLog::Fault(MakeFailure<Exception>("Broken"));
                  Lumen::EngineLog::SetPlainLines(true);
                },
                true, true},
       }) {
    const auto shows = [&](const auto& watcher) {
      log();
      const bool shown = layer->ChildCount() == 1;
      // Takes the popup away, and the watcher goes after it, so that the next run starts with an
      // empty layer and a single watcher on the log.
      models->ResetModels();
      EXPECT_EQ(layer->ChildCount(), 0);
      watcher->Owner().Destroy();
      return shown;
    };
    EXPECT_EQ(shows(Watch<Framework::ErrorWatcher>()), frameworkShows);
    EXPECT_EQ(shows(Watch()), appShows);
  }
}

TEST_F(ErrorWatcherTest, FailuresOfWhoeverTakesBackendDataAreOnlyReported) {
  Watch();
  // The router wraps what this subscriber throws in a DataRouterException. The watcher reports the
  // inner failure, "Broken", and posts no GenericError, so there is no popup.
  router->Subscribe<Exception>([](const auto&) { throw Exception("Broken"); });
  router->Publish(MakeRef<const Exception>());
  EXPECT_THAT(telemetry->Sent, ElementsAre("Broken"));
  EXPECT_EQ(layer->ChildCount(), 0);
}

TEST_F(ErrorWatcherTest, FailuresOnOtherThreadsAreShownInTheNextFrame) {
  // Asked for here first, so that the other thread can't be the one that creates the scheduler.
  Scheduler::Instance();
  Watch();
  // After the join the failure has surely happened, but its action waits for the next step, so
  // there is no popup yet.
  std::thread(FailInListener).join();
  EXPECT_EQ(layer->ChildCount(), 0);
  Lumen::World::Step(0.02);
  EXPECT_EQ(layer->ChildCount(), 1);
}

TEST_F(ErrorWatcherTest, AnErrorThatReportingLogsIsntReportedAgain) {
  Watch();
  telemetry->Offline = true;
  FailInListener();
  // Being offline, telemetry logs an error with each report. The one logged while "Broken" is sent
  // reaches HandleLogMessage and gives the first GenericError; the exception itself then gives the
  // second. The errors logged during those two find handling_ set and are ignored, which ends the
  // chain.
  EXPECT_THAT(telemetry->Sent, ElementsAre("Broken", "GenericError", "GenericError"));
  EXPECT_EQ(layer->ChildCount(), 1);
}

TEST_F(ErrorWatcherTest, WatchesWhileItIsEnabled) {
  const auto watcher = Watch();
  watcher->SendAnalyticEvents = true;
  // Disabling detaches the watcher, so the two failures that follow leave no trace, but the posted
  // error stays in the model.
  watcher->SetEnabled(false);
  FailInListener();
  Lumen::EngineLog::Error("Disk full");
  errors->Post(Error::InvalidBonus);
  EXPECT_THAT(telemetry->Sent, IsEmpty());
  EXPECT_EQ(layer->ChildCount(), 0);

  models->Get<IApplicationModel>()->DisableInput();
  // Enabling subscribes again and shows the waiting error at once. That also logs its description
  // for analytics and enables the input that was disabled above.
  watcher->SetEnabled(true);
  EXPECT_EQ(layer->ChildCount(), 1);
  EXPECT_THAT(telemetry->Sent, ElementsAre("ERROR_BONUS_INVALID"));
  EXPECT_TRUE(models->Get<IApplicationModel>()->InputEnabled().Value());
}

TEST_F(ErrorWatcherTest, LeavesInSilenceWhenTheModelsHaveGoneBefore) {
  const auto watcher = Watch();
  // With the models gone first, the watcher's handle to the error model is empty when it is
  // disposed of.
  models->Owner().Destroy();
  int faults = 0;
  // Counts messages of whatever kind, so even a warning on the way out would fail the test.
  Lumen::EngineLog::ReceivedThreaded.Add(
      [&](const std::string&, const std::string&, Lumen::LogKind) { ++faults; });
  watcher->Owner().Destroy();
  EXPECT_EQ(faults, 0);
}

}  // namespace
}  // namespace Veltro
