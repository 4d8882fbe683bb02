/*
 * Serves a page for trying games and draws rounds of the sample game for it. A round takes its id
 * and stake from the request and its outcome from the rules and chance; no account is looked up or
 * changed.
 */
#include "sandbox/services/TestHarness.h"

#include "sandbox/rules/Chance.h"
#include "sandbox/rules/Files.h"
#include "sandbox/services/world/Stored.h"

namespace Veltro {
namespace {

// The win is the sum over the drawn spins, each reckoned at the whole stake: spins that win 0, 20
// and 5 make 25.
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
  const std::string folder = "/env-local/tools/test-harness";
  // The handlers hold copies of their paths, as they run after this function has returned.
  server.Serve(folder + "/index.html", [page = files / "pages/test-harness.html"](const ServerRequest&) {
    return ServerAnswer{.Body = Ferrowane::ReadFile(page),
                        .Headers = {{"Content-Type", "text/html; charset=utf-8"}}};
  });
  for (const char* call : {"/state", "/seen"}) {
    server.Serve(folder + call, [](const ServerRequest&) { return ServerAnswer{.Body = "{}"}; });
  }
  server.Serve(folder + "/spin", [rules = files / "engine/copper_canyon/game.json"](
                                     const ServerRequest& request) { return DrawRound(rules, request); });
}

}  // namespace Veltro
