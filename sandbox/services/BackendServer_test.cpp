#include "sandbox/services/BackendServer.h"

#include <gmock/gmock.h>

#include <fstream>

#include "base/Clock.h"
#include "base/Format.h"
#include "sandbox/server/TestClient.h"
#include "sandbox/services/world/Consent.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::Not;

class BackendServerTest : public testing::Test {
 protected:
  ~BackendServerTest() override { remove(file); }

  // What the client gets: an error's code and text, or the body.
  std::string Ask(const std::string& path, const std::string& body,
                  const char* type = "application/x-www-form-urlencoded") {
    const std::string answer = TestClient(server.Port()).Ask(Post(path, type, body));
    const auto after = [&](const std::string& mark) {
      const std::size_t start = answer.find(mark);
      return start == answer.npos ? "" : answer.substr(start + mark.size());
    };
    const auto header = [&](const std::string& name) {
      return after(name + ": ").substr(0, after(name + ": ").find('\r'));
    };
    const std::string code = header("KVN_ERROR_CODE");
    return code.empty() ? after("\r\n\r\n") : code + " " + header("KVN_ERROR_MESSAGE");
  }

  // A round, which begins and ends with events of its session, and what the player has afterwards.
  std::string Spin(int round, int wager, int win) {
    const auto event = [](int number, int wager, int win) {
      return Format(R"({"pavex_session_id": "s", "token": {0}, "wager": {1}, "win": {2}})", number, wager,
                    win);
    };
    return Ask(
        "/api/process_spin",
        Format(R"({"place_bet_pavex_params": {0}, "settle_bet_pavex_params": {1}, "user_id": "{2}"})",
               event(2 * round - 1, wager, 0), event(2 * round, wager, win), Account(0).PlatformAccountId),
        "application/json");
  }

  BackendWorld::Account Account(std::size_t index) {
    return backend->Change([&](BackendWorld& world) { return world.Accounts.at(index); });
  }
  std::size_t Count() {
    return backend->Change([](BackendWorld& world) { return world.Accounts.size(); });
  }

  void Restart() { backend.emplace(server, "sandbox/content/backend", file); }

  const std::filesystem::path file = testing::TempDir() + "players-" + std::to_string(::getpid()) + ".json";
  TestClock clock;
  Server server;
  std::optional<BackendServer> backend{std::in_place, server, "sandbox/content/backend", file};
};

constexpr const char* Install = "device_id=d1&client=Android&version=1.2";

TEST_F(BackendServerTest, KnowsItsPlayersAfterARestart) {
  EXPECT_EQ(Ask("/api/install", "device_id=d1&client=Android&version="), "2 Missing: version");
  const KeptJson installed = KeptJson::Parse(Ask("/api/install", Install));
  const std::string token = (*installed)["user"]["api_token"].AsString();
  EXPECT_NE(token, "");
  EXPECT_EQ(status(file).permissions(), std::filesystem::perms(0600));

  Restart();
  const KeptJson session = KeptJson::Parse(Ask("/api/init", "api_token=" + token));
  EXPECT_EQ((*session)["user"].Compact(), (*installed)["user"].Compact());
  EXPECT_EQ((*session)["settings"]["server_time"].AsUnixTime(), clock.UtcNow());
  EXPECT_EQ((*session)["settings"]["base_url"].AsString(), server.SecureUrl());

  EXPECT_EQ(Ask("/api/install", std::string(Install) + "&api_token=" + token), installed->Compact());
  EXPECT_NE(Ask("/api/install", std::string(Install) + "&api_token=lost"), installed->Compact());
  EXPECT_EQ(Count(), 2);
}

TEST_F(BackendServerTest, StartsAnewWithoutAFileThatWasTorn) {
  for (const char* torn : {R"([{"player": {"api_)", "null", "[null]"}) {
    std::ofstream(file) << torn;
    Restart();
    EXPECT_EQ(Count(), 0) << torn;
    EXPECT_TRUE(std::filesystem::remove(file.native() + ".broken")) << torn;
  }
  EXPECT_THAT(Ask("/api/init", "api_token=kept"), HasSubstr("Player 1"));  // the app still has its token
  Restart();
  EXPECT_EQ(Account(0).ApiToken, "kept");
}

TEST_F(BackendServerTest, AnswersOnlyToPlayers) {
  Ask("/api/install", Install);
  const std::string token = "api_token=" + Account(0).ApiToken;
  for (const char* path : {"/api/init", "/api/track", "/api/missions/opt_in", "/api/collect_meter_reward"}) {
    EXPECT_THAT(Ask(path, token), Not(HasSubstr("1002"))) << path;
    const bool isStart = std::string_view(path) == "/api/init";  // which takes in whoever has a token
    if (!isStart) {
      EXPECT_THAT(Ask(path, "api_token=x"), HasSubstr("1002 ")) << path;
    }
    EXPECT_THAT(Ask(path, ""), HasSubstr("1002 ")) << path;
    EXPECT_THAT(Ask(path, R"({"api_token": null, "user_id": null})"), HasSubstr("1002 ")) << path;
  }
}

// Since their answers may get lost.
TEST_F(BackendServerTest, BooksEachRoundOnce) {
  Ask("/api/install", Install);
  EXPECT_THAT(Spin(1, 100, 30), HasSubstr(R"("balance":99930,"update_version":2)"));
  EXPECT_THAT(Spin(2, 99930, 0), HasSubstr(R"("balance":0,)"));
  EXPECT_EQ(Spin(3, 1, 50), "4005 Insufficient balance");
  Restart();
  EXPECT_THAT(Spin(2, 99930, 0), HasSubstr(R"("balance":0,"update_version":3)"));
  EXPECT_THAT(Spin(1, 100, 30), HasSubstr(R"("balance":0,"update_version":3)"));

  backend->Change([](BackendWorld& world) { world.Accounts[0].Balance = 500; });
  EXPECT_THAT(Spin(3, 1, 50), HasSubstr(R"("balance":549,"update_version":5)"));
}

TEST_F(BackendServerTest, APromotionPaysOnceAPlayer) {
  Ask("/api/install", Install);
  const auto redeem = [&](const char* code) {
    return Ask("/api/mobile_payload", "api_token=" + Account(0).ApiToken + "&payload%5Bpromo%5D=" + code);
  };
  EXPECT_THAT(redeem("WELCOME500"), HasSubstr(R"("balance":100500,)"));
  Restart();
  EXPECT_THAT(redeem("WELCOME500"), HasSubstr(R"("balance":100500,)"));
  EXPECT_THAT(redeem("OTHER"), HasSubstr(R"("balance":100500,)"));
}

TEST_F(BackendServerTest, UpdatesWhatIsAskedFor) {
  Ask("/api/install", Install);
  const std::string token = "api_token=" + Account(0).ApiToken;
  const auto update = [&](const char* flags) {
    return KeptJson::Parse(Ask("/api/game_updates", token + flags));
  };
  EXPECT_EQ(update("&user_info=false&jackpots=false&game_categories=false")->Compact(), "{}");
  const KeptJson user = update("&user_info=true");
  EXPECT_EQ((*user)["user"]["level"].AsInt(), 1);
  EXPECT_EQ(user->Size(), 1);
  EXPECT_GT((*update("&game_categories=true"))["game_categories"].Size(), 0);
}

// Time and each round's wager fill them, also over a restart.
TEST_F(BackendServerTest, JackpotsGrow) {
  Ask("/api/install", Install);
  const auto jackpots = [&](const std::string& game) {
    return KeptJson::Parse(
        Ask("/api/game_updates", "jackpots=true" + game + "&api_token=" + Account(0).ApiToken));
  };
  EXPECT_EQ((*jackpots(""))["jackpots"].Size(), 5);
  EXPECT_EQ((*jackpots("&game_id=106"))["jackpots"].Size(), 0);
  const auto grandAndMajor = [&] {
    const KeptJson answer = jackpots("&game_id=104");
    const JsonValue tiers = (*answer)["jackpots"][0]["instances"];
    return std::pair(tiers[0]["value"].AsLong(), tiers[1]["value"].AsLong());
  };
  EXPECT_EQ(grandAndMajor(), std::pair(5'000'000L, 250'000L));
  clock.Advance(TimeSpan::FromSeconds(10));
  EXPECT_EQ(grandAndMajor(), std::pair(5'000'400L, 250'120L));

  const auto settle = [&](int token, int wager) {
    const std::string round =
        Format(R"({"pavex_session_id": "s", "token": {0}, "wager": {1}})", token, wager);
    Ask("/api/settle_bet",
        Format(R"({"game_id": 104, "user_id": "{0}", "pavex_params": {1}})", Account(0).PlatformAccountId,
               round),
        "application/json");
  };
  settle(1, 150);
  settle(2, 250);
  settle(2, 250);  // again, since its answer got lost
  Restart();
  EXPECT_EQ(grandAndMajor(), std::pair(5'000'404L, 250'124L));
}

TEST_F(BackendServerTest, AsksForConsentUntilItsPageWasSeen) {
  Ask("/api/install", Install);
  const std::string token = "api_token=" + Account(0).ApiToken;
  EXPECT_EQ(Ask("/api/get_consent_status", token), "{}");
  backend->Change([](BackendWorld& world) { world.Keep<ConsentCorner>().Asks = true; });
  EXPECT_THAT(Ask("/api/get_consent_status", token),
              HasSubstr("\"consent_form_url\":\"" + server.Url("/consent")));
  Ask("/consent", "");
  EXPECT_EQ(Ask("/api/get_consent_status", token), "{}");
}

TEST_F(BackendServerTest, OffersGamesWithTheSignaturesOfTheirPackages) {
  const std::filesystem::path folder = file.native() + ".content";
  create_directories(folder / "files/packages");
  create_directory_symlink(std::filesystem::absolute("sandbox/content/backend"), folder / "backend");
  std::ofstream(folder / "files/packages/harbour_lights.zip") << "abc";
  backend.emplace(server, folder / "backend", file);
  Ask("/api/install", Install);
  const std::string token = "api_token=" + Account(0).ApiToken;

  const KeptJson session = KeptJson::Parse(Ask("/api/init", token));
  const JsonValue game = (*session)["game_categories"][0]["game_configurations"][0];
  EXPECT_EQ(game["assets"]["url"].AsString(), server.SecureUrl("/files/packages/harbour_lights.zip"));
  EXPECT_EQ(game["assets"]["file_signature"].AsString(),
            "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
  EXPECT_EQ((*session)["common_assets"][0]["file_signature"].AsString(), "");
  remove_all(folder);
}

TEST_F(BackendServerTest, EachSelectedGameHasASessionOfItsOwn) {
  Ask("/api/install", Install);
  const auto select = [&](const char* tile) {
    return Ask("/api/select_game", "api_token=" + Account(0).ApiToken + "&id=" + tile);
  };
  const KeptJson first = KeptJson::Parse(select("6"));
  const JsonValue game = (*first)["game_configuration"];
  EXPECT_EQ(game["game_id"].StringView(), "106");
  EXPECT_EQ(game["provider"]["name"].AsString(), "pavex");
  EXPECT_TRUE(game["apply_recover"].AsBool());
  EXPECT_THAT(select("6"), Not(HasSubstr(game["game_session"].AsString())));
  EXPECT_EQ(select("106"), "11 There is no such game");
}

}  // namespace
}  // namespace Veltro
