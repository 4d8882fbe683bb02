#pragma once

#include "contracts/rewards/RecurringReward.h"

namespace Veltro {

// A new member needs its text in AwardTypeResolver and a case in Award::Create. Unknown is 0 and
// has no text.
enum class AwardType : std::int32_t {
  Unknown,
  Coins,
  Corrim,
  AllocatedItem,
  Badge,
  ExtraCorrimBonus,
  Vault,
  Tokens,
  Random,
  Subscription,
  DripPackage,
  CollectablesBox,
  Energy,
  Gems,
  LiveOpsCollectible,
  AwardPoints,
  Currency,
  RewardPack
};

// The texts are those used in the JSON and don't always follow the member names: Tokens is
// "token".
inline constexpr auto AwardTypeResolver =
    NamesOf<AwardType>({{AwardType::Coins, "coins"},
                        {AwardType::Corrim, "corrim"},
                        {AwardType::AllocatedItem, "allocated_item"},
                        {AwardType::Badge, "badge"},
                        {AwardType::ExtraCorrimBonus, "extra_corrim_bonus"},
                        {AwardType::Vault, "vault"},
                        {AwardType::Tokens, "token"},
                        {AwardType::Random, "random"},
                        {AwardType::Subscription, "subscription"},
                        {AwardType::DripPackage, "drip_package"},
                        {AwardType::CollectablesBox, "collectables_box"},
                        {AwardType::Energy, "energy"},
                        {AwardType::Gems, "gems"},
                        {AwardType::LiveOpsCollectible, "liveops_collectible"},
                        {AwardType::AwardPoints, "award_points"},
                        {AwardType::Currency, "currency"},
                        {AwardType::RewardPack, "reward_pack"}});

// What a purchase grants.
struct Award : IJsonReadable {
  AwardType Type = AwardType::Unknown;

  void Read(const JsonValue& json) override;
  const std::string& ToString() const { return json_; }  // what it was read from

  static Ref<const Award> Create(const JsonValue& json);  // none for a type that grants nothing

 private:
  // Read calls this only when "award_data" is there, and after Type is set.
  virtual void ParseAward(const JsonValue& data) = 0;

  std::string json_;
};
using IAward = const Award;

// Does nothing, but AwardOf<std::nullptr_t> needs an overload to compile.
inline void ReadContents(const JsonValue&, std::nullptr_t&) {}  // of a random award: its kind says it all

// For example, type "coins" with {"amount": 50} as its "award_data" becomes an
// AwardOf<std::int64_t> whose AwardData is 50.
template <class T>
struct AwardOf : Award {
  // Value-initialised, so it is 0 or an empty reference until ParseAward fills it.
  T AwardData{};

 private:
  void ParseAward(const JsonValue& data) override { ReadContents(data, AwardData); }
};
template <class T>
using IAwardOf = const AwardOf<T>;

struct AwardPoints : IJsonReadable {
  std::int32_t Amount = 0;
  bool ApplyToLeagues = false;
  bool ApplyToIntraGroup = false;

  void Read(const JsonValue& json) override;
};
using IAwardPoints = const AwardPoints;

// Nothing is a kind that can be sent, whereas Unknown has no text of its own.
enum class EnhancementType : std::int32_t { Unknown, Nothing, Multiplier, Bonus, Upgrade };

inline constexpr auto EnhancementTypeResolver =
    NamesOf<EnhancementType>({{EnhancementType::Nothing, "nothing"},
                              {EnhancementType::Multiplier, "multiplier"},
                              {EnhancementType::Bonus, "bonus"},
                              {EnhancementType::Upgrade, "upgrade"}});

// What an award of an upsell offer may gain.
struct Enhancement : IJsonReadable {
  EnhancementType Type = EnhancementType::Unknown;
  float Probability = 0;
  std::int64_t Amount = 0;
  // None if no award was sent, or if its type has no class in Award::Create.
  Ref<IAward> Award;

  void Read(const JsonValue& json) override;
};
using IEnhancement = const Enhancement;

}  // namespace Veltro
