/*
 * Times the reading of a session start with a thousand games, from text to typed data, and beside
 * it a plain Boost parse of the same text as a yardstick. The text is built once from the smallest
 * valid answer and a generated lobby, and both benchmarks share it.
 */
#include <benchmark/benchmark.h>

#include <boost/json/parse.hpp>

#include "contracts/registry/Registry.h"
#include "contracts/session/InitData.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

// The first answer of the backend, with as many games as a large lobby has.
const std::string& SessionStart() {
  // Built by the first call and kept for the process, so both benchmarks read the very same bytes.
  static const std::string text = [] {
    const auto smallest = KeptJson::Parse(Lumen::Files::Read("contracts/session/session_start.json"));
    JsonWriter json;
    // The members of the smallest answer go in first, and the object stays open for the lobby that
    // follows.
    json.BeginObject().Members(*smallest);
    json.Key("game_categories").BeginArray().BeginObject().Key("name").Value("lobby");
    json.Key("game_configurations").BeginArray();
    for (int i = 0; i < 1000; ++i) {
      const std::string name = "golden_harbour_" + std::to_string(i);
      // Game 7 has the id 5007 and the game_id 7, so both are unique in the list.
      json.BeginObject().Key("id").Value(5000 + i).Key("game_id").Value(i).Key("tile_size").Value("small");
      json.Key("xp_multiplier").Value(1).Key("big_win_multiplier").Value(10).Key("sider").Value("none");
      json.Key("status").Value("enabled").Key("topper").Value("newGame").Key("footer").Value("none");
      json.Key("internal_name").Value(name).Key("display_name").Value("Golden Harbour " + std::to_string(i));
      json.Key("description").Value("Raise the anchor and fill the hold with gold, spin after spin.");
      json.Key("provider").BeginObject().Key("name").Value("pavex").EndObject();
      // Ten games share each unlock level, from 0 for the first ten to 99 for the last.
      json.Key("bet_multiplier").Value(25).Key("lines_number").Value(50).Key("unlock_level").Value(i / 10);
      json.Key("coin_denominations").BeginArray();
      for (int bet = 1; bet <= 8; ++bet) {
        // A bet of 3 becomes [300, 3, 1000, true].
        json.BeginArray().Value(bet * 100).Value(bet).Value(1000).Value(true).EndArray();
      }
      json.EndArray().Key("jackpots_template_ids").BeginArray().Value(3).Value(8).EndArray();
      json.Key("assets").BeginObject().Key("url").Value("https://assets.example/games/" + name + ".zip");
      json.Key("file_signature").Value("8f14e45fceea167a5a36dedd4bea2543").EndObject();
      json.Key("download_on_demand").Value(true).Key("display_mode").Value("landscape").EndObject();
    }
    // Closes, from the inside out, the list of games, the category, the list of categories and the
    // answer itself.
    return json.EndArray().EndObject().EndArray().EndObject().Text();
  }();
  return text;
}

void ReadSessionStart(benchmark::State& state) {
  // Fetched ahead of the loop, or the first iteration would also pay for building the text.
  const std::string& text = SessionStart();
  for (auto _ : state) {
    // The parsed tree is a temporary that lasts until the end of this statement, so each iteration
    // parses the text anew.
    const auto start = Factory<IInitData>::Parse(*KeptJson::Parse(text));
    if (!start) state.SkipWithError("The session start can't be read");
  }
  // Gives bytes a second, which can be compared with the Boost figure whatever the number of
  // iterations.
  state.SetBytesProcessed(state.iterations() * text.size());
}
BENCHMARK(ReadSessionStart)->Unit(benchmark::kMillisecond);

// The measure for the one above, which should take at most twice as long.
void ParseSessionStartWithBoost(benchmark::State& state) {
  const std::string& text = SessionStart();
  for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(text));
  state.SetBytesProcessed(state.iterations() * text.size());
}
BENCHMARK(ParseSessionStartWithBoost)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
