/*
 * Switches the test network off and on and checks that the loss view and the error model's flag
 * agree at each step. It also covers a watcher that is disabled during a loss and one that starts
 * when the network has already gone.
 */
#include "framework/app/watchers/NetworkStatusWatcher.h"

#include <gtest/gtest.h>

#include "backend/transport/PingConnectivity.h"
#include "framework/app/TestModels.h"

namespace Veltro {
namespace {

class NetworkStatusWatcherTest : public testing::Test {
 protected:
  Lumen::Handle<NetworkStatusWatcher> Watch() {
    Lumen::Making making;
    const auto watcher = making.Add("Watcher").Add<NetworkStatusWatcher>();
    watcher->Prefab = MakeRef<Lumen::Template>("Loss.prefab", KeptJson::Parse(R"({"name": "Loss"})"));
    watcher->Parent = layer;
    return watcher;
  }
  // On the screen as for the keys.
  bool IsShown() const {
    // Exactly one child is expected, so a second view on top of the first would fail too.
    const bool isShown = layer->ChildCount() == 1;
    EXPECT_EQ(errors->IsDisplayingNetworkLoss().Value(), isShown);
    return isShown;
  }

  const Lumen::Handle<Lumen::Object> layer = Lumen::Object::Make("Network");
  const Lumen::Handle<TestModels> models = Lumen::Object::Make("Models")->Add<TestModels>();
  const Lumen::Handle<IErrorModel> errors = models->Get<IErrorModel>();
};

TEST_F(NetworkStatusWatcherTest, ShowsTheLossUntilTheNetworkIsBack) {
  const auto watcher = Watch();
  EXPECT_FALSE(IsShown());
  // The second round proves that a destroyed view doesn't keep the next one from appearing.
  for (int loss = 0; loss < 2; ++loss) {
    models->Network->Set(false);
    EXPECT_TRUE(IsShown());
    models->Network->Set(true);
    EXPECT_FALSE(IsShown());
  }
  models->Network->Set(false);
  watcher->SetEnabled(false);
  EXPECT_FALSE(IsShown());  // or nobody would take it away
}

TEST_F(NetworkStatusWatcherTest, KnowsOfALossFromBeforeItsTime) {
  PingConnectivity::Instance().SetNetworkReachableStatus(NetworkReachabilityState::NotReachable);
  Watch();
  EXPECT_TRUE(IsShown());
  // The event repeats a loss already shown at the start, and the layer must still hold a single
  // view.
  models->Network->Set(false);
  EXPECT_TRUE(IsShown());
}

}  // namespace
}  // namespace Veltro
