#include "sandbox/services/TestHarness.h"

#include <fstream>
#include <iterator>

#include "sandbox/rules/Chance.h"
#include "sandbox/services/world/Stored.h"

namespace Veltro {
namespace {

constexpr const char* Folder = "/env-local/tools/test-harness";

ServerAnswer DrawRound(const std::filesystem::path& rules, const ServerRequest& request) {
  const auto game = Ferrowane::Game::Read(rules);
  const KeptJson call = request.Json();
  const std::int64_t stake = (*call)["stake"].AsLong();
  const auto spins = Ferrowane::Chance().DrawSpins(game);
  std::int64_t win = 0;
  for (const Ferrowane::Stops& stops : spins) win += game.WinOf(stops, stake);

  JsonWriter answer;
  answer.BeginObject().Key("round").BeginObject().Key("id").Value(call->TextOf("round"));
  answer.Key("stake").Value(stake).Key("win").Value(win).Key("spins");
  Stored::Write(answer, spins);
  return {.Body = answer.EndObject().EndObject().Text()};
}

}  // namespace

void ServeTestHarness(Server& server, const std::filesystem::path& files) {
  const std::string folder = Folder;
  server.Serve(folder + "/index.html", [page = files / "pages/test-harness.html"](const ServerRequest&) {
    std::ifstream file(page);
    return ServerAnswer{.Body = std::string(std::istreambuf_iterator<char>(file), {}),
                        .Headers = {{"Content-Type", "text/html; charset=utf-8"}}};
  });
  server.Serve(folder + "/state", [](const ServerRequest&) { return ServerAnswer{.Body = "{}"}; });
  server.Serve(folder + "/seen", [](const ServerRequest&) { return ServerAnswer{.Body = "{}"}; });
  server.Serve(folder + "/spin", [rules = files / "engine/copper_canyon/game.json"](
                                     const ServerRequest& request) { return DrawRound(rules, request); });
}

}  // namespace Veltro
