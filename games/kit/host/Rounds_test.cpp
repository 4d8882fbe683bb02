/*
 * Plays whole rounds through a real kit game, the host and the backend client against the
 * sandbox's server, with the test speaking as the engine. The engine's messages go in as JSON, the
 * server's answers come back as the clock is stepped, and the tests compare events, balances,
 * engine calls and the requests received. A round must be reported as started, ended and
 * presented, with the answer awaited after its end.
 */
#include <gmock/gmock.h>

#include "contracts/player/Player.h"
#include "games/kit/game/PavexGame.h"
#include "games/kit/host/HostTest.h"
#include "games/kit/native/TestPlatform.h"
#include "platform/context/TestSession.h"
#include "sandbox/services/BackendServer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* SpinPath = "/api/process_spin";
const auto Answers = std::filesystem::absolute("sandbox/content/backend");  // tests work in other folders

// A game of the kit whose engine is the test, with everything between it and the sandbox's backend. The
// player has 1000 coins.
class RoundsTest : public HostTest {
 protected:
  RoundsTest() {
    lobby->Context->Router()->Subscribe<IPlayer>(
        &listener, [this](const Ref<IPlayer>& player) { wallet->Server.SetValue(player->Balance); });
    OpenSession(*lobby->Context, server, clock);
    backend.Change([](BackendWorld& world) { world.Accounts[0].Balance = 1000; });
    wallet->Display.SetValue(1000);

    host->Error.Add(&listener, [this](const auto& error) { heard.push_back(Format("{0}", error->Code)); });
    host->RoundStarted.Add(&listener, [this](const auto&) { heard.emplace_back("started"); });
    host->RoundEnded.Add(&listener, [this](const auto&) { heard.emplace_back("ended"); });
    // Takes the screen's part: it copies the server's balance to the display and releases the host
    // at once, so a round can finish within the test.
    host->WaitingForLobby.Add(&listener, [this] {  // as the screen does
      heard.emplace_back("waits");
      wallet->Display.SetValue(wallet->Server.Value());
      host->StopWaitingForLobby();
    });

    host->StartGame(SelectedSession());
    host->CreateGame(MakeRef<PavexGame>(*host, PavexVersion::Pavex16, nullptr, engine));
    Lumen::World::Step(0.02);
    // Drops the calls made while the game was set up, so that tests compare just those of the
    // round.
    engine->Calls.clear();
  }

  void StartRound() {
    engine->Tell("roundStarted", R"({"wager": 100, "extra": {"z": 1, "a": 2}, "token": "7", "signature": "s",
                                     "pavex_session_id": "p"})");
  }
  void EndRound() {
    engine->Tell("roundEnded",
                 R"({"wager": 100, "win": 250, "token": "8", "signature": "s", "pavex_session_id": "p"})");
  }
  // Steps time until one more event is heard than at the time of the call, so it must be called
  // before the answer has been handled.
  void AwaitAnswer() {
    const std::size_t before = heard.size();
    Lumen::StepInTime(clock, [&] { return heard.size() > before; });
  }

  TestClock clock;
  Server server;
  // Built on the server, which therefore has to be declared before it.
  BackendServer backend{server, Answers, folders.Root() / "players.json"};
  const Lumen::Handle<PlwPavexModel> host = Get<PlwPavexModel>();
  const Lumen::Handle<TestWallet> wallet = Get<TestWallet>();
  const Ref<TestPlatform> engine = MakeRef<TestPlatform>();
  Tracked listener;
  std::vector<std::string> heard;
};

TEST_F(RoundsTest, ARoundCostsOneCall) {
  StartRound();
  EXPECT_EQ(wallet->Display.Value(), 900);
  // A second passes without a request: the bet is held until the round ends.
  for (int i = 0; i < 10; ++i) Lumen::World::Step(0.1);
  EXPECT_THAT(server.Requests(SpinPath), IsEmpty());
  EndRound();
  AwaitAnswer();
  // The answer already includes the win, but the display stays at 900 until the round has been
  // presented.
  EXPECT_EQ(wallet->Display.Value(), 900);
  engine->Tell("roundPresented", "{}");
  Lumen::World::Step(0.02);

  EXPECT_THAT(heard, ElementsAre("started", "ended", "waits"));
  // 1000 - 100 + 250.
  EXPECT_EQ(wallet->Display.Value(), 1150);
  EXPECT_THAT(engine->Calls, ElementsAre("setEnabled [false]", "setBalance [1150]", "setEnabled [true]",
                                         "clearRecoveryData ", "setBalance [1150]"));
  const auto requests = server.Requests(SpinPath);
  ASSERT_EQ(requests.size(), 1);
  // Bet and settlement travel in one request, each with its own token, 7 and 8. The compared text
  // has its keys in alphabetical order, unlike the engine's message, where z came before a.
  EXPECT_EQ(
      KeptJson::Parse(requests[0].Body)->Compact(),
      R"({"game_id":101,"place_bet_pavex_params":{"extra":{"a":2,"z":1},"pavex_session_id":"p",)"
      R"("signature":"s","token":"7","wager":100},"settle_bet_pavex_params":{"pavex_session_id":"p",)"
      R"("signature":"s","token":"8","wager":100,"win":250},"use_free_spin_items":false,"user_id":"11"})");
}

TEST_F(RoundsTest, ARefusedSpinIsNoRound) {
  // The refusal replaces the sandbox's usual answer. Neither a start nor an end is heard, and
  // presenting the round afterwards doesn't make the host wait.
  server.Serve(SpinPath, [](const ServerRequest&) {
    return ServerAnswer{.Status = 403, .Body = "Insufficient Balance"};
  });
  StartRound();
  EndRound();
  AwaitAnswer();
  engine->Tell("roundPresented", "{}");
  Lumen::World::Step(0.02);
  EXPECT_THAT(heard, ElementsAre("5018", "5009"));
}

TEST_F(RoundsTest, ASpinWhoseAnswerIsLostIsBookedOnce) {
  // The first answer is lost, so the request is sent a second time. The balance shows that it was
  // booked once: a second booking would give 1300 instead of 1150.
  server.CutNext(SpinPath);
  StartRound();
  EndRound();
  AwaitAnswer();
  EXPECT_THAT(heard, ElementsAre("started", "ended"));
  EXPECT_EQ(server.Requests(SpinPath).size(), 2);
  EXPECT_EQ(wallet->Server.Value(), 1150);
}

}  // namespace
}  // namespace Veltro
