/*
 * Runs the session service with a real controller and router against a test backend and a test
 * network. Configurations are published through the router, as the service expects them, and time
 * passes only through Wait. The number of recorded backend calls then shows when the service has
 * asked.
 */
#include "backend/api/UserSessionService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/RequestRecords.h"
#include "backend/api/TestEbrix.h"
#include "backend/api/TestNetwork.h"
#include "backend/api/UpdateController.h"
#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "contracts/session/GameUpdate.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class UserSessionServiceTest : public testing::Test {
 protected:
  void SetInterval(std::int32_t seconds) {
    // A new object each time, so a configuration published earlier isn't changed behind the
    // service's back.
    const auto configuration = MakeRef<GameUpdateConfiguration>();
    configuration->Interval = seconds;
    router->Publish<IGameUpdateConfiguration>(configuration);
  }
  void Wait(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }

  TestClock clock;
  Ref<IScheduler> scheduler = Scheduler::Instance();
  Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  // Starts out unreachable, so that a test decides when the first call may be made.
  Ref<TestNetwork> network = MakeRef<TestNetwork>(false);
  Ref<UpdateController> controller = MakeRef<UpdateController>();
  Ref<UserSessionService> session = MakeRef<UserSessionService>(ebrix, router, controller, network, nullptr);
};

TEST_F(UserSessionServiceTest, AsksAsOftenAsTheBackendWantsWhileItCanBeReached) {
  SetInterval(20);
  session->StartUpdating();
  // Started and with a period, but there is no network: nothing is asked yet.
  EXPECT_EQ(ebrix->Calls.size(), 0);
  network->Set(true);
  ASSERT_EQ(ebrix->Calls.size(), 1);
  EXPECT_TRUE(ebrix->Calls[0].Argument<Ref<GameUpdateRequest>>()->Jackpots);
  ebrix->Reply(MakeRef<GameUpdate>());
  Wait(20);
  EXPECT_EQ(ebrix->Calls.size(), 2);
  ebrix->Reply(MakeRef<GameUpdate>());
  SetInterval(5);
  // The new period holds without another start: 5 s suffice where 20 s were needed before.
  Wait(5);
  EXPECT_EQ(ebrix->Calls.size(), 3);
  ebrix->Reply(MakeRef<GameUpdate>());

  network->Set(false);
  Wait(100);
  EXPECT_EQ(ebrix->Calls.size(), 3);
  // Asks at once when the network is back, without waiting for the rest of a period.
  network->Set(true);
  EXPECT_EQ(ebrix->Calls.size(), 4);
  router->Publish<IGameUpdateConfiguration>(nullptr);
  // News of a reachable network would start an update, had the missing configuration not stopped
  // them.
  network->Set(true);
  Wait(100);
  EXPECT_EQ(ebrix->Calls.size(), 4);
}

TEST_F(UserSessionServiceTest, AnUpdateOutOfTurnGivesItsOutcome) {
  const auto request = MakeRef<GameUpdateRequest>();
  const auto update = MakeRef<GameUpdate>();
  Ref<IGameUpdate> answer;
  std::string failure;
  // Works without StartUpdating and without a period, even while the network counts as
  // unreachable.
  session->UpdateOnce(request)->Then([&](const Ref<IGameUpdate>& given) { answer = given; });
  session->UpdateOnce(request)->Fail([&](const Failure& why) { failure = why->what(); });
  // The second request waits for the first answer, since both pass through the same controller. So
  // the reply goes to the first and the refusal to the second.
  EXPECT_EQ(ebrix->Calls.size(), 1);
  ebrix->Reply(update);
  EXPECT_EQ(answer, update);
  ebrix->Refuse("busy");
  EXPECT_EQ(failure, "busy");
}

}  // namespace
}  // namespace Veltro
