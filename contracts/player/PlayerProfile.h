/*
 * Records of a player's profile, each filled by its own Read and passed on through a const alias
 * such as IBadge. DataContracts::PlayerProfile is the root and holds Badges and Stats by Ref.
 * Plain numbers start at 0, so a 0 in them doesn't tell whether one was sent.
 */
#pragma once

#include <map>

#include "contracts/registry/Reading.h"

namespace Veltro {

struct Badge : IJsonReadable {
  std::int32_t Id = 0;
  Text Name;
  Text Description;
  Text ImageURL;
  Text AssetId;

  void Read(const JsonValue& json) override;
};
using IBadge = const Badge;

struct Badges : IJsonReadable {
  std::optional<std::int32_t> ProfileBadgeId;
  List<Ref<IBadge>> AccountBadges;
  // Badge numbers by season name. The map can be null, and so can the list of a season that came
  // without badges.
  Ref<const std::map<std::string, List<std::int32_t>>> SeasonBadges;

  void Read(const JsonValue& json) override;
};
using IBadges = const Badges;

// Counts of the feature currency, for one season or for all time.
struct CorrimSeasonStats : IJsonReadable {
  std::int32_t Corrim = 0;
  std::int32_t Spins = 0;
  std::int32_t JackpotWins = 0;
  std::int32_t CorrimBonusSpins = 0;
  std::int32_t MiniBonusSpins = 0;
  std::int32_t TierUpgrades = 0;

  void Read(const JsonValue& json) override;
};
using ICorrimSeasonStats = const CorrimSeasonStats;

struct Stats : IJsonReadable {
  Ref<ICorrimSeasonStats> CurrentCorrimSeason;
  Ref<ICorrimSeasonStats> AllTime;

  void Read(const JsonValue& json) override;
};
using IStats = const Stats;

struct HeadStartTierConfiguration : IJsonReadable {
  std::int32_t TierId = 0;
  Text TierName;
  // Wider than CorrimSeasonStats::Corrim, so an amount from here may not fit there.
  std::int64_t CorrimAmount = 0;

  void Read(const JsonValue& json) override;
};
using IHeadStartTierConfiguration = const HeadStartTierConfiguration;

namespace DataContracts {

struct PlayerProfile : IJsonReadable {
  // The member hides the type of the same name, so code inside this struct must write
  // Veltro::Badges to mean the type.
  Ref<IBadges> Badges;
  Ref<IStats> Stats;
  Text ProfileName;

  void Read(const JsonValue& json) override;
};
using IPlayerProfile = const PlayerProfile;

}  // namespace DataContracts
}  // namespace Veltro
