/*
 * Times the end of a Pavex round in two steps: the parsing of its JSON alone, and the whole way
 * from the platform's call to a listener of the typed event. Both use the same text, so the
 * difference between them is the cost of translating and delivering.
 */
#include "games/kit/native/PavexEvents.h"

#include <benchmark/benchmark.h>

#include "games/kit/native/PavexNative.h"
#include "games/kit/native/PavexRenderer.h"
#include "games/kit/native/TestPlatform.h"

namespace Veltro {
namespace {

const std::string roundEnded =
    R"({"pavex_session_id": "0a1b2c3d4e5f", "signature": "5f3759df5f3759df5f3759df5f3759df", "token": 8, )"
    R"("wager": 100, "win": 250, "persistent_game_data": {"updated": true, "persistent_data": "320"}})";

void ParseRoundEnded(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(KeptJson::Parse(roundEnded));
}
BENCHMARK(ParseRoundEnded);

// From the engine's call to the typed event.
void HearRoundEnded(benchmark::State& state) {
  const auto platform = MakeRef<TestPlatform>();
  PavexEvents events(MakeRef<PavexNative>(platform, MakeRef<PavexRenderer>(), nullptr),
                     PayloadTranslatorFactory::Get(PavexVersion::Pavex16), nullptr);
  std::int64_t won = 0;
  events.RoundEnded.Add([&](const Ref<IRoundEndedPayload>& round) { won += round->Win; });
  for (auto _ : state) platform->Tell("roundEnded", roundEnded);
  // The text has a win of 250, so three iterations must add up to 750. A call that reached no
  // listener, or reached it twice, would spoil the sum.
  if (won != 250 * static_cast<std::int64_t>(state.iterations())) state.SkipWithError("A round was lost");
}
BENCHMARK(HearRoundEnded);

}  // namespace
}  // namespace Veltro
