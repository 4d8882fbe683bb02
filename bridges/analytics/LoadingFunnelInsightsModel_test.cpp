/*
 * Checks which events loading steps and state changes send to monitoring, and how runs of the app
 * on one device are counted. The tests use real models over a test clock and a monitoring that
 * records its events. Start builds a new set of models as a new process would, while the folders,
 * the monitoring and the app context stay with the fixture. A count that goes on after Start has
 * therefore come from the store.
 */
#include "bridges/analytics/LoadingFunnelInsightsModel.h"

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "bridges/analytics/Insights.h"
#include "bridges/analytics/InsightsModel.h"
#include "bridges/analytics/SessionModel.h"
#include "bridges/telemetry/TestMonitoring.h"
#include "core/promises/PromiseFactory.h"
#include "framework/app/PersistentStoreModel.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class InsightsModels final : public ModelLocator {
 private:
  void CreateModels() override {
    AddModel<PersistentStoreModel>();
    AddModel<SessionModel>();
    AddModel<InsightsModel>();
    AddModel<LoadingFunnelInsightsModel>();
  }
};

class LoadingFunnelInsightsModelTest : public testing::Test {
 protected:
  LoadingFunnelInsightsModelTest() { Start(); }

  // As in a new run of the process.
  void Start() {
    // The context is new, but it gets the same monitoring and app each time, so events add up over
    // several starts.
    const auto context = MakeRef<VeltroContext>();
    context->Register<INewRelicService>(ServiceType::Public, monitoring);
    context->Register<IApplicationContext>(ServiceType::Public, app);
    models = Lumen::Object::Make("Models")->Add<InsightsModels>();
    models->SetVeltroContext(context);
    funnel = models->Get<ILoadingFunnelInsightsModel>();
  }

  // These members are made before the constructor's body calls Start, which registers the
  // monitoring and the app.
  TestClock clock;
  const Lumen::TestFolders folders;
  const Ref<TestMonitoring> monitoring = MakeRef<TestMonitoring>();
  const Ref<ApplicationContext> app = MakeRef<ApplicationContext>();
  Lumen::Handle<InsightsModels> models;
  Lumen::Handle<ILoadingFunnelInsightsModel> funnel;
};

TEST_F(LoadingFunnelInsightsModelTest, TellsWhenAStepBeginsAndHowItEnds) {
  const auto clubs = MakeRef<Promise<>>();
  // Runs inside TrackEvent. One event at this point shows that the beginning is told before the
  // step itself is started.
  const auto begin = [&] {
    EXPECT_EQ(monitoring->Events.size(), 1);
    return clubs;
  };
  EXPECT_EQ(funnel->TrackEvent(begin, "InitializeClubs"), clubs);
  clock.Advance(TimeSpan::FromSeconds(75));
  clubs->ReportProgress(.5f);
  clubs->ReportFail(MakeFailure<Exception>("x"));
  const Attributes begun{{"lf_source", "InitializeClubs"},
                         {"lf_status", "Beginning"},
                         {"session_count", std::int64_t{1}},
                         {"session_type", "New"}};
  // The 75 seconds come from the clock, the progress from the last report before the failure.
  const Attributes failed{{"lf_source", "InitializeClubs"},
                          {"lf_status", "Failure"},
                          {"lf_seconds_taken", std::int64_t{75}},
                          {"lf_message", "x"},
                          {"lf_progress", .5},
                          {"session_count", std::int64_t{1}},
                          {"session_type", "New"}};
  EXPECT_THAT(monitoring->Events, ElementsAre(Pair("LoadingFunnel", begun), Pair("LoadingFunnel", failed)));

  // This promise has already ended, so the step takes 0 seconds, and the last event is its end and
  // not its beginning. Success brings neither a message nor a progress.
  funnel->TrackEvent(PromiseUtil::CreateSuccessfulPromise(), "LoadTutorial");
  const Attributes done{{"lf_source", "LoadTutorial"},
                        {"lf_status", "Success"},
                        {"lf_seconds_taken", std::int64_t{0}},
                        {"session_count", std::int64_t{1}},
                        {"session_type", "New"}};
  EXPECT_EQ(monitoring->Events.back().second, done);
}

TEST_F(LoadingFunnelInsightsModelTest, AStepFromBeforeTheRestartDoesNotEndTheNextOne) {
  const auto before = MakeRef<Promise<>>();
  const auto after = MakeRef<Promise<>>();
  funnel->TrackEvent(before, "InitializeClubs");
  clock.Advance(TimeSpan::FromSeconds(60));
  models->ResetModels();
  funnel->TrackEvent(after, "InitializeClubs");
  // Drops both beginnings, so that only ends are counted from here on.
  monitoring->Events.clear();
  // Its models were reset after it began. An event here would end the second step of the same name
  // too early.
  before->Dispatch();
  EXPECT_THAT(monitoring->Events, IsEmpty());
  after->Dispatch();
  EXPECT_EQ(monitoring->Events.size(), 1);
}

TEST_F(LoadingFunnelInsightsModelTest, CountsTheRunsOfThisDevice) {
  EXPECT_TRUE(models->Get<ISessionModel>()->IsFirstSession());
  // A reset within the same process is no new run: the count stays 1.
  models->ResetModels();
  EXPECT_EQ(models->Get<ISessionModel>()->SessionCount(), 1);
  Start();
  EXPECT_EQ(models->Get<ISessionModel>()->SessionCount(), 2);
  // The second start gave 2, and this makes it 3.
  models->Get<ISessionModel>()->IncrementSessionCount();
  Start();
  // Nobody has asked this third set of models for the count yet. Logging does, and so turns the
  // stored 3 into 4.
  models->Get<IInsightsModel>()->LogInsight(StateMachineInsight("Lobby"));
  EXPECT_THAT(monitoring->Events,
              ElementsAre(Pair("StateMachine", Attributes{{"sm_state", "Lobby"},
                                                          {"session_count", std::int64_t{4}},
                                                          {"session_type", "Returning"}})));

  // Who has played before starts were counted.
  models->Get<IPersistentStoreModel>()->RemoveKey(SessionModel::SessionCountKey);
  // With the key gone, the token alone stands for one earlier run, and the next start counts as 2.
  app->SetApiToken("k7");
  Start();
  EXPECT_EQ(models->Get<ISessionModel>()->SessionCount(), 2);
}

}  // namespace
}  // namespace Veltro
