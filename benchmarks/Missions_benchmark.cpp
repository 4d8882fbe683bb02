/*
 * Times how long a missions store takes to go through a list of uncollected rewards. Missions and
 * records share one numbering, so each record points at an objective of a mission that the store
 * was given before. Games, missions and records are prepared ahead of the loop, which leaves only
 * the update with the records in the measured time.
 */
#include <benchmark/benchmark.h>

#include "app/competitions/missions/MissionsManager.h"
#include "app/competitions/missions/TestMissions.h"
#include "core/threads/DeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

// With three objectives, of which each pays one reward.
Ref<DataContracts::Missions::IMission> MissionWithId(std::int32_t id) {
  std::vector<std::string> objectives;
  for (std::int32_t number = 0; number < 3; ++number) {
    // Mission 2 gets the objectives 2/0, 2/1 and 2/2, which pay 6, 7 and 8, so no number occurs in
    // two missions.
    objectives.push_back(Format(R"({{"instance_id": "{0}/{1}", {2}}})", id, number, Pays({3 * id + number})));
  }
  return Read<DataContracts::Missions::Mission>(
      Format(R"({{"instance_id": "{0}", "game_assignment": "all", "objectives": [{1}]}})", id,
             Join(objectives, ", ")));
}

// As many rewards as missions, each for the first objective of one.
void TakeInRewards(benchmark::State& state) {
  const auto count = static_cast<std::int32_t>(state.range(0));
  std::vector<Ref<DataContracts::Missions::IMission>> missions;
  std::vector<Ref<IUncollectedReward>> records;
  for (std::int32_t id = 0; id < count; ++id) {
    missions.push_back(MissionWithId(id));
    // 3 * id has to match what objective 0 of the same mission pays, which is 6 for mission 2.
    records.push_back(Claim(id, 3 * id, Format(R"("source": "objective", "linked_id": "{0}/0")", id)));
  }
  MissionsManager store(MakeRef<Time>(), MakeRef<DeferredCallFactory>());
  store.Update(GamesOnOffer({1}));
  store.Update(MakeList(std::move(missions)));
  const auto list = MakeList(std::move(records));
  for (auto _ : state) store.Update(list);
}
BENCHMARK(TakeInRewards)->Arg(100)->Arg(1000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Veltro
