/*
 * Turns JSON into the award class that fits its "type". Create looks at the type to choose the
 * class, then the new object reads itself: Read takes the type once more, keeps the text and
 * passes "award_data" to the class's own ParseAward.
 */
#include "contracts/rewards/Award.h"

namespace Veltro {

void Award::Read(const JsonValue& json) {
  Required(json, "type", Type, AwardTypeResolver);
  json_ = json.Compact();
  // Without "award_data" the content keeps its default, so coins count 0. With it, coins need an
  // "amount", or the read throws.
  if (const auto data = json.Find("award_data")) ParseAward(*data);
}

Ref<IAward> Award::Create(const JsonValue& json) {
  switch (AwardTypeResolver.Create(json["type"].AsText())) {
    // These share one class, so only Type tells coins from gems afterwards.
    case AwardType::Coins:
    case AwardType::Corrim:
    case AwardType::ExtraCorrimBonus:
    case AwardType::Energy:
    case AwardType::Gems:
      return ToObject<AwardOf<std::int64_t>>(json);
    case AwardType::AllocatedItem:
      return ToObject<AwardOf<Ref<IAllocatedItem>>>(json);
    case AwardType::Badge:
      return ToObject<AwardOf<Ref<IBadge>>>(json);
    case AwardType::Tokens:
      return ToObject<AwardOf<Ref<ITokens>>>(json);
    case AwardType::Random:
      return ToObject<AwardOf<std::nullptr_t>>(json);
    case AwardType::Subscription:
    case AwardType::DripPackage:
      return ToObject<AwardOf<Ref<IRecurringRewardPackage>>>(json);
    case AwardType::CollectablesBox:
      return ToObject<AwardOf<Ref<ICollectablesBoxAward>>>(json);
    case AwardType::LiveOpsCollectible:
      return ToObject<AwardOf<Ref<ILiveOpsCollectible>>>(json);
    case AwardType::AwardPoints:
      return ToObject<AwardOf<Ref<IAwardPoints>>>(json);
    case AwardType::Currency:
      return ToObject<AwardOf<Ref<ICurrencyAward>>>(json);
    case AwardType::RewardPack:
      return ToObject<AwardOf<Ref<IRewardPack>>>(json);
    // Named instead of a default, so that compilers can warn when a new type has no case.
    case AwardType::Unknown:
    case AwardType::Vault:
      break;
  }
  return nullptr;
}

void AwardPoints::Read(const JsonValue& json) {
  Optional(json, "amount", Amount);
  Optional(json, "apply_to_leagues", ApplyToLeagues);
  Optional(json, "apply_to_intra_group", ApplyToIntraGroup);
}

void Enhancement::Read(const JsonValue& json) {
  Optional(json, "type", Type, EnhancementTypeResolver);
  Optional(json, "probability", Probability);
  Optional(json, "amount", Amount);
  // The member Award hides the struct of that name here, hence the Veltro prefix. Create may
  // return none even if the key is there.
  if (const auto award = json.Find("award")) Award = Veltro::Award::Create(*award);
}

}  // namespace Veltro
