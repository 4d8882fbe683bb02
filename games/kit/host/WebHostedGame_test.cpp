/*
 * Plays games of a web page through the real host, with a local server and a test page in place of
 * the engine's. The fixture describes the game and writes each event of the host as a word into
 * one string. A test launches the page, lets it tell events, and compares the words, the host's
 * state and the calls that came back to the page. Launch has to come before the page can tell
 * anything, and Heard empties the string, so each check sees just what is new.
 */
#include <gmock/gmock.h>

#include "contracts/games/SelectedGame.h"
#include "games/engineclient/host/TestEnginePage.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/HostTest.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/kit/payloads/RoundPayloads.h"
#include "platform/context/ApplicationContext.h"
#include "platform/device/facts/TestDevice.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

// The whole way from the lobby's host of games to a page, and back.
class WebHostedGameTest : public HostTest {
 protected:
  // The manifest lies in the folder of frontend.js, under resources, and is served before any game
  // asks for it.
  WebHostedGameTest() {
    server.Serve("/canyon/resources/tovian_manifest.json", [](const ServerRequest&) {
      return ServerAnswer{.Body = R"({"manifest": {"name": "canyon", "version": "3.1"}})"};
    });
    const auto app = MakeRef<ApplicationContext>();
    app->SetDevice(MakeRef<TestDevice>(Text(), 1.6f));
    lobby->Context->Register<IApplicationContext>(ServiceType::Public, app);

    // The provider is entered twice, by type in the game's configuration and by name in the
    // selected game.
    const auto engine = MakeRef<Configuration::Provider>();
    engine->Type = ProviderType::Halden;
    game->Provider = engine;
    const auto provider = MakeRef<DataContracts::Provider>();
    provider->Name = "halden";
    selected.Provider = provider;
    const auto data = MakeRef<HaldenData>();
    data->HaldenUrl = server.Url("/canyon/frontend.js");
    data->ServerHost = server.Url("/gs");
    data->PlatformAccountId = "11";
    data->GameId = "102";
    data->GameSessionId = "s1";
    selected.HaldenData = data;

    // Takes any arguments, so one handler fits events with different payloads. Each word ends with
    // a space, which keeps the order of the events readable in one string.
    const auto hear = [this](const char* what) { return [=, this](const auto&...) { heard += what; }; };
    host->Loaded.Add(&listener, hear("loaded "));
    host->PlayStarted.Add(&listener, hear("playing "));
    host->RoundStarted.Add(&listener, hear("round "));
    host->RoundEnded.Add(&listener, hear("booked "));
    host->WaitingForLobby.Add(&listener, hear("shown "));
    host->PlayEnded.Add(&listener, hear("idle "));
    host->BalanceInsufficient.Add(&listener, hear("poor "));
    host->Error.Add(&listener, hear("error "));
    host->Destroyed.Add(&listener, hear("gone "));
  }

  // The session goes in first, then the game is created, here with null. The page opens some steps
  // later, so the world is stepped until it is there and then its load is awaited.
  void Launch() {
    host->StartGame(SelectedSession());
    host->CreateGame(nullptr);
    Lumen::StepUntil([this] { return page.IsOpen(); });
    page.WaitForLoad();
  }
  // Returns the words since the last call and leaves the string empty.
  std::string Heard() { return std::exchange(heard, {}); }

  Server server;
  TestEnginePage page;
  const Lumen::Handle<PlwPavexModel> host = Get<PlwPavexModel>();
  Tracked listener;
  std::string heard;
};

TEST_F(WebHostedGameTest, ARoundIsPlayedLikeThoseOfOtherGames) {
  // Set before the launch, because the page's address carries the balance.
  Get<TestWallet>()->Server.SetValue(1000);
  Launch();
  EXPECT_THAT(page.Addresses, ElementsAre(HasSubstr("&balance=1000&")));
  page.Tell("loaded", R"({"success":true})");
  EXPECT_EQ(Heard(), "loaded ");
  EXPECT_EQ(host->CurrentLoadingStatus().Value(), LoadingStatus::Complete);
  // Clears away the calls made while loading, so that the list below holds those of the round
  // alone.
  page.TakeCalls();

  page.Tell("playStarted");
  page.Tell("roundStarted", R"({"wager":100})");
  EXPECT_TRUE(host->CurrentGameState()->IsPlaying());
  // The balance after the round: 1000 less the wager of 100 plus the win of 250 makes 1150. The
  // page reports it before the round has ended.
  page.Tell("serverResponse", R"({"api":"process_spin","data":{"body":{"user":{"balance":1150}}}})");
  Get<TestWallet>()->Server.SetValue(1150);
  page.Tell("roundEnded", R"({"wager":100,"win":250})");
  EXPECT_EQ(host->CurrentGameWin(), 250);
  page.Tell("roundPresented");
  EXPECT_EQ(Heard(), "playing round booked shown ");
  host->StopWaitingForLobby();
  page.Tell("playEnded");
  EXPECT_EQ(Heard(), "idle ");
  Lumen::World::Step(.02);
  // The page is disabled for the round and enabled after it, and is told the balance of 1150 after
  // each of the two.
  EXPECT_THAT(page.Calls, ElementsAre(EndsWith("setEnabled(0)"), EndsWith("updateBalance(1150)"),
                                      EndsWith("setEnabled(1)"), EndsWith("updateBalance(1150)")));

  page.Tell("stakeChanged", R"({"stake":20})");
  EXPECT_EQ(host->CurrentBet()->TotalBet(), 20);
  page.Tell("autoPlayToggled", R"({"enabled":true})");
  EXPECT_TRUE(host->CurrentGameState()->IsAutoPlaying());
  page.Tell("balanceInsufficient", R"({"balance":10,"stake":100})");
  EXPECT_EQ(Heard(), "poor ");
}

// The round's start and end come between the recovery's events, before playStarted. The host
// passes them on in that order and doesn't wait for play to begin.
TEST_F(WebHostedGameTest, ARoundThatWasCutOffIsShownAgain) {
  Launch();
  page.Tell("recoveryStarted");
  EXPECT_EQ(host->CurrentLoadingStatus().Value(), LoadingStatus::RecoveryEntered);
  page.Tell("loaded", R"({"success":true})");
  page.Tell("roundStarted", R"({"wager":100})");
  page.Tell("roundEnded", R"({"wager":100,"win":250})");
  page.Tell("recoveryEnded", R"({"success":true})");
  EXPECT_EQ(host->CurrentLoadingStatus().Value(), LoadingStatus::RecoveryComplete);
  for (const char* event : {"playStarted", "roundPresented", "playEnded"}) page.Tell(event);
  EXPECT_EQ(Heard(), "loaded round booked playing shown idle ");
}

TEST_F(WebHostedGameTest, AfterAnErrorTheNextGameWorks) {
  // Twice, so that the second game also starts after a crash and crashes itself.
  for (int i = 0; i < 2; ++i) {
    Launch();
    page.Tell("loaded", R"({"success":true})");
    page.Tell("playStarted");
    page.Fail("The page has crashed");
    EXPECT_EQ(Heard(), "loaded playing error ");
    // The error is heard at once, but the game is gone only after some steps. The comparison is
    // exact, so it needs the string emptied by the check above.
    Lumen::StepUntil([this] { return heard == "gone "; });
    EXPECT_FALSE(page.IsOpen());
    // Drops "gone ", or the next pass would find it in front of its own words.
    Heard();
  }
  Launch();
  // Without "success" the event counts as a failure to load.
  page.Tell("loaded", "{}");
  EXPECT_EQ(Heard(), "error ") << "it doesn't say that it has loaded";
}

TEST_F(WebHostedGameTest, AnAppThatStartsAnewClosesThePage) {
  Launch();
  host->Reset();
  Lumen::StepUntil([this] { return !page.IsOpen(); });
  Launch();
  page.Tell("loaded", R"({"success":true})");
  // Just the end is compared, as the reset may have left words of its own before it.
  EXPECT_THAT(Heard(), EndsWith("loaded "));
}

}  // namespace
}  // namespace Veltro
