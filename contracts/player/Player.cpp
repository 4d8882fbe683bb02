/*
 * Reads the player and the small records inside, such as experience, currencies and multipliers.
 * Most of the player's keys are optional, but the balance is required.
 */
#include "contracts/player/Player.h"

namespace Veltro {

void PlayerExperience::Read(const JsonValue& json) {
  Required(json, "xp", Xp);
  Required(json, "level", Level);
}

void Corrim::Read(const JsonValue& json) {
  Optional(json, "amount", Amount);
  Optional(json, "spin_to_win", SpinToWinPercent);
  Optional(json, "spin_to_win_increase", SpinToWinIncrease);
  NonNull(json, "tier_id", TierId);
}

void RewardMultiplierInfo::Read(const JsonValue& json) {
  Required(json, "multiplier", Multiplier);
  // Rounded, so a fractional amount is accepted for this whole-number member.
  Xp = json["xp"].AsRounded();
}

void DataContracts::Currency::Read(const JsonValue& json) {
  Required(json, "type", Type);
  Required(json, "value", Value);
}

// Writes the two keys that Read takes, into an object that the caller has opened.
void DataContracts::Currency::Write(JsonWriter& json) const {
  json.Key("type").Value(Type).Key("value").Value(Value);
}

void Player::Read(const JsonValue& json) {
  Optional(json, "platform_account_id", PlatformAccountId);
  Required(json, "balance", Balance);
  Optional(json, "api_token", ApiToken);
  Optional(json, "game_account_id", GameAccountId);
  Optional(json, "vault_balance", VaultBalance);
  Optional(json, "preferred_currency", PreferredCurrency);
  Optional(json, "language", Language);
  Optional(json, "email_address", EmailAddress);
  // Set before the read so that a missing key gives -1 for unknown and not a real position 0. The
  // points below follow the same rule.
  LoyaltyLevelPosition = -1;
  Optional(json, "loyalty_level_position", LoyaltyLevelPosition);
  LoyaltyPoints = -1;
  Optional(json, "loyalty_points", LoyaltyPoints);
  Optional(json, "tutorial", Tutorial);
  Optional(json, "cashback_balance", CashbackBalance);
  Nested<Veltro::Corrim>(json, "corrim", Corrim);
  // Experience comes in two forms: flat, as in {"xp": 50, "level": 3}, or as a nested object. Both
  // flat keys are needed, since PlayerExperience requires both and would fail with one.
  if (json.Has("xp") && json.Has("level")) {
    Experience = ToObject<PlayerExperience>(json);
  } else {
    // Gives Experience a zeroed object first, so that it is not null when the nested key is
    // missing too.
    Experience = MakeRef<PlayerExperience>();
    Nested<PlayerExperience>(json, "experience", Experience);
  }
  Optional(json, "allocated_xp_multiplier", AllocatedXpMultiplier);
  Nested<Veltro::RewardMultiplierInfo>(json, "reward_multiplier_info", RewardMultiplierInfo);
  Optional(json, "login_type", LoginType);
  Optional(json, "running_bet_average", RunningBetAverage);
  Optional(json, "update_version", UpdateVersion);
  Items<DataContracts::Currency>(json, "currencies", Currencies);
  Optional(json, "name", Name);
}

}  // namespace Veltro
