/*
 * Plays a web-hosted game through the backend's requests as its page would: select the game, take
 * the session, spin, ask for the state, report a round as seen. The fixture builds a small folder
 * of game files on disk, and tests preset the reel stops where they need to know the wins
 * beforehand. Covered are repeats, restarts, free spins, refusals and what the back office may
 * show.
 */
#include "sandbox/services/world/GameServer.h"

#include <gmock/gmock.h>

#include <fstream>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/Signature.h"
#include "sandbox/services/TestAccountForm.h"
#include "sandbox/services/world/Levels.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

class GameServerTest : public BackendTest {
 protected:
  GameServerTest() {
    create_directories(game / "resources/android");
    copy_file("sandbox/content/engine/copper_canyon/game.json", game / "game.json");
    // The page's address holds the first eight digits of this file's signature. For the text abc
    // that is ba7816bf, which a test below expects.
    std::ofstream(game / "resources/android/main.tovian.tgz") << "abc";
    FindFiles();
    Ask("/api/install", Install);
    Select();
  }
  ~GameServerTest() override { remove_all(files); }

  // A restart brings a world without this folder, so a test that goes on playing has to call it
  // again.
  void FindFiles() {
    backend->Change([this](BackendWorld& world) { world.Files = files; });
  }
  // What a page of the game is started with.
  KeptJson Select() {
    const KeptJson answer = KeptJson::Parse(Ask("/api/select_game", Token() + "&id=2"));
    const JsonValue data = (*answer)["game_configuration"]["halden_data"];
    session = data.TextOf("game_session_id");
    return KeptJson::Parse(data.Compact());
  }
  std::string AskGame(const char* path, const std::string& members = "", int gameId = 102) {
    const std::string names = Format(R"({"session": "{0}", "game_id": "{1}")", session, gameId);
    return Ask(std::string("/gs/") + path, names + members + "}", "application/json");
  }
  std::string Spin(const std::string& round, int stake = 100) {
    return AskGame("spin", Format(R"(, "round": "{0}", "stake": {1})", round, stake));
  }
  void SetStops(std::vector<std::int64_t> stops) {
    backend->Change([&](BackendWorld& world) { world.Keep<GameServerRules>().NextStops = std::move(stops); });
  }

  const std::filesystem::path files = file.native() + ".files";
  const std::filesystem::path game = files / "engine/copper_canyon";
  // All reels at stop 0 pay 250 on a stake of 100, which takes the starting 100,000 coins to
  // 100,150.
  const std::string won = R"("round":{"id":"r1","stake":100,"spins":[[0,0,0,0,0]],"win":250})";
  std::string session;

  static constexpr const char* Resting = R"({"speed":1,"language":"en"})";
};

TEST_F(GameServerTest, TellsTheAppWhereThePageIs) {
  const KeptJson data = Select();
  EXPECT_EQ(
      data->Compact(),
      Format(R"({"halden_url":"{0}/files/engine/copper_canyon@ba7816bf/frontend.js",)"
             R"("server_host":"{0}/gs","platform_account_id":"11","game_id":"102","game_session_id":"{1}"})",
             server.Url(), session));
  EXPECT_THAT(Ask("/api/select_game", Token() + "&id=6"), Not(HasSubstr("halden_data")));
}

TEST_F(GameServerTest, TellsThePageThePlayersLanguage) {
  Ask("/api/init", "language=fr-fr&" + Token());
  EXPECT_EQ(AskGame("state"), R"({"speed":1,"language":"fr"})");
}

TEST_F(GameServerTest, TheBackOfficeLeavesTheSessionAlone) {
  const TestAccountForm form(server.Port());
  const std::string shown = form.Text();
  EXPECT_THAT(shown, Not(HasSubstr(session)));
  // The form doesn't show the session, and saving it without one must not wipe what the account
  // keeps.
  form.Save(Replace(shown, "Player 1", "Ann"));
  EXPECT_EQ(Account(0).Name, "Ann");
  EXPECT_EQ(AskGame("state"), Resting) << "and the game goes on";
}

TEST_F(GameServerTest, ARoundIsBookedOnceAndKeptUntilItWasSeen) {
  EXPECT_EQ(AskGame("state"), Resting);
  SetStops({0, 0, 0, 0, 0});
  const std::string first = Spin("r1");
  EXPECT_THAT(first, AllOf(HasSubstr(R"("balance":100150,)"), HasSubstr(won), Not(HasSubstr("api_token"))));

  Restart();
  FindFiles();
  // The same round id after a restart gives the same answer and moves no coins, so a page can ask
  // again when it got no reply.
  EXPECT_EQ(Spin("r1"), first);
  EXPECT_EQ(Account(0).Balance, 100'150);
  Select();  // with a new page
  EXPECT_EQ(AskGame("state"), R"({"speed":1,"language":"en",)" + won + "}");
  EXPECT_EQ(AskGame("state", "", 105), Resting);
  AskGame("seen", R"(, "round": "r0")");
  EXPECT_THAT(AskGame("state"), HasSubstr(won));
  EXPECT_EQ(AskGame("seen", R"(, "round": "r1")"), "{}");
  EXPECT_EQ(AskGame("state"), Resting);

  const std::string kept = BackendWorld::TextOf(Account(0));
  // Reporting a round of an unknown game must not add an entry to the account.
  AskGame("seen", R"(, "round": "r1")", 999);
  EXPECT_EQ(BackendWorld::TextOf(Account(0)), kept) << "of a game that nobody knows";
}

TEST_F(GameServerTest, FreeSpinsBelongToTheirRound) {
  std::vector<std::string> tournaments;
  clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));
  backend->Pushed().Add([&](const std::string&, const JsonValue& message) {
    if (message.TextOf("event") == "tournament_contribution_result") {
      tournaments.push_back(message.TextOf("contribution"));
    }
  });
  // The first five stops win 100 and ten free spins. The zeros added by resize serve those, so
  // that each of the 11 spins has its set of five. Each free spin pays 250 * 500 / 100 = 1,250.
  std::vector<std::int64_t> stops{11, 18, 15, 0, 0};
  stops.resize(5 * 11);
  SetStops(stops);
  const KeptJson answer = KeptJson::Parse(Spin("r1", 500));
  EXPECT_EQ((*answer)["round"]["spins"].Size(), 11);
  EXPECT_EQ((*answer)["round"]["win"].AsInt(), 100 + 10 * 1250);
  EXPECT_EQ((*answer)["user"]["balance"].AsInt(), 100'000 - 500 + 100 + 10 * 1250);
  // Experience and the tournament count the single stake of 500, not eleven of them.
  EXPECT_EQ(Account(0).Keep<LevelsCorner>().Xp, 500);
  EXPECT_THAT(tournaments, testing::ElementsAre("5"));
}

// The advertising network may tell of a video again after many rounds.
TEST_F(GameServerTest, RoundsLeaveOtherAnswersAlone) {
  // The first video pays 1,500. Twenty-five rounds later the same id is sent again and must pay
  // nothing, so rounds may not crowd out what is remembered of other calls.
  const auto watch = [&] {
    Ask("/adverts/watched", "user=11&id=video&signature=" + EscapeUrl(SignatureOf("11/video")));
    return Account(0).Balance;
  };
  EXPECT_EQ(watch(), 101'500);
  for (int round = 0; round < 25; ++round) Spin(Format("r{0}", round));
  const std::int64_t balance = Account(0).Balance;
  EXPECT_EQ(watch(), balance);
}

TEST_F(GameServerTest, RefusesWhatCannotBePlayed) {
  const auto expectRefusal = [&](const std::string& answer, int code) {
    EXPECT_THAT(answer, HasSubstr(Format(R"({"code":{0},)", code)));
  };
  // One coin short for a stake of 500 but enough for 101, so the codes that follow come from the
  // stake and not from the balance.
  backend->Change([](BackendWorld& world) { world.Accounts[0].Balance = 499; });
  expectRefusal(Spin("r1", 500), 4005);
  for (const int stake : {0, -100, 101}) expectRefusal(Spin("r1", stake), 4001);
  for (const int gameId : {101, 999}) {
    expectRefusal(AskGame("spin", R"(, "round": "r1", "stake": 100)", gameId), 11);
  }
  EXPECT_EQ(AskGame("state"), Resting);
  EXPECT_EQ(Account(0).Balance, 499);

  // Neither an empty session nor the one before the latest stands for a player.
  const std::string earlier = std::exchange(session, "");
  expectRefusal(AskGame("state"), BackendWorld::PlayerUnknown);
  Select();
  session = earlier;
  expectRefusal(Spin("r1"), BackendWorld::PlayerUnknown);
}

}  // namespace
}  // namespace Veltro
