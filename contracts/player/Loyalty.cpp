/*
 * Reads the settings, multipliers and tiers of loyalty, experience and leagues. A missing key
 * fails the read and leaves no default to be mistaken for a value.
 */
#include "contracts/player/Loyalty.h"

namespace Veltro {

void LoyaltyConfiguration::Read(const JsonValue& json) { Required(json, "show", Show); }

void LoyaltyMultiplier::Read(const JsonValue& json) {
  Required(json, "loyalty_level_id", LoyaltyLevelId);
  Required(json, "value", Value);
}

// A disabled tier needs its bounds too, since the flag is stored and does not shorten the read.
void LoyaltyTier::Read(const JsonValue& json) {
  Required(json, "loyalty_level_id", LoyaltyLevelId);
  Required(json, "min_value", MinValue);
  Required(json, "max_value", MaxValue);
  Required(json, "enabled", IsEnabled);
}

void XpMultiplier::Read(const JsonValue& json) {
  Required(json, "value", Value);
  Required(json, "xp_required", XpRequired);
}

void LeaguesMultiplier::Read(const JsonValue& json) {
  Required(json, "tier_id", TierId);
  Required(json, "value", Value);
}

}  // namespace Veltro
