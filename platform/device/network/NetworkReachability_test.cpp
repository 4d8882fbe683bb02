/*
 * Runs the real pinger against a local server on a test clock and checks when it asks and what it
 * tells. The fixture writes each event into one string, "v" for verified and "c" for changed, with
 * "+" or "-" for the result, so a single comparison covers both the events and their order.
 */
#include "platform/device/network/NetworkReachability.h"

#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "platform/device/network/Reachability.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

class NetworkReachabilityTest : public testing::Test {
 protected:
  NetworkReachabilityTest() {
    server.Serve("/*", [](const ServerRequest&) { return ServerAnswer{.Body = "OK"}; });
    // The pinger is shared by the process, so its scheduler and address are set anew for each
    // test, and before the network is made, whose constructor pings at once.
    PingConnectivity::Instance().Scheduler = Scheduler::Instance();
    NetworkConnectivity::SetUrl(server.Url("/ping"));
    network = MakeRef<NetworkReachability>(router, MakeRef<DeferredCallFactory>(), MakeRef<Reachability>());
    network->ReachabilityHasVerified.Add([this](bool isReachable) { told += isReachable ? "v+" : "v-"; });
    network->ReachabilityChanged.Add([this](bool isReachable) { told += isReachable ? "c+" : "c-"; });
  }
  std::string NextTold() {
    Lumen::StepUntil([this] { return !told.empty(); });
    return std::exchange(told, {});
  }
  void Pass(double seconds) {
    // The clock jumps first; the frames after it let the calls that are now due run and their
    // answers arrive.
    clock.Advance(TimeSpan::FromSeconds(seconds));
    for (int i = 0; i < 10; ++i) Lumen::World::Step(0.02);
  }

  TestClock clock;
  Server server;
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  Ref<NetworkReachability> network;
  std::string told;
};

TEST_F(NetworkReachabilityTest, AsksEveryTenSecondsAndTellsChanges) {
  EXPECT_FALSE(network->IsInternetReachable());
  EXPECT_EQ(NextTold(), "v+c+");
  EXPECT_TRUE(network->IsInternetReachable());
  Pass(9);
  EXPECT_EQ(server.Requests("/ping").size(), 1u);
  // Any answer isn't enough: this body counts as not reachable.
  server.AnswerNext("/ping", {.Body = "maintenance"});
  Pass(1);
  EXPECT_EQ(NextTold(), "v-c-");
  EXPECT_FALSE(network->IsInternetReachable());
  // After a failed ping one second is enough for the next, not ten.
  Pass(1);
  EXPECT_EQ(NextTold(), "v+c+");

  const auto configuration = MakeRef<ServerConfiguration>();
  router->Publish<IConfiguration>(configuration);
  EXPECT_EQ(NetworkConnectivity::Url(), server.Url("/ping"));
  configuration->PingUrl = server.Url("/other");
  router->Publish<IConfiguration>(configuration);
  // The clock stands at 9 + 1 + 1 = 11 seconds here, and 8 + 1 more reach 20, when the second
  // regular ping after the first is due. It goes to the new address.
  Pass(8);
  Pass(1);
  EXPECT_EQ(NextTold(), "v+");
  EXPECT_EQ(server.Requests("/other").size(), 1u);
}

TEST_F(NetworkReachabilityTest, ItsPingsEndWithIt) {
  NextTold();
  Pass(1);
  network = nullptr;
  Pass(60);
  EXPECT_EQ(server.Requests("/ping").size(), 1u);
}

}  // namespace
}  // namespace Veltro
