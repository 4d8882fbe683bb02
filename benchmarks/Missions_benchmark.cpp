#include <benchmark/benchmark.h>

#include "app/competitions/missions/MissionsManager.h"
#include "base/Format.h"
#include "contracts/games/GameConfiguration.h"
#include "core/threads/DeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

Ref<IReward> RewardWithId(std::int32_t id) {
  const auto reward = MakeRef<Reward>();
  reward->Id = id;
  return reward;
}

// With three objectives, of which each pays one reward.
Ref<DataContracts::Missions::IMission> MissionWithId(std::int32_t id) {
  std::vector<Ref<IMissionObjective>> objectives;
  for (std::int32_t number = 0; number < 3; ++number) {
    const auto objective = MakeRef<MissionObjective>();
    objective->InstanceId = Format("{0}/{1}", id, number);
    objective->Rewards = MakeList<Ref<IReward>>({RewardWithId(3 * id + number)});
    objectives.push_back(objective);
  }
  const auto mission = MakeRef<DataContracts::Missions::Mission>();
  mission->InstanceId = NumberText(std::int64_t(id));
  mission->GameAssignment = GameAssignmentType::All;
  mission->Objectives = MakeList(std::move(objectives));
  return mission;
}

// As many rewards as missions, each for the first objective of one.
void TakeInRewards(benchmark::State& state) {
  const auto count = static_cast<std::int32_t>(state.range(0));
  const auto games = MakeRef<GamesConfiguration>();
  games->Games = MakeList<Ref<IGameConfiguration>>({MakeRef<GameConfiguration>()});
  std::vector<Ref<DataContracts::Missions::IMission>> missions;
  std::vector<Ref<IUncollectedReward>> records;
  for (std::int32_t id = 0; id < count; ++id) {
    missions.push_back(MissionWithId(id));
    const auto record = MakeRef<UncollectedReward>();
    record->Source = RewardSourceType::Objective;
    record->LinkedId = Format("{0}/0", id);
    record->Item = RewardWithId(3 * id);
    records.push_back(record);
  }
  MissionsManager store(MakeRef<Time>(), MakeRef<DeferredCallFactory>());
  store.Update(Ref<IGamesConfiguration>(games));
  store.Update(MakeList(std::move(missions)));
  const auto list = MakeList(std::move(records));
  for (auto _ : state) store.Update(list);
}
BENCHMARK(TakeInRewards)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltro
