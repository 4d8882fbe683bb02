/*
 * Compares the project's JSON parser with that of Boost on the same text. Records writes the text
 * once with JsonWriter, and both benchmarks fetch it before their loops, so that writing it is
 * never timed. Each reports its bytes per second from the size of the text.
 */
#include "base/Json.h"

#include <benchmark/benchmark.h>

#include <boost/json/parse.hpp>

namespace Veltro {
namespace {

// 8 MB of records as the backend sends them: ids, names, flags, prices and nested lists.
const std::string& Records() {
  // Made on the first call and kept, so both parsers read the very same bytes.
  static const std::string text = [] {
    JsonWriter json;
    json.BeginObject().Key("version").Value(3).Key("products").BeginArray();
    // The size is checked before each record, so the text ends up longer than 8,388,608 bytes by
    // at most the last record and the closing brackets.
    for (int i = 0; json.Text().size() < (8 << 20); ++i) {
      json.BeginObject();
      json.Key("id").Value(1'000'000 + i * 7);
      json.Key("name").Value("Golden Harbour " + std::to_string(i));
      // The quotes within the text have to be escaped, which gives the parsers escapes to resolve.
      json.Key("description")
          .Value("Spin for \"free\" and win up to " + std::to_string(i) + " coins, every day");
      json.Key("enabled").Value(i % 3 != 0).Key("parent_id").Null();
      json.Key("price").Value(i * 0.25 + 0.99).Key("created_at").Value(1'600'000'000 + i);
      json.Key("image_url").Value("https://assets.example.com/products/" + std::to_string(i) + "/tile.png");
      json.Key("tags").BeginArray().Value("new").Value("slots").Value("jackpot").EndArray();
      json.Key("rewards").BeginArray();
      for (int reward = 0; reward < 3; ++reward) {
        json.BeginObject().Key("type").Value("coins").Key("amount").Value(i * 1000L + reward);
        json.Key("levels").BeginArray().Value(reward).Value(reward + 10).EndArray().EndObject();
      }
      json.EndArray().EndObject();
    }
    return json.EndArray().EndObject().Text();
  }();
  return text;
}

void ParseJson(benchmark::State& state) {
  const std::string& text = Records();
  for (auto _ : state) benchmark::DoNotOptimize(KeptJson::Parse(text));
  state.SetBytesProcessed(state.iterations() * text.size());
}
BENCHMARK(ParseJson)->Unit(benchmark::kMillisecond);

void ParseBoostJson(benchmark::State& state) {
  const std::string& text = Records();
  // The parsed value is a temporary, so each iteration also pays for freeing it.
  for (auto _ : state) benchmark::DoNotOptimize(boost::json::parse(text));
  state.SetBytesProcessed(state.iterations() * text.size());
}
BENCHMARK(ParseBoostJson)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
