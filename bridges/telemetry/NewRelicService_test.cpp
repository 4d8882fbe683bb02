/*
 * Tests the service with the real agent on a simulated Android device, whose log shows the calls
 * that reach the vendor. Time is a test clock: Wait moves it together with the engine's world, so
 * deferred calls come due without real waiting. Most checks follow one pattern: cause something,
 * then read the log, either at once for direct reports or through ToldWithNetwork for queued ones.
 * Reading empties the log, so each look shows only what is new.
 */
#include "bridges/telemetry/NewRelicService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "backend/api/TestNetwork.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "base/Clock.h"
#include "bridges/telemetry/AppsFlyerException.h"
#include "contracts/configuration/AbTest.h"
#include "contracts/registry/Registry.h"
#include "core/log/LogTargets.h"
#include "core/promises/Promise.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/Scheduler.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/ServiceLog.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

// A device whose plug-in complains about whatever it is told.
class ComplainingHost final : public Lumen::Java::Host {
 public:
  using Value = Lumen::Java::Value;

  explicit ComplainingHost(Ref<Host> device) : device_(std::move(device)) {}

  Value CallStatic(std::string_view type, std::string_view method,
                   std::span<const Value> arguments) override {
    // Logs the error in the middle of the agent's call, on the same thread, which is the case the
    // service's flag has to catch. Only then is the call passed on, so it still shows in the log.
    if (method.starts_with("record")) Lumen::EngineLog::Error("Not again");
    return device_->CallStatic(type, method, arguments);
  }
  Value GetStatic(std::string_view type, std::string_view field) override {
    return device_->GetStatic(type, field);
  }
  Ref<Lumen::Java::Object> Activity() override { return device_->Activity(); }
  // Runs the work at once, so it is done when the caller goes on.
  void OnUiThread(std::function<void()> work) override { work(); }

 private:
  const Ref<Host> device_;
};

class NewRelicServiceTest : public testing::Test {
 protected:
  // The members are ready before this body runs. The last look throws away the calls made by
  // starting, so tests begin with an empty log.
  NewRelicServiceTest() {
    Lumen::Java::SetHost(device);
    service->Start("a1b2c3d4", NewRelicLogLevel::VERBOSE, true);
    Told();
  }

  // The calls to the vendor since the last look.
  static std::vector<std::string> Told() { return ServiceLog::Take("NewRelic"); }
  void Wait(double seconds) {
    // Goes in steps of at most a second, so the engine gets its frames and a long wait isn't taken
    // for a freeze. Wait(2.9) makes steps of 1, 1 and 0.9.
    for (; seconds > 0; --seconds) {
      const double frame = std::min(seconds, 1.0);
      clock.Advance(TimeSpan::FromSeconds(frame));
      Lumen::World::Step(frame);
    }
  }
  // Three seconds is just the delay before Flush. The event carries the network's current state,
  // so this also serves to show that nothing is sent offline.
  std::vector<std::string> ToldWithNetwork() {
    network->ReachabilityHasVerified.Raise(network->IsInternetReachable());
    Wait(3);
    return Told();
  }

  // Publishes a list with this one experiment, the way an answer from the backend reaches the
  // service.
  void Experiment(const std::string& name, const std::string& value) {
    const auto test = MakeRef<AbTest>();
    test->ExperimentName = name;
    test->Value = value;
    router->Publish<Sequence<IAbTest>>(MakeList<Ref<IAbTest>>({test}));
  }

  // Declared first, so it is made before everything that may ask for the time and destroyed after
  // it.
  TestClock clock;
  // Has to stand before the device, whose log lies in this folder.
  const Lumen::TestFolders folders;
  const Ref<AndroidHost> device = MakeRef<AndroidHost>(folders.Root() / "system.log");
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<LumenHelper> engine =
      VeltroSingleton::GetMonoBehaviourSingletonObject<LumenHelper>(false)->Shared<LumenHelper>();
  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestNetwork> network = MakeRef<TestNetwork>();
  const Ref<TestUser> user = MakeRef<TestUser>();
  // Comes last because it is built from the members above; it is therefore also destroyed first.
  const Ref<NewRelicService> service =
      MakeRef<NewRelicService>(MakeRef<NewRelicAgent>(), router, network, MakeRef<DeferredCallFactory>(),
                               scheduler, engine, user, "Veltro", "3.41.2", "3.41.0");
};

TEST_F(NewRelicServiceTest, EventsWaitForTheNetwork) {
  network->Set(false);
  service->RecordEvent("Spin", {{"stake", std::int64_t{100}}});
  service->RecordEvent("Win", {});
  // Flush does run here, but returns before it takes the list, so both events are still there for
  // the next part.
  EXPECT_THAT(ToldWithNetwork(), IsEmpty());

  network->Set(true);
  network->ReachabilityHasVerified.Raise(true);
  // Just short of the three seconds; the next tenth completes them. Both events then go in the
  // order they were recorded.
  Wait(2.9);
  EXPECT_THAT(Told(), IsEmpty());
  Wait(.1);
  EXPECT_THAT(Told(), ElementsAre(R"(recordCustomEvent("KVN_Mobile", "Spin", {"stake": 100}))",
                                  R"(recordCustomEvent("KVN_Mobile", "Win", {}))"));
  // A second verification finds the list empty: nothing is sent twice.
  EXPECT_THAT(ToldWithNetwork(), IsEmpty());
}

TEST_F(NewRelicServiceTest, ErrorLinesAreTold) {
  Lumen::EngineLog::Warning("The reels are slow");
  Lumen::EngineLog::Error("The reels are stuck");
  // The error is told at once as an exception, in two calls: one makes the exception object, the
  // other records it. The warning is below the limit and gives neither an exception nor an event.
  EXPECT_THAT(Told(),
              ElementsAre(R"(new("The reels are stuck"))",
                          AllOf(HasSubstr(R"("exception_source": "No Value")"),
                                HasSubstr(R"("context_log": "NoContextLog", "channel": "No value")"))));
  // From another thread the line comes only through the threaded listener, so it is queued but not
  // told as an exception.
  std::thread([] { Lumen::EngineLog::Fault(MakeFailure<Exception>("The bell is broken")); }).join();
  // The first event is the same stuck line as above, now from the list. Its stack is empty because
  // the threaded listener passes on what it gets.
  EXPECT_THAT(ToldWithNetwork(),
              ElementsAre(R"(recordCustomEvent("KVN_Mobile", "ApplicationLogMessageReceivedThreaded", )"
                          R"({"condition": "The reels are stuck", "stacktrace": "", "log_type": "Error"}))",
                          AllOf(HasSubstr("Exception: The bell is broken"),
                                HasSubstr(R"("log_type": "Exception")"))));
}

TEST_F(NewRelicServiceTest, WhatIsLoggedByTheTellingIsNotTold) {
  Lumen::Java::SetHost(MakeRef<ComplainingHost>(device));
  service->RecordEvent("Spin", {});
  service->RecordEvent("Win", {});
  // Each call logs an error, yet exactly two arrive. That the second event gets through shows that
  // the flag is cleared after the first.
  EXPECT_EQ(ToldWithNetwork().size(), 2);
  EXPECT_TRUE(service->RecordHandledException(MakeFailure<Exception>("Broken"), {}));
  EXPECT_EQ(Told().size(), 2);  // with the making of the exception
  // The complaints weren't queued either, by the threaded listener.
  EXPECT_THAT(ToldWithNetwork(), IsEmpty());
}

TEST_F(NewRelicServiceTest, FailuresOfOthersAreToldWithTheLastLinesOfTheLog) {
  // Makes the buffer available; without it the context would read "NoContextLog".
  Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
  // Keeps out the debug lines the service writes with each queued event, which would otherwise
  // show up in the context of the next.
  Logger::Instance().SetLogLevel(LogLevel::Info);
  Log::Info("Reels", "One");
  Log::Info("Reels", "Two");
  const auto promise = MakeRef<Promise<>>();
  // The exception leaves a listener of the promise, and so reaches the service through
  // OnCallbackException.
  promise->Then([] { throw FormatException("No number"); });
  promise->Dispatch();
  const Failure cause = MakeFailure<Exception>("No vendor");
  router->Publish<AppsFlyerException>(MakeRef<const AppsFlyerException>("StartSdk", "Failed", cause));
  service->RecordFacebookEvent("login", {}, "cancelled");
  // The newest line comes first, and a comma joins them.
  const auto context = HasSubstr(R"("context_log": "[00][I][Reels] Two,[00][I][Reels] One")");
  EXPECT_THAT(ToldWithNetwork(),
              ElementsAre(AllOf(HasSubstr(R"("BasePromiseCallbackException", {"condition": "No number")"),
                                context, HasSubstr(R"("trace": "FormatException: No number")")),
                          AllOf(HasSubstr(R"("AppsFlyerException", {"condition": "StartSdk - No vendor")"),
                                context, HasSubstr(R"("trace": "Exception: No vendor")")),
                          AllOf(HasSubstr(R"("FacebookEvent", {"facebook_event_name": "login", )"
                                          R"("facebook_result": "No value", "facebook_error": "cancelled")"),
                                context)));

  // Told without raising the network event, as parse failures skip the list. The report is about
  // the cause inside the exception.
  router->Publish<ParseException>(MakeRef<const ParseException>("IPlayer", "{}", cause));
  EXPECT_THAT(Told(), ElementsAre(StartsWith("new("), HasSubstr("Exception: No vendor")));
}

TEST_F(NewRelicServiceTest, ReportsBearThePlayersIds) {
  const auto player = MakeRef<Player>();
  player->GameAccountId = "42";
  user->UserChanged.Raise(player);
  // One id isn't enough: even the known one is held back until both are there.
  EXPECT_THAT(Told(), IsEmpty());
  player->PlatformAccountId = "p7";
  user->UserChanged.Raise(player);
  EXPECT_THAT(Told(), ElementsAre(R"(setAttribute("game_account_id", "42"))",
                                  R"(setAttribute("platform_account_id", "p7"))"));
}

TEST_F(NewRelicServiceTest, AFreezeIsToldOnce) {
  // Moves the clock without stepping the world, so the main thread seems to stand still for that
  // long.
  const auto freeze = [this](int seconds) { clock.Advance(TimeSpan::FromSeconds(seconds)); };
  constexpr const char* Freezes = "logging_main_thread_freeze_experiment";
  // Neither the right experiment with "off" nor another one with "on" starts the watchdog, so the
  // ten seconds go unnoticed.
  Experiment(Freezes, "off");
  Experiment("other", "on");
  freeze(10);
  Experiment(Freezes, "On");
  // Starting again must not lead to two reports of one freeze.
  Experiment(Freezes, "on");  // the next session
  Wait(20);
  EXPECT_THAT(ToldWithNetwork(), IsEmpty());

  // Thirty seconds on end still give a single event.
  freeze(30);
  EXPECT_THAT(ToldWithNetwork(),
              ElementsAre(HasSubstr(R"("ApplicationMainThreadNotResponding", {"stacktrace": )")));
  Wait(5);
  service->WhenPaused(true);
  // An hour in the background counts for nothing, and neither does the moment of coming back.
  freeze(3'600);
  service->WhenPaused(false);
  Wait(5);
  EXPECT_THAT(ToldWithNetwork(), IsEmpty());
  // Five seconds are enough for a report, and the earlier one doesn't prevent it, since the app
  // has moved in between.
  freeze(5);
  EXPECT_EQ(ToldWithNetwork().size(), 1);
}

TEST_F(NewRelicServiceTest, OneInteractionEndsWhenTheNextBegins) {
  const NewRelicMethodInfo load("Load", "Lobby");
  const NewRelicMethodInfo draw("Draw", "Lobby");
  // Hashes are numbers written as text, given out in the order the infos are made.
  EXPECT_EQ(std::stoi(draw.Hash), std::stoi(load.Hash) + 1);
  // With no interaction running there is nothing to trace or stop, and an empty name starts none.
  service->TraceMethod(load, true, {});
  service->StopCurrentInteraction({});
  service->StartInteraction("", load, {});
  EXPECT_THAT(Told(), IsEmpty());

  service->StartInteraction("Lobby", load, {{"tab", "All"}});
  service->TraceMethod(draw, true, {});
  service->TraceMethod(draw, false, {});
  // The second end of the same method still gives an exitMethod call, but no second event below.
  service->TraceMethod(draw, false, {});
  service->StartInteraction("Game", draw, {});
  // The old interaction is ended, by its id, before the new one starts.
  EXPECT_THAT(Told(), ElementsAre(R"(startInteraction("Lobby"))", R"(enterMethod("Lobby.Load.0"))",
                                  R"(enterMethod("Lobby.Draw.1"))", "exitMethod()", "exitMethod()",
                                  R"(endInteraction("i1"))", R"(startInteraction("Game"))",
                                  R"(enterMethod("Lobby.Draw.1"))"));
  const auto events = ToldWithNetwork();
  const auto event = [](const char* name, const char* interaction) {
    return AllOf(HasSubstr(Format("\"{0}InteractionEvent\"", name)),
                 HasSubstr(Format(R"("interaction_name": "{0}")", interaction)));
  };
  // Load was never ended, and stopping Lobby adds no EndTracingMethod event for it.
  EXPECT_THAT(events, ElementsAre(event("Start", "Lobby"), event("StartTracingMethod", "Lobby"),
                                  event("StartTracingMethod", "Lobby"), event("EndTracingMethod", "Lobby"),
                                  event("Stop", "Lobby"), event("Start", "Game"),
                                  event("StartTracingMethod", "Game")));
  EXPECT_THAT(events[0], HasSubstr(R"("tab": "All")"));
  EXPECT_THAT(events[1], HasSubstr(R"("method_name": "Load", "class_name": "Lobby", "method_hash": "0")"));

  // Game is still running here, so this shows that even its stop is kept quiet.
  service->AreInteractionsEnabled = false;
  service->StartInteraction("Shop", load, {});
  service->StopCurrentInteraction({});
  service->RecordInteractionEvent("Start", {});
  EXPECT_THAT(Told(), IsEmpty());
  EXPECT_THAT(ToldWithNetwork(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
