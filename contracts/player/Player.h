#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

struct PlayerExperience : IJsonReadable {
  std::int64_t Xp = 0;
  std::int32_t Level = 0;

  void Read(const JsonValue& json) override;
};
using IPlayerExperience = const PlayerExperience;

// The player's amount of the feature currency.
struct Corrim : IJsonReadable {
  std::int64_t Amount = 0;
  float SpinToWinPercent = 0;
  std::int64_t SpinToWinIncrease = 0;
  std::optional<std::int32_t> TierId;

  void Read(const JsonValue& json) override;
};
using ICorrim = const Corrim;

struct RewardMultiplierInfo : IJsonReadable {
  float Multiplier = 0;
  std::int64_t Xp = 0;

  void Read(const JsonValue& json) override;
};
using IRewardMultiplierInfo = const RewardMultiplierInfo;

namespace DataContracts {

struct Currency : WritableRecord {
  Text Type;
  std::int64_t Value = 0;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ICurrency = const Currency;

}  // namespace DataContracts

// The player as the backend knows them. Nearly every answer brings one, and the one with the highest version
// counts.
struct Player : IJsonReadable {
  Text ApiToken;
  Text PlatformAccountId;
  Text GameAccountId;
  std::int64_t Balance = 0;
  std::int64_t VaultBalance = 0;
  Ref<IPlayerExperience> Experience;
  Ref<ICorrim> Corrim;
  Text EmailAddress;
  std::int32_t LoyaltyLevelPosition = 0;  // -1: unknown, as are the points
  std::int64_t LoyaltyPoints = 0;
  Text PreferredCurrency;
  Text Language;
  bool Tutorial = false;
  std::optional<std::int64_t> CashbackBalance;
  std::optional<float> AllocatedXpMultiplier;
  Ref<IRewardMultiplierInfo> RewardMultiplierInfo;
  Text LoginType;
  std::optional<double> RunningBetAverage;
  std::optional<std::int32_t> UpdateVersion;
  List<Ref<DataContracts::ICurrency>> Currencies;
  Text Name;

  void Read(const JsonValue& json) override;
};
using IPlayer = const Player;

}  // namespace Veltro
