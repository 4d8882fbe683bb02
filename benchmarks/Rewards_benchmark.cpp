/*
 * Times how a rewards manager takes in long lists of uncollected rewards that partly repeat. One
 * manager lives through all iterations, so each sync starts from what the one before has left.
 */
#include <benchmark/benchmark.h>

#include "app/economy/rewards/RewardsManager.h"

namespace Veltro {
namespace {

List<Ref<IUncollectedReward>> Answer(std::int32_t firstId, std::int32_t count) {
  std::vector<Ref<IUncollectedReward>> entries;
  for (std::int32_t id = firstId; id < firstId + count; ++id) {
    const auto reward = MakeRef<Reward>();
    reward->Id = id;
    const auto entry = MakeRef<UncollectedReward>();
    entry->UncollectedRewardId = id;
    entry->Item = reward;
    entries.push_back(entry);
  }
  return MakeList(std::move(entries));
}

// Two answers in turn. Half of each is known from the other.
void SyncRewards(benchmark::State& state) {
  const auto count = static_cast<std::int32_t>(state.range(0));
  // With a count of 1000 the ids are 0 to 999 and 500 to 1499, so 500 to 999 are in both.
  const auto answers = {Answer(0, count), Answer(count / 2, count)};
  RewardsManager rewards;
  for (auto _ : state) {
    for (const auto& answer : answers) rewards.Sync(answer);
  }
}
BENCHMARK(SyncRewards)->Arg(1000)->Arg(10000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
