/*
 * Reads the reward set from the outside in: the set holds tiers, a tier holds milestones and a
 * milestone holds rewards made by Reward::Create. The lists on all three levels are asked for with
 * Absent::Fails.
 */
#include "contracts/progress/CorrimRewardSet.h"

#include "contracts/rewards/Reward.h"

namespace Veltro {

void CorrimMilestone::Read(const JsonValue& json) {
  Required(json, "amount", Amount);
  EachItemBy(json, "rewards", Rewards, &Reward::Create, Absent::Fails);
}

void CorrimTier::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "name", Name);
  Optional(json, "from", From);
  // Qualified because the member Badge hides the type here.
  Nested<Veltro::Badge>(json, "badge", Badge);
  EachItem<CorrimMilestone>(json, "milestones", Milestones, Absent::Fails);
}

void CorrimRewardSet::Read(const JsonValue& json) {
  EachItem<CorrimTier>(json, "corrim_tiers", Tiers, Absent::Fails);
}

}  // namespace Veltro
