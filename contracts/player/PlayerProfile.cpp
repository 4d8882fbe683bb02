/*
 * Fills the profile records from parsed JSON, from the top down: DataContracts::PlayerProfile
 * reads its badges and stats as nested records, and those read their own parts in turn. Badges and
 * stats are asked for with Absent::Fails, the profile name with Optional.
 * HeadStartTierConfiguration is read on its own, outside that tree.
 */
#include "contracts/player/PlayerProfile.h"

namespace Veltro {

void Badge::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "name", Name);
  Optional(json, "description", Description);
  Optional(json, "url", ImageURL);
  Optional(json, "asset_id", AssetId);
}

void Badges::Read(const JsonValue& json) {
  NonNull(json, "profile_badge_id", ProfileBadgeId);
  Items<Badge>(json, "account_badges", AccountBadges);
  // Stays null when the key is missing or holds no array, so a caller must check it before use.
  SeasonBadges = nullptr;
  const auto seasons = json.Find("season_badges");
  if (!seasons || !seasons->IsArray()) return;
  std::map<std::string, List<std::int32_t>> badges;
  for (const JsonValue season : seasons->EachItem()) {
    // The name is the map key, so a repeated season fills the same entry again: "Spring" with [1]
    // and then with [2] ends as [2].
    Values(season, "badges", badges[season["name"].AsString()]);
  }
  SeasonBadges = MakeRef<decltype(badges)>(std::move(badges));
}

void CorrimSeasonStats::Read(const JsonValue& json) {
  Optional(json, "corrim", Corrim);
  Optional(json, "spins", Spins);
  Optional(json, "jackpot_wins", JackpotWins);
  Optional(json, "corrim_bonus_spins", CorrimBonusSpins);
  Optional(json, "mini_bonus_spins", MiniBonusSpins);
  Optional(json, "tier_upgrades", TierUpgrades);
}

void Stats::Read(const JsonValue& json) {
  Nested<CorrimSeasonStats>(json, "current_season", CurrentCorrimSeason);
  Nested<CorrimSeasonStats>(json, "all_time", AllTime);
}

void HeadStartTierConfiguration::Read(const JsonValue& json) {
  Optional(json, "tier_id", TierId);
  Optional(json, "tier_name", TierName);
  Optional(json, "corrim_amount", CorrimAmount);
}

void DataContracts::PlayerProfile::Read(const JsonValue& json) {
  Nested<Veltro::Badges>(json, "badges", Badges, Absent::Fails);
  Nested<Veltro::Stats>(json, "stats", Stats, Absent::Fails);
  Optional(json, "profile_name", ProfileName);
}

}  // namespace Veltro
