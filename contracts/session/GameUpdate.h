/*
 * Declares the records for updates during play and for the answers to bets. Each is an
 * ErrorableData, apart from the two that hold settings. The answers to a settled bet build on each
 * other: BetSettledData adds the vault to AfterSpinUpdateData, and ProcessedSpinData is the same
 * under a name of its own. Reading happens in Read, and what was not sent mostly stays null.
 */
#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro {

// Declared but not defined here, which spares users of this header the headers of all these
// records. Code that looks inside one of them must include its header itself.
struct AllocatedItem;
struct BonusesStatus;
struct GamesConfiguration;
struct GlobalVault;
struct JackpotStatus;
struct JackpotWin;
struct JackpotsUpdate;
struct Level;
struct PiggyBank;
struct Player;
struct ProgressionMeter;
struct ProgressionMeterReward;
struct UncollectedReward;
namespace DataContracts {
struct Season;
}

// What may have changed while the player plays, asked for again and again.
struct GameUpdate : ErrorableData {
  Ref<const Player> User;
  // Several members bear the name of their type, which is why the type is written with its
  // namespace.
  Ref<const Veltro::BonusesStatus> BonusesStatus;
  Ref<const Veltro::JackpotsUpdate> JackpotsUpdate;
  Ref<const Veltro::GlobalVault> GlobalVault;
  // Null when the answer has no "game_categories"; keep the configuration known so far.
  Ref<const Veltro::GamesConfiguration> GamesConfiguration;
  List<Ref<const AllocatedItem>> AllocatedItems;
  Ref<const ProgressionMeter> ProgressMeter;
  List<Ref<const ProgressionMeterReward>> ProgressMeterRewards;
  List<Ref<const Level>> Levels;
  List<Ref<const UncollectedReward>> UncollectedRewards;
  Ref<const Veltro::PiggyBank> PiggyBank;

  void Read(const JsonValue& json) override;
};
using IGameUpdate = const GameUpdate;

struct GameUpdateConfiguration : IJsonReadable {
  Text Url;
  std::int32_t Interval = 0;  // seconds

  void Read(const JsonValue& json) override;
};
using IGameUpdateConfiguration = const GameUpdateConfiguration;

struct AfterSpinUpdateData : ErrorableData {
  Ref<const Player> User;
  // Starts as an empty list, as does the next one, so both can be walked through even before Read.
  List<Ref<const JackpotWin>> JackpotWins = EmptyList();
  List<Ref<const JackpotStatus>> JackpotStatuses = EmptyList();
  Ref<const DataContracts::Season> Season;

  void Read(const JsonValue& json) override;
};
using IAfterSpinUpdateData = const AfterSpinUpdateData;

struct BetPlacedData : ErrorableData {
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IBetPlacedData = const BetPlacedData;

// Whatever handles an AfterSpinUpdateData can handle this too; only the vault is added.
struct BetSettledData : AfterSpinUpdateData {
  Ref<const Veltro::GlobalVault> GlobalVault;

  void Read(const JsonValue& json) override;
};
using IBetSettledData = const BetSettledData;

// Answers a bet that was placed and settled in one call.
struct ProcessedSpinData : BetSettledData {};
using IProcessedSpinData = const ProcessedSpinData;

struct FeatureTotalWinChangedData : ErrorableData {
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IFeatureTotalWinChangedData = const FeatureTotalWinChangedData;

// When to warn of a bet that is large for the player's balance.
struct BetWarningPopup : IJsonReadable {
  // Off unless the backend turns it on, so an empty object means no warning.
  bool Enabled = false;
  float BalancePercent = 0;
  std::int32_t LifeTimeShowCount = 0;
  std::int32_t Cooldown = 0;
  std::int64_t MaxXpValue = 0;

  void Read(const JsonValue& json) override;
};
using IBetWarningPopup = const BetWarningPopup;

}  // namespace Veltro
