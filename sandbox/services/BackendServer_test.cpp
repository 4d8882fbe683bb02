#include "sandbox/services/BackendServer.h"

#include <gmock/gmock.h>

#include <fstream>

#include "base/Clock.h"
#include "sandbox/server/TestClient.h"

namespace Veltro {
namespace {

using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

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

  // A round's number in its session, and what the player has afterwards.
  std::string Spin(int number, int wager, int win) {
    const std::string round = R"("pavex_session_id": "s", "token": )" + std::to_string(number);
    return Ask("/api/process_spin",
               R"({"place_bet_pavex_params": {"wager": )" + std::to_string(wager) + ", " + round +
                   R"(}, "settle_bet_pavex_params": {"win": )" + std::to_string(win) + R"(, "wager": 9, )" +
                   round + R"(}, "user_id": ")" + backend->Players().at(0).PlatformAccountId + "\"}",
               "application/json");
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
  EXPECT_THAT(backend->Players(), SizeIs(2));
}

TEST_F(BackendServerTest, StartsAnewWithoutAFileThatWasTorn) {
  for (const char* torn : {R"([{"player": {"api_)", "null", "[null]"}) {
    std::ofstream(file) << torn;
    Restart();
    EXPECT_THAT(backend->Players(), SizeIs(0)) << torn;
    EXPECT_TRUE(std::filesystem::remove(file.native() + ".broken")) << torn;
  }
  EXPECT_THAT(Ask("/api/init", "api_token=kept"), HasSubstr("Player 1"));  // the app still has its token
  Restart();
  EXPECT_EQ(backend->Players().at(0).ApiToken, "kept");
}

TEST_F(BackendServerTest, AnswersOnlyToPlayers) {
  Ask("/api/install", Install);
  const std::string token = "api_token=" + backend->Players()[0].ApiToken;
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
  const std::string first = Spin(1, 100, 30);
  EXPECT_THAT(first, HasSubstr(R"("balance":930)"));
  EXPECT_THAT(first, HasSubstr(R"("update_version":2)"));
  EXPECT_THAT(Spin(2, 930, 0), HasSubstr(R"("balance":0)"));
  EXPECT_EQ(Spin(3, 1, 50), "4005 The balance is too low");
  Restart();
  EXPECT_EQ(Spin(1, 100, 30), first);
  EXPECT_EQ(backend->Players()[0].Balance, 0);

  BackendServer::Player player = backend->Players()[0];
  player.Balance = 500;
  backend->Change(player);
  EXPECT_THAT(Spin(3, 1, 50), HasSubstr(R"("balance":549)"));
  EXPECT_EQ(backend->Players()[0].UpdateVersion, 5);
}

}  // namespace
}  // namespace Veltro
