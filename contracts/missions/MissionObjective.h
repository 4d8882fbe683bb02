/*
 * Describes what a mission asks for, how far the player has come and what combos of objectives
 * pay. The structs ending in Members hold the shared data, and the structs derived from them add
 * only a Read for one JSON form and the extra fields of that form. Holders keep references to the
 * const Members types, so code that uses an objective need not know which form it came from. The
 * enums start at Unknown, which is also the default of the members that use them.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// Declared only, as the lists below hold references. Code that looks inside a requirement or a
// reward must include its header.
struct Requirement;
struct Reward;

// Unknown covers both a missing status and a word that the reader does not know, so do not take it
// for NotStarted.
enum class MissionObjectiveStatusType : std::int32_t { Unknown, NotStarted, InProgress, Completed };
enum class MissionObjectiveLimitType : std::int32_t { Unknown, SpinCount };
enum class MissionObjectiveTargetType : std::int32_t { Unknown, Incremental };

enum class MissionObjectiveType : std::int32_t {
  Unknown,
  BetAmount,
  WinAmount,
  TotalSpins,
  TotalJackpots,
  BonusCollection,
  ConsecutiveWins,
  BigWinAmount,
  TotalBigWins,
  TotalSymbols,
  TotalWinningSymbols,
  SymbolWinAmount,
  CoinsBought,
  CollectDailyRewardBonus,
  CollectInstantBonus,
  CollectTurboBonus,
  IngameAction,
  LevelUpXTimes,
  MysteryGiftWinAmount,
  PaymentCount,
  ReachLevel,
  TotalMysteryGiftWins,
  WinAmountInDailyRewardBonus,
  WinAmountInTurboBonus,
  WinAmountInInstantBonus,
  XpAmount,
  CollectablesCollectBoxes,
  CollectablesOpenBoxes,
  CollectablesCollectItems,
  CollectablesCollectDuplicatePoints,
  CollectablesTradeDuplicatePoints,
  CollectablesTradeCount,
  CollectablesCompleteSet,
  ReachBriscoMultiplier,
  CompleteMissions
};

// Ties each enumerator to its word in the JSON. A new type needs an entry here as well as in the
// enum, or it will read as Unknown. The words need not mirror the enumerators:
// CollectablesCompleteSet is "collectables_complete_sets", in the plural.
inline constexpr auto MissionObjectiveTypeResolver = NamesOf<MissionObjectiveType>(
    {{MissionObjectiveType::BetAmount, "bet_amount"},
     {MissionObjectiveType::WinAmount, "win_amount"},
     {MissionObjectiveType::TotalSpins, "total_spins"},
     {MissionObjectiveType::TotalJackpots, "total_jackpots"},
     {MissionObjectiveType::BonusCollection, "bonus_collection"},
     {MissionObjectiveType::ConsecutiveWins, "consecutive_wins"},
     {MissionObjectiveType::BigWinAmount, "big_win_amount"},
     {MissionObjectiveType::TotalBigWins, "total_big_wins"},
     {MissionObjectiveType::TotalSymbols, "total_symbols"},
     {MissionObjectiveType::TotalWinningSymbols, "total_winning_symbols"},
     {MissionObjectiveType::SymbolWinAmount, "symbol_win_amount"},
     {MissionObjectiveType::CoinsBought, "coins_bought"},
     {MissionObjectiveType::CollectDailyRewardBonus, "collect_daily_reward_bonus"},
     {MissionObjectiveType::CollectInstantBonus, "collect_instant_bonus"},
     {MissionObjectiveType::CollectTurboBonus, "collect_turbo_bonus"},
     {MissionObjectiveType::IngameAction, "ingame_action"},
     {MissionObjectiveType::LevelUpXTimes, "level_up_x_times"},
     {MissionObjectiveType::MysteryGiftWinAmount, "mystery_gift_win_amount"},
     {MissionObjectiveType::PaymentCount, "payment_count"},
     {MissionObjectiveType::ReachLevel, "reach_level"},
     {MissionObjectiveType::TotalMysteryGiftWins, "total_mystery_gift_wins"},
     {MissionObjectiveType::WinAmountInDailyRewardBonus, "win_amount_in_daily_reward_bonus"},
     {MissionObjectiveType::WinAmountInTurboBonus, "win_amount_in_turbo_bonus"},
     {MissionObjectiveType::WinAmountInInstantBonus, "win_amount_in_instant_bonus"},
     {MissionObjectiveType::XpAmount, "xp_amount"},
     {MissionObjectiveType::CollectablesCollectBoxes, "collectables_collect_boxes"},
     {MissionObjectiveType::CollectablesOpenBoxes, "collectables_open_boxes"},
     {MissionObjectiveType::CollectablesCollectItems, "collectables_collect_items"},
     {MissionObjectiveType::CollectablesCollectDuplicatePoints, "collectables_collect_duplicate_points"},
     {MissionObjectiveType::CollectablesTradeDuplicatePoints, "collectables_trade_duplicate_points"},
     {MissionObjectiveType::CollectablesTradeCount, "collectables_trade_count"},
     {MissionObjectiveType::CollectablesCompleteSet, "collectables_complete_sets"},
     {MissionObjectiveType::ReachBriscoMultiplier, "reach_brisco_multiplier"},
     {MissionObjectiveType::CompleteMissions, "complete_missions"}});

// The part of a target that both JSON forms share. Objectives hold their targets through this
// type, whichever form was read.
struct MissionObjectiveTargetMembers : IJsonReadable {
  MissionObjectiveTargetType Type = MissionObjectiveTargetType::Unknown;
  std::int64_t Value = 0;  // reached so far
  // Unset when no goal was sent, which differs from a goal of 0. Check it before working out
  // progress against Value.
  std::optional<std::int64_t> TargetValue;
};
using IMissionObjectiveTarget = const MissionObjectiveTargetMembers;

// Adds no data, only the reading of the plain form, which has no percentages.
struct MissionObjectiveTarget : MissionObjectiveTargetMembers {
  void Read(const JsonValue& json) override;
};

// Reached is read from its own key and not worked out from Value and LimitValue, so the three are
// only as consistent as the JSON.
struct MissionObjectiveLimit : IJsonReadable {
  MissionObjectiveLimitType Type = MissionObjectiveLimitType::Unknown;
  std::int64_t LimitValue = 0;
  std::int64_t Value = 0;
  bool Reached = false;

  void Read(const JsonValue& json) override;
};
using IMissionObjectiveLimit = const MissionObjectiveLimit;

// One of the things to do in a mission.
struct MissionObjectiveMembers : IJsonReadable {
  Text InstanceId;
  // Taken from the end of InstanceId, not from a key of its own: "17/204/5/1203" gives 1203. It is
  // 0 when there was no id or when the form read does not derive it.
  std::int64_t TemplateId = 0;
  MissionObjectiveStatusType Status = MissionObjectiveStatusType::Unknown;
  // This list and the three after it can be unset as well as empty, so test each before going
  // through it.
  List<Ref<IMissionObjectiveTarget>> Targets;
  List<Ref<IMissionObjectiveLimit>> Limits;
  // Entries that the factory does not know are left out, so there may be fewer than the JSON
  // listed.
  List<Ref<const Requirement>> Conditions;
  List<Ref<const Reward>> Rewards;
  Text Name;
  Text Description;
  MissionObjectiveType Type = MissionObjectiveType::Unknown;
  // Kept as the text that was sent, so an unfamiliar label survives the read.
  Text Difficulty;
  bool OptedIn = false;
};
using IMissionObjective = const MissionObjectiveMembers;

struct MissionObjectiveExtensions {
  // The comparison is exact, so "Hard" does not count, and neither does a missing label.
  static bool IsDifficultyHard(IMissionObjective& objective) { return objective.Difficulty == "hard"; }
};

struct MissionObjective : MissionObjectiveMembers {
  // Not part of the base, so it cannot be reached through an IMissionObjective without a cast.
  List<std::int32_t> GameIds;

  void Read(const JsonValue& json) override;
};

// Adds the percentages now and before. PlwMissionObjective stores its targets as references to the
// base type, so a caller needs a cast to IPlwMissionObjectiveTarget to see them.
struct PlwMissionObjectiveTarget : MissionObjectiveTargetMembers {
  float Percentage = 0;
  float PercentageWas = 0;

  void Read(const JsonValue& json) override;
};
using IPlwMissionObjectiveTarget = const PlwMissionObjectiveTarget;

// An objective as clubs hear of it: with its progress, but without what it pays and asks for.
struct PlwMissionObjective : MissionObjectiveMembers {
  // Reads the ids, status, targets and texts alone. The other members keep their defaults, so Type
  // is Unknown and OptedIn is false whatever the JSON says.
  void Read(const JsonValue& json) override;
};

// Pays when several objectives are completed together.
struct ObjectiveCombo : IJsonReadable {
  Text InstanceId;
  // 32 bits wide and read directly, unlike the 64-bit id of an objective.
  std::int32_t TemplateId = 0;
  Text Name;
  Text Title;
  // Sent by the backend in the same words as an objective's status, and not worked out from the
  // objectives.
  MissionObjectiveStatusType Status = MissionObjectiveStatusType::Unknown;
  List<Ref<const Reward>> Rewards;

  void Read(const JsonValue& json) override;
};
using IObjectiveCombo = const ObjectiveCombo;

}  // namespace Veltro
