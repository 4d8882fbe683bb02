/*
 * Reads the pushes that report progress of battle passes and of stashes. Each message reads its
 * own header and then its list, whose items read themselves and what they nest. Single members are
 * optional and keep their defaults when absent, so a partial push still gives a record.
 */
#include "contracts/pushes/Progress.h"

#include "contracts/rewards/UncollectedReward.h"

namespace Veltro {

void BattlePassSourceData::Read(const JsonValue& json) { Optional(json, "type", Type); }

void BattlePassSource::Read(const JsonValue& json) {
  // A text that the resolver doesn't know gives Unknown and doesn't fail the read.
  Optional(json, "type", Type, BattlePassSourceTypeResolver);
  Nested<BattlePassSourceData>(json, "data", Data);
}

void BattlePassTier::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "display_name", DisplayName);
  // The texts have to match in case too: "unlocked" is known, but "Locked" gives Unknown.
  Optional(json, "status", Status, BattlePassTierStatusResolver);
  Optional(json, "previous_status", PreviousStatus, BattlePassTierStatusResolver);
}

void BattlePass::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Nested<BattlePassSource>(json, "source", Source);
  Optional(json, "current_amount", CurrentAmmount);
  Optional(json, "previous_amount", PreviousAmmount);
  Optional(json, "current_level", CurrentLevel);
  Optional(json, "previous_level", PreviousLevel);
  // Null tiers are dropped, and without an array the list is null, not empty.
  Items<BattlePassTier>(json, "tiers", Tiers);
  Nested<RewardsData>(json, "rewards", Rewards);
}

void BattlePassProgressMessage::Read(const JsonValue& json) {
  // The text is converted to UTC; one that is no date gives the smallest date and a warning.
  TextDate(json, "timestamp", Timestamp);
  Optional(json, "platform_account_id", PlatformAccountId);
  Optional(json, "event", Event);
  Items<BattlePass>(json, "battle_passes", BattlePasses);
}

void Stash::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "current_tier", CurrentTier);
  // The key is spelled with one m, unlike the field.
  Optional(json, "current_reward_amount", CurrentRewardAmmount);
  Optional(json, "previous_tier", PreviousTier);
  Optional(json, "previous_reward_amount", PreviousRewardAmount);
}

void StashesProgressMessage::Read(const JsonValue& json) {
  TextDate(json, "timestamp", Timestamp);
  Optional(json, "platform_account_id", PlatformAccountId);
  Optional(json, "event", Event);
  Items<Stash>(json, "stashes", Stashes);
}

}  // namespace Veltro
