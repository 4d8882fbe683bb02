#pragma once

#include <set>
#include <span>

#include "app/competitions/OrderedMap.h"
#include "app/competitions/missions/IRewardable.h"

namespace Veltro::Missions {

// The books of one owner's rewards: those that an objective or a mission pays.
class RewardCollection : public Tracked, public IRewardable {
 public:
  // All that the owner pays. An absent list changes nothing.
  void Update(const List<Ref<IReward>>& rewards);
  // The backend's records; those of others pass by. What has been earned and isn't among them counts as
  // collected until its record comes after all.
  void Update(std::span<const Ref<IUncollectedReward>> records);
  void AddPending(const List<Ref<IReward>>& rewards);  // just earned, so that their records are still to come
  void Collect(std::span<const std::int64_t> records);  // the backend has paid those with these ids

  std::vector<Ref<IReward>> UncollectedRewards() const override;
  bool IsCollected(const Ref<IReward>& reward) const override;
  bool IsAvailableToCollect(const Ref<IReward>& reward) const override;
  Ref<IUncollectedReward> GetUncollectedReward(const Ref<IReward>& reward) const override;

 private:
  // All by the reward's id.
  OrderedMap<std::int32_t, Ref<IUncollectedReward>> records_;  // none until the first one comes
  std::set<std::int32_t> pending_;
  std::set<std::int32_t> collected_;

  std::set<std::optional<std::int64_t>> collectedRecords_;  // by their own ids
};

}  // namespace Veltro::Missions
