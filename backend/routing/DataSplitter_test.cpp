/*
 * Publishes whole answers and compares the names of the parts that come out, in their order. The
 * fixture sets the splitter up on its router and then watches seven types; each arrival adds a
 * name, with "no " before it when the part is null. Parts empties the list, so each expectation
 * sees only what came since the last one.
 */
#include "backend/routing/DataSplitter.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/GameUpdateResponse.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/player/Player.h"
#include "contracts/progress/Level.h"
#include "contracts/progress/ProgressionMeter.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

class DataSplitterTest : public testing::Test {
 protected:
  DataSplitterTest() {
    // Set up before the watchers subscribe: this is why the parts of the settings are expected
    // ahead of "configuration" itself.
    DataSplitter::Instance().Setup(router);
    Watch<IPlayer>("player");
    Watch<Sequence<ILevel>>("levels");
    Watch<IConfiguration>("configuration");
    Watch<IFayeConfiguration>("faye");
    Watch<IIntercomIoConfiguration>("intercom");
    Watch<ITutorialConfiguration>("tutorial");
    Watch<IProgressionMeter>("meter");
  }

  template <class T>
  void Watch(const std::string& name) {
    router->Subscribe<T>(
        [this, name](const Ref<const T>& part) { parts.push_back(part ? name : "no " + name); });
  }
  std::vector<std::string> Parts() { return std::exchange(parts, {}); }

  Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  std::vector<std::string> parts;
};

TEST_F(DataSplitterTest, SplitsTheSettingsBeforeItGoesOnWithTheSession) {
  const auto settings = MakeRef<ServerConfiguration>();
  const auto session = MakeRef<InitData>();
  session->User = MakeRef<Player>();
  session->Settings = settings;
  session->Tutorial = MakeRef<TutorialConfiguration>();
  router->Publish<IInitData>(session);
  // Faye is null and stays unmentioned, while intercom and meter are told as absent. The levels
  // come although the test doesn't set them, so that member isn't null by default.
  EXPECT_THAT(Parts(),
              ElementsAre("player", "levels", "no intercom", "configuration", "tutorial", "no meter"));

  settings->Faye = MakeRef<FayeConfiguration>();
  settings->IntercomIo = MakeRef<IntercomIoConfiguration>();
  router->Publish<IInitData>(session);
  EXPECT_THAT(Parts(),
              ElementsAre("player", "levels", "faye", "intercom", "configuration", "tutorial", "no meter"));
}

TEST_F(DataSplitterTest, AnUpdateBringsMeterAndLevelsOnlyToWhomItWasAskedFor) {
  const auto update = MakeRef<GameUpdateResponse>();
  update->User = MakeRef<Player>();
  update->Levels = MakeList<Ref<ILevel>>({});
  router->Publish<IGameUpdate>(update);
  EXPECT_THAT(Parts(), ElementsAre("player"));
  update->IsProgressionMeterRequest = true;
  update->IsLevelsRequest = true;
  router->Publish<IGameUpdate>(update);
  // The meter was asked for and is null, which is told. The empty list of levels isn't null, so it
  // counts as a part.
  EXPECT_THAT(Parts(), ElementsAre("player", "no meter", "levels"));
}

TEST_F(DataSplitterTest, IsSetUpOnce) {
  DataSplitter::Instance().Setup(MakeRef<DataRouterService>());
  const auto placed = MakeRef<BetPlacedData>();
  placed->User = MakeRef<Player>();
  router->Publish<IBetPlacedData>(placed);
  // Both routers share their subscribers, so a second round of subscriptions would show as
  // "player" twice.
  EXPECT_THAT(Parts(), ElementsAre("player"));
}

}  // namespace
}  // namespace Veltro
