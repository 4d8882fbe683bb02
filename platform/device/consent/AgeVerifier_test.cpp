/*
 * Drives an AgeVerifierService through a data router, a test user and a clock moved by hand, and
 * counts in ended how often BlockedExpired is raised. A test publishes a configuration or an
 * account status, lets time pass and compares the block, the retries and the count. The verifier
 * is given no clock, so the one it makes for itself has to follow the TestClock.
 */
#include "platform/device/consent/AgeVerifier.h"

#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "contracts/player/Player.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class AgeVerifierTest : public testing::Test {
 protected:
  AgeVerifierTest() {
    verifier.BlockedExpired.Add([this] { ++ended; });
  }
  void Configure(std::int32_t retries) {
    const auto configuration = MakeRef<ServerConfiguration>();
    const auto validation = MakeRef<AgeValidation>();
    validation->AllowedRetries = retries;
    configuration->AgeValidation = validation;
    router->Publish<IConfiguration>(configuration);
  }
  void SetBlocked(bool blocked, double seconds = 0) {
    const auto status = MakeRef<AccountStatus>();
    status->Blocked = blocked;
    status->UnblockBy = clock.UtcNow() + TimeSpan::FromSeconds(seconds);
    router->Publish<IAccountStatus>(status);
  }
  void Pass(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }

  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<TestUser> user = MakeRef<TestUser>();
  AgeVerifierService verifier{nullptr, MakeRef<DeferredCallFactory>(), router, user};
  int ended = 0;
};

TEST_F(AgeVerifierTest, ABlockLastsUntilItsEnd) {
  EXPECT_FALSE(verifier.IsUserBlocked());
  SetBlocked(true, 90);
  // The limit arrives during the block and must not lift it. Once the block ends, 2 allowed
  // retries leave 3 remaining.
  Configure(2);
  Pass(89);
  EXPECT_TRUE(verifier.IsUserBlocked());
  EXPECT_EQ(verifier.BlockedExpiration(), TimeSpan::FromSeconds(1));
  Pass(1);
  EXPECT_EQ(verifier.RetriesRemaining(), 3);
  EXPECT_EQ(verifier.BlockedExpiration(), TimeSpan());
  EXPECT_EQ(ended, 1);

  // An end in the past is over at once: the event comes during the publishing, without any step of
  // the world.
  SetBlocked(true, -90);
  EXPECT_FALSE(verifier.IsUserBlocked());
  EXPECT_EQ(ended, 2);
}

TEST_F(AgeVerifierTest, AnotherStatusOrPlayerEndsItForGood) {
  SetBlocked(true, 90);
  SetBlocked(false);
  EXPECT_FALSE(verifier.IsUserBlocked());
  SetBlocked(true, 90);
  user->UserChanged.Raise(nullptr);
  EXPECT_FALSE(verifier.IsUserBlocked());
  EXPECT_EQ(ended, 2);
  // This goes past the old end at 90 seconds. The count stays 2, so the dropped block has left no
  // call behind.
  Pass(100);
  SetBlocked(false);
  EXPECT_EQ(ended, 2);
}

TEST_F(AgeVerifierTest, ABlockWithoutAnEndLasts) {
  const auto status = MakeRef<AccountStatus>();
  status->Blocked = true;
  router->Publish<IAccountStatus>(status);
  Pass(1e6);
  EXPECT_TRUE(verifier.IsUserBlocked());
  EXPECT_GT(verifier.BlockedExpiration(), TimeSpan());
  SetBlocked(false);
  EXPECT_EQ(ended, 1);
}

TEST_F(AgeVerifierTest, TheNextBlockMayBeginWhileOneEnds) {
  // Runs while the first block is ending and starts one of 90 seconds, which the one of 200 then
  // replaces. After 100 seconds the old end must not have lifted the new block.
  verifier.BlockedExpired.Add([this] {
    if (ended == 1) SetBlocked(true, 90);
  });
  SetBlocked(true, -1);
  SetBlocked(true, 200);
  Pass(100);
  EXPECT_TRUE(verifier.IsUserBlocked());
}

}  // namespace
}  // namespace Veltro
