/*
 * Reads a bonus and the outcome of its reels. CorrimBonus reads the ScheduledBonus part first,
 * then its own fields and the nested result data, which holds the reel rewards and the spins.
 * Rewards go through Reward::Create instead of a fixed type.
 */
#include "contracts/progress/CorrimBonus.h"

#include "contracts/rewards/Reward.h"

namespace Veltro {

void CorrimReelReward::Read(const JsonValue& json) {
  Optional(json, "triggers_side_reels", TriggerSideReels);
  Required(json, "id", Id);
  EachItemBy(json, "rewards", Rewards, &Reward::Create, Absent::AlsoNoArray);
  // Without a list the object describes a single reward itself, so the same json goes to
  // Reward::Create and users still find a list. This must follow the attempt to read "rewards". A
  // list that exists but is empty isn't replaced.
  if (!Rewards) Rewards = MakeList<Ref<IReward>>({Reward::Create(json)});
}

void CorrimBonusReelPrize::Read(const JsonValue& json) {
  Required(json, "prize_id", Id);
  Required(json, "position", Position);
}

void CorrimBonusReelSpins::Read(const JsonValue& json) {
  Required(json, "spins_left", SpinsLeft);
  EachItem<CorrimBonusReelPrize>(json, "side_reel_prizes", SideReelPrizes, Absent::Fails);
}

void CorrimBonusResultData::Read(const JsonValue& json) {
  Optional(json, "center_reel_prize_id", CenterReelPrizeId);
  Items<CorrimReelReward>(json, "center_reel_rewards", CenterReelRewards);
  Items<CorrimReelReward>(json, "side_reel_rewards", SideReelRewards);
  Items<CorrimBonusReelSpins>(json, "spins", Spins);
  EachItemBy(json, "full_reel_set_rewards", FullReelSetRewards, &Reward::Create, Absent::AlsoNoArray);
  // Read from its own key, not derived from the rewards above, so the two can disagree.
  Optional(json, "full_reel_set", HasFullReelSet);
}

void CorrimBonus::Read(const JsonValue& json) {
  ScheduledBonus::Read(json);
  Optional(json, "total_spins", TotalSpins);
  Optional(json, "ready_to_collect", ReadyToCollect);
  Nested<CorrimBonusResultData>(json, "result_data", ResultData);
  Optional(json, "collected_amount", CollectedAmount);
  Optional(json, "recurrence_interval", RecurrenceInterval);
  Optional(json, "max_bonus_stack_count", MaxBonusStackCount);
  Optional(json, "stack_count", StackCount);
}

}  // namespace Veltro
