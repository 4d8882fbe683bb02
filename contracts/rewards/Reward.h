/*
 * Describes what the backend can give a player and where it came from. A reward is a Reward, or a
 * RewardOf<T> that adds a typed Value; the "type" text decides which, through Reward::Create.
 * Callers hold a Ref<IReward> and cast it to the concrete class to reach the value. Values are
 * plain numbers, optional numbers or records of their own, and packs and random rewards contain
 * further rewards. The name tables tie the enums to the texts used in JSON.
 */
#pragma once

#include "contracts/player/AllocatedItem.h"
#include "contracts/player/Loyalty.h"
#include "contracts/player/PlayerProfile.h"
#include "contracts/rewards/Payloads.h"

namespace Veltro {

// Numbered from 0 in the order below, so a value put in the middle shifts those after it. Rewards
// are read by the texts of RewardTypeResolver, not by these numbers.
enum class RewardType : std::int32_t {
  Unknown,
  Coins,
  Corrim,
  AllocatedItem,
  Badge,
  ExtraCorrimBonus,
  Vault,
  Tokens,
  Random,
  ContributionCoins,
  LeaguePoints,
  Energy,
  CollectableBox,
  Gems,
  LiveOpsCollectible,
  RewardPack,
  Currency,
  CorrimStrikePoints,
  ObjectiveCurrency,
  StashUpgrade
};

// Gives a text to each type but Unknown. CollectableBox has two texts and Tokens is "token" in the
// singular, so the texts cannot be derived from the names. A type text that is not listed leaves a
// reward's Type at Unknown.
inline constexpr auto RewardTypeResolver =
    NamesOf<RewardType>({{RewardType::Coins, "coins"},
                         {RewardType::Corrim, "corrim"},
                         {RewardType::AllocatedItem, "allocated_item"},
                         {RewardType::Badge, "badge"},
                         {RewardType::ExtraCorrimBonus, "extra_corrim_bonus"},
                         {RewardType::Vault, "vault"},
                         {RewardType::Tokens, "token"},
                         {RewardType::Random, "random"},
                         {RewardType::ContributionCoins, "contribution_coins"},
                         {RewardType::LeaguePoints, "league_points"},
                         {RewardType::Energy, "energy"},
                         {RewardType::CollectableBox, "collectable_box"},
                         {RewardType::CollectableBox, "collectables_box"},
                         {RewardType::Gems, "gems"},
                         {RewardType::LiveOpsCollectible, "liveops_collectible"},
                         {RewardType::RewardPack, "reward_pack"},
                         {RewardType::Currency, "currency"},
                         {RewardType::CorrimStrikePoints, "corrim_strike_points"},
                         {RewardType::ObjectiveCurrency, "objective_currency"},
                         {RewardType::StashUpgrade, "stash_upgrade"}});

// Something that the backend gives the player. Those without a value are plain Rewards.
struct Reward : IJsonReadable {
  std::int32_t Id = 0;
  // Unknown does not mean that the reward is missing: a reward of a type without a name here is
  // kept, with its Id.
  RewardType Type = RewardType::Unknown;
  bool Autocollect = false;

  // Reads the common fields only. Each derived reward below calls it first; one that did not would
  // lose Id, Type and Autocollect.
  void Read(const JsonValue& json) override;

  static Ref<const Reward> Create(const JsonValue& json);  // none for null
};
using IReward = const Reward;

// Adds the value to a reward. Read is not overridden here, so a struct derived from this one must
// read Value itself, or Value keeps what it starts with: 0 for a number, none for an optional,
// null for a Ref.
template <class T>
struct RewardOf : Reward {
  T Value{};
};
template <class T>
using IRewardOf = const RewardOf<T>;

// Value starts at 0, so a reward without an amount looks like one of 0. NullableLongValueReward
// keeps the two apart.
struct ValueReward : RewardOf<std::int64_t> {
  void Read(const JsonValue& json) override;
};
// Value is none when the amount is missing, null, "" or the text "null".
struct NullableLongValueReward : RewardOf<std::optional<std::int64_t>> {
  void Read(const JsonValue& json) override;
};
// The item may be sent under either of two keys, "item_info" or "value".
struct AllocatedItemReward : RewardOf<Ref<IAllocatedItem>> {
  void Read(const JsonValue& json) override;
};
struct BadgeReward : RewardOf<Ref<IBadge>> {
  void Read(const JsonValue& json) override;
};
struct LiveOpsCollectibleReward : RewardOf<Ref<ILiveOpsCollectible>> {
  void Read(const JsonValue& json) override;
};

// One of the rewards that may come out.
struct RandomisedReward : IJsonReadable {
  // Kept as sent, without scaling.
  float Chance = 0;
  // Null when no reward was sent, or a null.
  Ref<IReward> Item;

  void Read(const JsonValue& json) override;
};
using IRandomisedReward = const RandomisedReward;

// Holds the candidates with their chances, not an outcome; nothing here draws one.
struct RandomReward : RewardOf<List<Ref<IRandomisedReward>>> {
  void Read(const JsonValue& json) override;
};

struct RewardPack : IJsonReadable {
  Text AssetId;
  List<Ref<IReward>> Rewards;  // null where a null was sent
  // After Read, this and Description are empty rather than none when they were not sent.
  Text Name;
  Text Description;
  bool HasSpecialAnimation = false;

  void Read(const JsonValue& json) override;
};
using IRewardPack = const RewardPack;

struct RewardPackReward : RewardOf<Ref<IRewardPack>> {
  void Read(const JsonValue& json) override;
};

// An amount of a currency that has only a name.
struct CurrencyAward : IJsonReadable {
  // Free text and not a RewardType, so a new currency keeps its name without an entry in a table.
  // The RewardType of the CurrencyReward around it says only that it is a currency.
  Text Type;
  // None and 0 differ here, by the same rule as in NullableLongValueReward.
  std::optional<std::int64_t> Value;

  void Read(const JsonValue& json) override;
};
using ICurrencyAward = const CurrencyAward;

struct CurrencyReward : RewardOf<Ref<ICurrencyAward>> {
  void Read(const JsonValue& json) override;
};

// None has no text in the resolver below; it is what a box starts with.
enum class BoxModifierCategory : std::int32_t { None, BoxModified, SpecialItemChance, DefiniteSpecialItem };

inline constexpr auto BoxModifierCategoryResolver =
    NamesOf<BoxModifierCategory>({{BoxModifierCategory::BoxModified, "box_modified"},
                                  {BoxModifierCategory::SpecialItemChance, "special_item_chance"},
                                  {BoxModifierCategory::DefiniteSpecialItem, "definite_special_item"}});

struct CollectablesBoxAward : IJsonReadable {
  std::int32_t AlbumId = 0;
  std::int32_t TierId = 0;
  Text Description;
  // The type needs its namespace because the member has the same name and hides it inside the
  // struct.
  Veltro::BoxModifierCategory BoxModifierCategory = Veltro::BoxModifierCategory::None;

  void Read(const JsonValue& json) override;
};
using ICollectablesBoxAward = const CollectablesBoxAward;

struct CollectablesBoxReward : RewardOf<Ref<ICollectablesBoxAward>> {
  void Read(const JsonValue& json) override;
};

struct StashUpgrade : IJsonReadable {
  std::int32_t StashId = 0;
  std::int32_t TierIndex = 0;

  void Read(const JsonValue& json) override;
};
using IStashUpgradeReward = const StashUpgrade;

// IStashUpgradeReward is the const StashUpgrade that serves as the value, whereas this struct is
// the reward around it. The two names are easily mixed up.
struct StashUpgradeReward : RewardOf<Ref<IStashUpgradeReward>> {
  void Read(const JsonValue& json) override;
};

// Where a reward comes from.
enum class RewardSourceType : std::int32_t {
  Unknown,
  Mission,
  Objective,
  ObjectiveCount,
  Quest,
  QuestMission,
  Subscription,
  DripPackage,
  CorrimMilestone,
  LeaguesRoundReward,
  CollectableAlbum,
  CollectableSet,
  CollectableTrade,
  CollectableGift,
  IntraGroupTournamentReward,
  Ads,
  LowOnCoins,
  BattlePass,
  Tapjoy,
  CorrimStrikeMission,
  CorrimStrikeObjectiveCount,
  CorrimStrikeObjective,
  ObjectiveCombo,
  CorrimStrikeReward,
  Crm,
  SpinToWin,
  LevelUp,
  Trade,
  PaymentComplete,
  Stash,
  PaymentsTransaction
};

// Works in both directions: Create turns a text into a source, and Text turns a source into its
// text. Each source but Unknown has one. Texts do not strictly follow the names:
// IntraGroupTournamentReward is "intra_group_tournament", while LeaguesRoundReward keeps its
// ending as "leagues_round_reward".
inline constexpr auto RewardSourceFactory = NamesOf<RewardSourceType>(
    {{RewardSourceType::Mission, "mission"},
     {RewardSourceType::Objective, "objective"},
     {RewardSourceType::ObjectiveCount, "objective_count"},
     {RewardSourceType::Quest, "quest"},
     {RewardSourceType::QuestMission, "quest_mission"},
     {RewardSourceType::Subscription, "subscription"},
     {RewardSourceType::DripPackage, "drip_package"},
     {RewardSourceType::CorrimMilestone, "corrim_milestone"},
     {RewardSourceType::LeaguesRoundReward, "leagues_round_reward"},
     {RewardSourceType::CollectableAlbum, "collectable_album"},
     {RewardSourceType::CollectableSet, "collectable_set"},
     {RewardSourceType::CollectableTrade, "collectable_trade"},
     {RewardSourceType::CollectableGift, "collectable_gift"},
     {RewardSourceType::IntraGroupTournamentReward, "intra_group_tournament"},
     {RewardSourceType::Ads, "ads"},
     {RewardSourceType::LowOnCoins, "low_on_coins"},
     {RewardSourceType::BattlePass, "battle_pass"},
     {RewardSourceType::Tapjoy, "tapjoy"},
     {RewardSourceType::CorrimStrikeMission, "corrim_strike_mission"},
     {RewardSourceType::CorrimStrikeObjectiveCount, "corrim_strike_objective_count"},
     {RewardSourceType::CorrimStrikeObjective, "corrim_strike_objective"},
     {RewardSourceType::ObjectiveCombo, "objective_combo"},
     {RewardSourceType::CorrimStrikeReward, "corrim_strike_reward"},
     {RewardSourceType::Crm, "crm"},
     {RewardSourceType::SpinToWin, "spin_to_win"},
     {RewardSourceType::LevelUp, "level_up"},
     {RewardSourceType::Trade, "trade"},
     {RewardSourceType::PaymentComplete, "payment_complete"},
     {RewardSourceType::Stash, "stash"},
     {RewardSourceType::PaymentsTransaction, "payments_transaction"}});

struct RewardSourceExtensions {
  static Text AsString(RewardSourceType source);  // none for Unknown
};

// The collect URL is required, so reading fails without it; the list URL may be none.
struct RewardsConfiguration : IJsonReadable {
  Text RewardsCollectCallUrl;
  Text RewardsListUrl;

  void Read(const JsonValue& json) override;
};
using IRewardsConfiguration = const RewardsConfiguration;

struct RewardMultiplierSettings : IJsonReadable {
  List<Ref<ILoyaltyMultiplier>> LoyaltyMultipliers;
  List<Ref<IXpMultiplier>> XpMultipliers;

  void Read(const JsonValue& json) override;
};
using IRewardMultiplierSettings = const RewardMultiplierSettings;

}  // namespace Veltro
