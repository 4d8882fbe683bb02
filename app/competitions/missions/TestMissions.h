/*
 * Stands in for the missions service in tests and builds the records they need.
 * RefreshUncollectedRewards and UpdateOnce hand out promises that stay open until the test settles
 * them through Rewards or Missions, so the test decides when an answer comes. The functions below
 * the class build games, rewards and claims. Rewards and claims are written as JSON and then read,
 * so that they come about as parsed records do.
 */
#pragma once

#include <set>

#include "app/competitions/IMissionsService.h"
#include "base/Format.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/missions/MissionsData.h"
#include "contracts/registry/TestRecords.h"

namespace Veltro {

// What tests of missions share.

// Its answers wait for the test.
class TestMissions final : public IMissionsService {
 public:
  // Null before the first refresh and replaced by each further one, so a test reaches the latest
  // promise through it.
  Ref<Promise<>> Rewards;
  Ref<Promise<Ref<IMissionsData>>> Missions;
  std::set<std::int32_t> Waiting;  // the ids of rewards that can be collected

  Ref<Promise<>> RefreshUncollectedRewards() override { return Rewards = MakeRef<Promise<>>(); }
  Answer<MissionsData> UpdateOnce(std::optional<std::int32_t>) override {
    return Missions = MakeRef<Promise<Ref<IMissionsData>>>();
  }
  // Neither collecting call gives a promise, so a test can't settle a collection through this
  // class.
  Ref<Promise<>> CollectReward(const Ref<IReward>&) override { return nullptr; }
  Ref<Promise<>> CollectRewards(const List<Ref<IReward>>&) override { return nullptr; }

  std::vector<Ref<Domains::Missions::Mission>> Items() const override { return {}; }
  std::vector<Ref<IReward>> UncollectedRewards() const override { return {}; }
  bool IsCollected(const Ref<IReward>&) const override { return false; }
  // The reward is dereferenced unchecked and must not be null.
  bool IsAvailableToCollect(const Ref<IReward>& reward) const override {
    return Waiting.contains(reward->Id);
  }
  Ref<IUncollectedReward> GetUncollectedReward(const Ref<IReward>&) const override { return nullptr; }
};

inline Ref<IGamesConfiguration> GamesOnOffer(const std::vector<std::int32_t>& ids) {
  std::vector<Ref<IGameConfiguration>> games;
  for (const std::int32_t id : ids) {
    const auto game = MakeRef<GameConfiguration>();
    game->GameId = id;
    games.push_back(game);
  }
  const auto configuration = MakeRef<GamesConfiguration>();
  configuration->Games = MakeList(std::move(games));
  return configuration;
}

inline std::string RewardJson(std::int32_t id) {
  // Doubled braces come out of Format as single ones, and {0} takes the id.
  return Format(R"({{"id": {0}, "type": "coins", "value": 500}})", id);
}
inline Ref<IReward> RewardWithId(std::int32_t id) { return Read<ValueReward>(RewardJson(id)); }

// The member "rewards" of a record that pays these.
inline std::string Pays(const std::vector<std::int32_t>& ids) {
  // Gives the bare member without braces around it, to be put inside a larger record. No ids give
  // an empty list.
  std::vector<std::string> rewards;
  for (const std::int32_t id : ids) rewards.push_back(RewardJson(id));
  return R"("rewards": [)" + Join(rewards, ", ") + "]";
}

// The backend's record of a reward that the player may collect, with further members.
inline Ref<IUncollectedReward> Claim(std::int64_t id, std::int32_t reward, const std::string& rest = "") {
  // The comma is added here, so rest must not begin with one, and an empty rest leaves no comma
  // behind.
  return Read<UncollectedReward>(Format(R"({{"uncollected_reward_id": {0}, "item": {1}{2}}})", id,
                                        RewardJson(reward), rest.empty() ? "" : ", " + rest));
}

}  // namespace Veltro
