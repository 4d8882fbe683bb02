/*
 * Runs the pinger against a test server, with a test clock and frames stepped by hand. The
 * handlers of both events record what they get, so a test can wait for a number of verdicts and
 * then compare their order.
 */
#include "backend/transport/PingConnectivity.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Clock.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::SizeIs;
using enum NetworkReachabilityState;

class PingConnectivityTest : public testing::Test {
 protected:
  PingConnectivityTest() {
    // The pinger looks for "OK" in capitals, so this default answer means not reachable.
    server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Body = "ok"}; });
    pinger.PingUrl = server.Url("/ping");
    pinger.OnReachabilityStatusHasVerified.Add([this](auto state) { verified.push_back(state); });
    pinger.OnReachabilityStatusDidChange.Add([this](auto state) { changes.push_back(state); });
  }
  void AwaitPings(std::size_t count) {
    Lumen::StepUntil([&] { return verified.size() >= count; });
  }

  TestClock clock;
  Server server;
  PingConnectivity& pinger = PingConnectivity::Instance();
  std::vector<NetworkReachabilityState> verified;
  std::vector<NetworkReachabilityState> changes;
};

TEST_F(PingConnectivityTest, AsksOnceASecondUntilTheAnswerIsOk) {
  EXPECT_THROW(pinger.NetworkIsDown(), ArgumentException);
  pinger.Scheduler = Scheduler::Instance();
  for (int i = 0; i < 10; ++i) pinger.NetworkIsDown();
  AwaitPings(1);
  // Together with the 0.1 below this makes the full second of BackoffPeriod; until then no second
  // ping goes out.
  clock.Advance(TimeSpan::FromSeconds(0.9));
  for (int i = 0; i < 10; ++i) Lumen::World::Step(0.02);
  EXPECT_THAT(server.Requests("/ping"), SizeIs(1));
  clock.SetUtcNow(DateTime::Of(2001, 1, 1));  // which must not hold it up

  clock.Advance(TimeSpan::FromSeconds(0.1));
  server.AnswerNext("/ping", {.Body = "It is OK"});
  AwaitPings(2);
  // Takes the loop past its wait, where it finds the backend reachable and clears its flag.
  // Without that the next NetworkIsDown would return at once.
  clock.Advance(TimeSpan::FromSeconds(10));
  for (int i = 0; i < 10; ++i) Lumen::World::Step(0.02);
  EXPECT_THAT(server.Requests("/ping"), SizeIs(2));

  server.AnswerNext("/ping", {.Body = "OK"});
  pinger.NetworkIsDown();
  AwaitPings(3);
  EXPECT_THAT(verified, ElementsAre(NotReachable, Reachable, Reachable));
  // The second Reachable in a row was verified but changed nothing.
  EXPECT_THAT(changes, ElementsAre(NotReachable, Reachable));
}

TEST_F(PingConnectivityTest, TheLastPingBeforeAShutdownStillCounts) {
  pinger.Scheduler = Scheduler::Instance();
  server.CutNext("/ping");
  pinger.NetworkIsDown();
  // Only ends the loop: the callbacks of the ping already sent still record its failure.
  pinger.Shutdown();
  AwaitPings(1);
  clock.Advance(TimeSpan::FromSeconds(10));
  for (int i = 0; i < 10; ++i) Lumen::World::Step(0.02);
  EXPECT_THAT(verified, ElementsAre(NotReachable));
  EXPECT_THAT(server.Requests("/ping"), SizeIs(1));
}

}  // namespace
}  // namespace Veltro
