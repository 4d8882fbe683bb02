/*
 * Compares raising the project's own Event with raising a boost signal. Both benchmarks connect
 * ten counters before the clock starts and then raise once per iteration with the value 1.
 */
#include "base/Event.h"

#include <benchmark/benchmark.h>

#include <boost/signals2.hpp>

namespace Veltro {
namespace {

constexpr int Listeners = 10;

struct Counter : Tracked {
  void Count(int by) { sum += by; }
  std::int64_t sum = 0;
};

void RaiseEvent(benchmark::State& state) {
  // Has its full size from the start, since the listeners keep the counters' addresses.
  std::vector<Counter> counters(Listeners);
  Event<int> event;
  for (Counter& counter : counters) event.Add(&counter, &Counter::Count);
  for (auto _ : state) event.Raise(1);
  benchmark::DoNotOptimize(counters.front().sum);
}
BENCHMARK(RaiseEvent);

void RaiseBoostSignal(benchmark::State& state) {
  std::vector<Counter> counters(Listeners);
  boost::signals2::signal<void(int)> signal;
  for (Counter& counter : counters) signal.connect([&counter](int by) { counter.Count(by); });
  for (auto _ : state) signal(1);
  benchmark::DoNotOptimize(counters.front().sum);
}
BENCHMARK(RaiseBoostSignal);

}  // namespace
}  // namespace Veltro
