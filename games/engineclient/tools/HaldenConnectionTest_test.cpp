#include "games/engineclient/tools/HaldenConnectionTest.h"

#include <gmock/gmock.h>

#include "core/log/LogTargets.h"
#include "core/log/Logger.h"
#include "games/engineclient/host/HaldenConnection.h"
#include "games/engineclient/host/TestEnginePage.h"
#include "games/engineclient/render/RenderStage.h"
#include "lumen/device/Facts.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/TestLog.h"
#include "lumen/ui/TestFinger.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

class TestHarnessTest : public testing::Test {
 protected:
  TestHarnessTest() {
    Lumen::Screen::Open(1280, 800, false);
    Lumen::Facts::SetDeviceModel("Pad 7");
    server.Serve("/game/resources/tovian_manifest.json", [](const ServerRequest&) {
      return ServerAnswer{.Body = R"({"manifest": {"name": "canyon", "version": "3.1", "platforms": []}})"};
    });
  }

  static Ref<IHaldenConnection> Setup(bool testMode = true) {
    return TovianNativeFactory::Setup(Lumen::RuntimePlatform::Android, testMode);
  }

  const Lumen::TestFolders folders;
  Server server;
  TestEnginePage page;
  Lumen::TestFinger finger;
};

TEST_F(TestHarnessTest, TheAddressFollowsThePreferences) {
  const struct {
    std::string Server;
    std::string Environment;
    std::string Address;
  } cases[] = {
      {"", "", "http://:3000/env-local/tools/test-harness/index.html?envName=local&"},
      {"10.0.0.7", "", "http://10.0.0.7:3000/env-local/"},
      {"10.0.0.7:8080", "blue", "http://10.0.0.7:8080/env-blue/tools/test-harness/index.html?envName=blue&"},
  };
  for (const auto& [server, environment, address] : cases) {
    Lumen::Preferences::SetText("TestHarnessIP", server);
    Lumen::Preferences::SetText("EnvId", environment);
    EXPECT_THAT(HaldenConnectionTest::GenerateConnectString({}), StartsWith(address));
  }
}

TEST_F(TestHarnessTest, TheAddressTellsOfTheDevice) {
  Lumen::Preferences::SetText("PavexVersion", "4.2");
  const std::string name = "Pad 7-" + Lumen::Facts::Address();
  const std::string& system = Lumen::Facts::OperatingSystem();
  EXPECT_THAT(
      HaldenConnectionTest::GenerateConnectString({5, 10, 1200, 700}),
      HasSubstr("&agentName=" + name + "&browser=1.0.0.0&browserVersion=4.2&name=" + name +
                "&os=Android&osVersion=" + system.substr(system.rfind(' ') + 1) +
                "&type=Tablet&client_type=Android&device_type=tablet&gameWidth=1200&gameHeight=700&gameX=5"
                "&gameY=10&runtime_device=&deviceModelPad 7"));
  Lumen::Screen::Open(2400, 1080, false);
  EXPECT_THAT(HaldenConnectionTest::GenerateConnectString({}), HasSubstr("&type=Phone&"));
}

TEST_F(TestHarnessTest, TheHostHasOneConnection) {
  const auto host = [] { return Lumen::World::FindRoot(TovianNativeFactory::ROOT_NAME); };
  const auto usual = Setup(false);
  const auto test = Setup();
  EXPECT_EQ(usual->MessageFromLobby("pavexVersion", ""), HaldenConnection::FALSE_RETURN);
  EXPECT_EQ(test->MessageFromLobby("pavexVersion", ""), R"({"r":"1.0.0.0"})");
  EXPECT_EQ(Setup().Get(), test.Get());
  EXPECT_EQ(host()->GetAll<IHaldenConnection>().size(), 1);
  EXPECT_NE(Setup(false).Get(), test.Get());
  EXPECT_EQ(host()->GetAll<IHaldenConnection>().size(), 1);
  EXPECT_TRUE(TovianNativeFactory::Destroy());
}

TEST_F(TestHarnessTest, AGameInTheFrameOfThePage) {
  const auto connection = Setup();
  Lumen::World::Step(.02);
  finger.Tap({50, 750});
  page.WaitForLoad();
  EXPECT_THAT(page.Addresses, ElementsAre(HasSubstr("&gameWidth=1280&gameHeight=800&gameX=0&gameY=0&")));
  EXPECT_THAT(page.Addresses[0], testing::EndsWith("&deviceModelPad%207"));
  EXPECT_THAT(page.TakeCalls(), IsEmpty()) << "the game hasn't got the press";

  page.Tell("preloadAssets", Format(R"({"serverurl": "{0}"})", server.Url("/game")));
  Lumen::StepUntil([&] { return !page.Calls.empty(); });
  EXPECT_THAT(page.TakeCalls(), ElementsAre(R"(window.lobby.preloadAssetCallback("{}"))"));
  EXPECT_TRUE(exists(folders.Root() / "persistent/game_cache"));

  page.Tell("loaded", R"({"success": true})");
  page.Post(TestMessage().Text(4, 0xffffffff, {100, 100}, {""}).Text());
  EXPECT_TRUE(TovianObjects::Instance()->Text2dObjects.contains(4));
  finger.Tap({640, 400});
  const std::string frame = R"(document.children[0].getElementsByTagName("iframe")[0].contentWindow)";
  EXPECT_THAT(page.TakeCalls(), ElementsAre(frame + ".halden.Game.gameClient.userInput.onMouseClick("
                                                    "{ buttonState: 0, position: { x:840, y:525 } })",
                                            frame + ".halden.Game.gameClient.userInput.onMouseClick("
                                                    "{ buttonState: 1, position: { x:840, y:525 } })"));

  EXPECT_EQ(connection->MessageFromLobby("destroyGame", ""), "");
  EXPECT_FALSE(page.IsOpen());
  EXPECT_FALSE(TovianNativeFactory::Destroy()) << "the host has gone with the game";
  EXPECT_EQ(connection->MessageFromLobby("createGame", "{}"), "");
}

TEST_F(TestHarnessTest, TheButtonStartsTheGameAnew) {
  Setup();
  Lumen::World::Step(.02);
  const auto play = [&] {
    finger.Tap({50, 750});
    page.WaitForLoad();
    page.TakeCalls();
    page.Tell("preloadAssets", Format(R"({"serverurl": "{0}"})", server.Url("/game")));
    Lumen::StepUntil([&] { return !page.Calls.empty(); });
    page.Tell("loaded", R"({"success": true})");
  };
  play();
  page.Post(TestMessage().Text(4, 0xffffffff, {100, 100}, {""}).Text());
  EXPECT_TRUE(TovianObjects::Instance()->Text2dObjects.contains(4));
  play();
  EXPECT_FALSE(TovianObjects::Instance()->Text2dObjects.contains(4));
}

TEST_F(TestHarnessTest, WithoutItsServerTheLogTells) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  Setup();
  Lumen::World::Step(.02);
  finger.Tap({50, 750});
  page.WaitForLoad(404);
  EXPECT_THAT(log, Contains(HasSubstr("The test page's server answers 404")));
}

}  // namespace
}  // namespace Veltro
