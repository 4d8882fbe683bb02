/*
 * Plain records for loyalty tiers and for the multipliers tied to loyalty levels, experience and
 * league tiers. They refer to levels and tiers by id, and matching them up is left to the caller.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct LoyaltyConfiguration : IJsonReadable {
  bool Show = false;

  void Read(const JsonValue& json) override;
};
using ILoyaltyConfiguration = const LoyaltyConfiguration;

struct LoyaltyMultiplier : IJsonReadable {
  // 32 bits here and in LoyaltyTier, but 64 in LoyaltyLevel, so compare the ids in the wider type.
  std::int32_t LoyaltyLevelId = 0;
  float Value = 0;

  void Read(const JsonValue& json) override;
};
using ILoyaltyMultiplier = const LoyaltyMultiplier;

struct LoyaltyTier : IJsonReadable {
  std::int32_t LoyaltyLevelId = 0;
  std::int64_t MinValue = 0;
  std::int64_t MaxValue = 0;
  bool IsEnabled = false;

  void Read(const JsonValue& json) override;
};
using ILoyaltyTier = const LoyaltyTier;

struct XpMultiplier : IJsonReadable {
  float Value = 0;
  std::int64_t XpRequired = 0;

  void Read(const JsonValue& json) override;
};
using IXpMultiplier = const XpMultiplier;

struct LeaguesMultiplier : IJsonReadable {
  std::int32_t TierId = 0;
  float Value = 0;

  void Read(const JsonValue& json) override;
};
using ILeaguesMultiplier = const LeaguesMultiplier;

}  // namespace Veltro
