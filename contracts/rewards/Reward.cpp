/*
 * Turns the backend's JSON into reward records. Reward::Create picks a class by the "type" text
 * and has it read itself; that class lets Reward::Read take the common fields first and then reads
 * its own value. Packs and random rewards call Reward::Create again for what they contain, so
 * rewards can nest. The reward settings and the text of a reward source are handled here as well.
 */
#include "contracts/rewards/Reward.h"

namespace Veltro {
namespace {

// An amount that may come as null, or as a text that says nothing.
void ReadAmount(const JsonValue& json, std::optional<std::int64_t>& amount) {
  // Cleared first, so that no earlier amount survives when the JSON has none.
  amount.reset();
  const auto value = json.Find("value");
  const Text text = value ? value->AsText() : Text();
  // The text only decides whether there is an amount; the number itself comes from the JSON value.
  // Missing, null, "" and "null" all end as none, which a caller can tell from 0.
  if (text && !text->empty() && text != "null") amount = value->AsLong();
}

}  // namespace

void Reward::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "type", Type, RewardTypeResolver);
  Optional(json, "autocollect", Autocollect);
}

void ValueReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Optional(json, "value", Value);
}

void NullableLongValueReward::Read(const JsonValue& json) {
  Reward::Read(json);
  ReadAmount(json, Value);
}

void AllocatedItemReward::Read(const JsonValue& json) {
  Reward::Read(json);
  // An item under "item_info" wins over one under "value": with asset "a" in the first and "b" in
  // the second, Value holds "a".
  Nested<AllocatedItem>(json, json.Has("item_info") ? "item_info" : "value", Value);
}

void BadgeReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Nested<Badge>(json, "value", Value);
}

void LiveOpsCollectibleReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Nested<LiveOpsCollectible>(json, "value", Value);
}

void RandomisedReward::Read(const JsonValue& json) {
  Optional(json, "chance", Chance);
  // Without a "reward" Item stays null. Going through Create lets a candidate be of any reward
  // class, even another random reward.
  if (const auto reward = json.Find("reward")) Item = Reward::Create(*reward);
}

void RandomReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Items<RandomisedReward>(json, "value", Value);
}

void RewardPack::Read(const JsonValue& json) {
  Optional(json, "asset_id", AssetId);
  // Create gives null for a null entry and the entry keeps its place, so [null, gems] yields a
  // list of two.
  EachItemBy(json, "rewards", Rewards, &Reward::Create);
  // Must come before the two reads: a pack sent without these texts then has empty ones instead of
  // none.
  Name = Description = "";
  Optional(json, "name", Name);
  Optional(json, "description", Description);
  Optional(json, "special_animation", HasSpecialAnimation);
}

void RewardPackReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Nested<RewardPack>(json, "value", Value);
}

void CurrencyAward::Read(const JsonValue& json) {
  Optional(json, "type", Type);
  ReadAmount(json, Value);
}

void CurrencyReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Nested<CurrencyAward>(json, "value", Value);
}

void CollectablesBoxAward::Read(const JsonValue& json) {
  Optional(json, "album_id", AlbumId);
  Optional(json, "tier_id", TierId);
  Optional(json, "description", Description);
  Optional(json, "box_mod_category", BoxModifierCategory, BoxModifierCategoryResolver);
}

void CollectablesBoxReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Nested<CollectablesBoxAward>(json, "value", Value);
}

void StashUpgrade::Read(const JsonValue& json) {
  Optional(json, "stash_id", StashId);
  Optional(json, "tier_index", TierIndex);
}

void StashUpgradeReward::Read(const JsonValue& json) {
  Reward::Read(json);
  Nested<StashUpgrade>(json, "value", Value);
}

Ref<IReward> Reward::Create(const JsonValue& json) {
  // Has to precede the lookup, because the end of this method makes a Reward of whatever the table
  // does not know, while null must give none.
  if (json.IsNull()) return nullptr;
  // A type needs an entry here for its class and one in RewardTypeResolver for its Type. With only
  // the latter, as for "vault", "token" and "corrim_strike_points", it becomes a plain Reward that
  // has its Type but no value.
  static constexpr std::array Kinds{KindOf<IReward, ValueReward>("coins"),
                                    KindOf<IReward, ValueReward>("corrim"),
                                    KindOf<IReward, AllocatedItemReward>("allocated_item"),
                                    KindOf<IReward, BadgeReward>("badge"),
                                    KindOf<IReward, ValueReward>("extra_corrim_bonus"),
                                    KindOf<IReward, RandomReward>("random"),
                                    KindOf<IReward, NullableLongValueReward>("contribution_coins"),
                                    KindOf<IReward, NullableLongValueReward>("league_points"),
                                    KindOf<IReward, ValueReward>("energy"),
                                    KindOf<IReward, CollectablesBoxReward>("collectable_box"),
                                    KindOf<IReward, CollectablesBoxReward>("collectables_box"),
                                    KindOf<IReward, ValueReward>("gems"),
                                    KindOf<IReward, LiveOpsCollectibleReward>("liveops_collectible"),
                                    KindOf<IReward, RewardPackReward>("reward_pack"),
                                    KindOf<IReward, CurrencyReward>("currency"),
                                    KindOf<IReward, CurrencyReward>("objective_currency"),
                                    KindOf<IReward, StashUpgradeReward>("stash_upgrade")};
  const auto reward = ReadKind(Kinds, json["type"].AsText(), json);
  // A type that the table lacks still gives a reward: "surprise" becomes a plain Reward of Type
  // Unknown.
  return reward ? reward : Ref<IReward>(ToObject<Reward>(json));
}

Text RewardSourceExtensions::AsString(RewardSourceType source) {
  const std::string_view text = RewardSourceFactory.Text(source);
  // The table answers with an empty text for a source that has no name; callers get none instead.
  return text.empty() ? Text() : Text(text);
}

void RewardsConfiguration::Read(const JsonValue& json) {
  Required(json, "rewards_collect_call_url", RewardsCollectCallUrl);
  Optional(json, "rewards_list_url", RewardsListUrl);
}

void RewardMultiplierSettings::Read(const JsonValue& json) {
  EachItem<LoyaltyMultiplier>(json, "loyalty_multipliers", LoyaltyMultipliers, Absent::Empties);
  EachItem<XpMultiplier>(json, "xp_multipliers", XpMultipliers, Absent::Empties);
}

}  // namespace Veltro
