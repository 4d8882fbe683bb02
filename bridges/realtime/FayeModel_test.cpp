/*
 * Tests the model with a service that only writes down what it is told. The tests raise the
 * service's events themselves, and time passes only through ToldAfter or the clock. Each helper
 * returns what was written since the last look and clears it.
 */
#include "bridges/realtime/FayeModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/realtime/IFayeService.h"
#include "base/Clock.h"
#include "contracts/session/InitData.h"
#include "core/threads/Scheduler.h"
#include "framework/app/TestModels.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Writes down whether it is to run; the test says when it does.
class Pushes final : public Integration::Faye::IFayeService {
 public:
  std::string Told;

  // Raises no event, so the model goes on connecting until a test says that it is connected.
  void StartFaye() override { Told += "start "; }
  void StopFaye(bool hardStop) override { Told += hardStop ? "drop " : "stop "; }
  bool IsDebug() const override { return false; }
  void SetIsDebug(bool) override {}

 protected:
  void RegisterEventParser(std::string, Ref<const Integration::Faye::FayeParser>) override {}
};

class ModelsWithPushes final : public TestModels {
 protected:
  void CreateModels() override {
    TestModels::CreateModels();
    AddModel<FayeModel>();
  }
};

class FayeModelTest : public testing::Test {
 protected:
  FayeModelTest() {
    // Comes before the model is fetched, because Initialize asks the context for the service only
    // once.
    models->Context->Register<Integration::Faye::IFayeService>(ServiceType::Public, service);
    model = models->Get<FayeModel>();
    const auto settings = MakeRef<ServerConfiguration>();
    // The interval in seconds after which a pause ends the connection.
    settings->ReinitInterval = 600;
    const auto data = MakeRef<InitData>();
    data->Settings = settings;
    models->Context->Router()->Publish<IInitData>(data);
  }
  std::string ToldAfterPause(bool paused) {
    models->OnPause.Raise(paused);
    return std::exchange(service->Told, "");
  }
  std::string ToldAfter(double seconds) {
    // Moving the clock runs nothing by itself; calls that are due need the frame that follows.
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
    return std::exchange(service->Told, "");
  }

  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<Pushes> service = MakeRef<Pushes>();
  const Lumen::Handle<ModelsWithPushes> models = Lumen::Object::Make("Models")->Add<ModelsWithPushes>();
  Lumen::Handle<FayeModel> model;
};

TEST_F(FayeModelTest, EndsWhileThePlayerIsAwayForLongAndComesBackWithHer) {
  EXPECT_EQ(ToldAfterPause(true) + ToldAfter(600) + ToldAfterPause(false), "");  // nobody has started it

  int connections = 0;
  model->Connected.Add([&] { ++connections; });
  model->StartFaye();
  service->ConnectedAndSubscribed.Raise();
  EXPECT_TRUE(model->IsConnected());
  EXPECT_EQ(connections, 1);
  EXPECT_EQ(std::exchange(service->Told, ""), "start ");

  EXPECT_EQ(ToldAfterPause(true), "");
  // Still connected, so nothing is started, but startsAgain_ is now set.
  EXPECT_EQ(ToldAfterPause(false), "");
  ToldAfterPause(true);
  EXPECT_EQ(ToldAfter(599), "");
  // Second 600 of the second pause. The timer of the first was called off by the return, or a stop
  // would have come sooner.
  EXPECT_EQ(ToldAfter(1), "stop ");
  // No start follows, although the earlier return had set startsAgain_: the stop has cleared it.
  service->Disconnected.Raise();
  EXPECT_FALSE(model->IsConnected());
  EXPECT_EQ(service->Told, "");
  // Neither connected nor connecting by now, so the return starts it at once.
  EXPECT_EQ(ToldAfterPause(false), "start ");
}

TEST_F(FayeModelTest, AStopThatBecameDueInTheBackgroundComesTooLateForThePlayersReturn) {
  model->StartFaye();
  service->ConnectedAndSubscribed.Raise();
  // Also takes the "start " written above out of the way.
  ToldAfterPause(true);
  // The stop is overdue by 100 seconds, but without a frame it hasn't run, and the return can
  // still call it off.
  clock.Advance(TimeSpan::FromSeconds(700));  // without frames
  ToldAfterPause(false);
  EXPECT_EQ(ToldAfter(700), "");
}

TEST_F(FayeModelTest, ADisconnectionThatIsHeardOfAfterTheReturnIsMendedOnce) {
  model->StartFaye();
  service->ConnectedAndSubscribed.Raise();
  ToldAfterPause(true);
  EXPECT_EQ(ToldAfterPause(false), "");
  service->Disconnected.Raise();
  // The first has used up startsAgain_, so this one adds no second start.
  service->Disconnected.Raise();
  EXPECT_EQ(service->Told, "start ");
}

TEST_F(FayeModelTest, ReportsWhatGoesWrongInside) {
  // Nobody has started the connection here: the listener is added in Initialize and doesn't depend
  // on it.
  service->InternalError.Raise(MakeFailure<Exception>("Nonsense was received"));
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, ElementsAre("Nonsense was received"));
}

}  // namespace
}  // namespace Veltro
