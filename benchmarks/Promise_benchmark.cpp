/*
 * Times the whole life of a promise: it is made, gets one listener, is dispatched and is let go.
 */
#include "core/promises/Promise.h"

#include <benchmark/benchmark.h>

namespace Veltro {
namespace {

struct Counter : Tracked {
  void Count(std::int64_t by) { sum += by; }
  std::int64_t sum = 0;
};

void SettlePromise(benchmark::State& state) {
  Counter counter;
  for (auto _ : state) {
    const auto promise = MakeRef<Promise<std::int64_t>>();
    // The listener is added while the promise is still open, so Dispatch is what calls it.
    promise->Then(&counter, &Counter::Count);
    promise->Dispatch(1);
  }
  benchmark::DoNotOptimize(counter.sum);
}
BENCHMARK(SettlePromise);

}  // namespace
}  // namespace Veltro
