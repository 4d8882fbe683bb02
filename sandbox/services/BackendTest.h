#pragma once

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Format.h"
#include "sandbox/server/TestClient.h"
#include "sandbox/services/BackendServer.h"
#include "sandbox/services/TestRules.h"
#include "sandbox/services/world/Clubs.h"
#include "sandbox/services/world/Missions.h"

namespace Veltro {

// A backend with its usual answers, and what a client says to it.
class BackendTest : public testing::Test {
 protected:
  static constexpr const char* Install = "device_id=d1&client=Android&version=1.2";
  static constexpr const char* InstallAnother = "device_id=d2&client=Android&version=1.2";

  // Players are in the first club. No mission pays until a test clears that, and then at once.
  BackendTest() {
    backend->Change([](BackendWorld& world) {
      SetTestRules(world);
      world.Keep<ClubRules>().FirstClub = 1;
      world.Keep<MissionRules>() = {.AreOff = true, .Wait = false};
    });
  }
  ~BackendTest() override { remove(file); }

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

  // One of the small services, below "/api/", and the body of its answer.
  std::string Call(const char* method, const std::string& path, const std::string& json = "",
                   std::size_t player = 0) {
    const std::string target = "/api/" + path + (path.find('?') == path.npos ? "?" : "&") + Token(player);
    std::string request = Post(target, "application/json", json);
    request.replace(0, 4, method);
    const std::string answer = TestClient(server.Port()).Ask(request);
    return answer.substr(answer.find("\r\n\r\n") + 4);
  }

  // A round, which begins and ends with events of its session, and what the player has afterwards.
  std::string Spin(int round, int wager, int win, int game = 107) {
    const auto event = [](int number, int wager, int win) {
      return Format(R"({"pavex_session_id": "s", "token": {0}, "wager": {1}, "win": {2}})", number, wager,
                    win);
    };
    return Ask(
        "/api/process_spin",
        Format(
            R"({"place_bet_pavex_params": {0}, "settle_bet_pavex_params": {1}, "user_id": "{2}", "game_id": {3}})",
            event(2 * round - 1, wager, 0), event(2 * round, wager, win), Account(0).PlatformAccountId, game),
        "application/json");
  }
  KeptJson SpinAt(int game, int round, int wager) { return KeptJson::Parse(Spin(round, wager, 0, game)); }
  std::string Collect(int win) {
    return Ask("/api/jackpots_collect_call",
               Format("uncollected_win_id={0}&api_token={1}", win, Account(0).ApiToken));
  }
  std::string Token(std::size_t player = 0) { return "api_token=" + Account(player).ApiToken; }
  KeptJson StartSession() { return KeptJson::Parse(Ask("/api/init", Token())); }
  void BeLucky() {
    backend->Change([](BackendWorld& world) { world.Keep<LuckCorner>().IsLucky = true; });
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

}  // namespace Veltro
