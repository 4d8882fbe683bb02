/*
 * Reads the bonuses that carry no waiting time. Each Read hands the object to Bonus::Read first,
 * then adds its own members. Amounts for display may be missing, while limits and friend counts
 * may not.
 */
#include "contracts/bonuses/UnscheduledBonus.h"

#include "contracts/player/Loyalty.h"

namespace Veltro {

void CashbackBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  Required(json, "min_value", MinCollectValue);
  Required(json, "max_value", MaxCollectValue);
  // Needs the full LoyaltyTier, which the header merely declares.
  Items<LoyaltyTier>(json, "loyalty_tiers", LoyaltyTiers);
}

void FacebookConnectBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  Optional(json, "display_amount", DisplayAmount);
}

void SocialConnectBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  Optional(json, "display_amount", DisplayAmount);
  Optional(json, "collected_amount", CollectedAmount);
}

void FriendsReferralBonus::Read(const JsonValue& json) {
  Bonus::Read(json);
  Required(json, "per_friend", PerFriend);
  Required(json, "number_of_friends", NumberOfFriends);
  EachItemBy(json, "friends", Friends, &JsonValue::AsText, Absent::Fails);
}

}  // namespace Veltro
