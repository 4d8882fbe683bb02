#include "contracts/rewards/Award.h"

namespace Veltro {
namespace {

std::int64_t ReadAmount(const JsonValue& data) { return data["amount"].AsLong(); }
std::nullptr_t ReadNothing(const JsonValue&) { return nullptr; }

template <class T>
Ref<const T> ReadRecord(const JsonValue& data) {
  return ToObject<T>(data);
}

template <class T>
Ref<IAward> Make(T (*parse)(const JsonValue&), const JsonValue& json) {
  const auto award = MakeRef<AwardOf<T>>(parse);
  award->Read(json);
  return award;
}

}  // namespace

void Award::Read(const JsonValue& json) {
  Required(json, "type", Type, AwardTypeResolver);
  json_ = json.Compact();
  if (const auto data = json.Find("award_data")) ParseAward(*data);
}

Ref<IAward> Award::Create(const JsonValue& json) {
  switch (AwardTypeResolver.Create(json["type"].AsText())) {
    case AwardType::Coins:
    case AwardType::Corrim:
    case AwardType::ExtraCorrimBonus:
    case AwardType::Energy:
    case AwardType::Gems:
      return Make(&ReadAmount, json);
    case AwardType::AllocatedItem:
      return Make(&ReadRecord<AllocatedItem>, json);
    case AwardType::Badge:
      return Make(&ReadRecord<Badge>, json);
    case AwardType::Tokens:
      return Make(&ReadRecord<Tokens>, json);
    case AwardType::Random:
      return Make(&ReadNothing, json);
    case AwardType::Subscription:
    case AwardType::DripPackage:
      return Make(&ReadRecord<RecurringRewardPackage>, json);
    case AwardType::CollectablesBox:
      return Make(&ReadRecord<CollectablesBoxAward>, json);
    case AwardType::LiveOpsCollectible:
      return Make(&ReadRecord<LiveOpsCollectible>, json);
    case AwardType::AwardPoints:
      return Make(&ReadRecord<AwardPoints>, json);
    case AwardType::Currency:
      return Make(&ReadRecord<CurrencyAward>, json);
    case AwardType::RewardPack:
      return Make(&ReadRecord<RewardPack>, json);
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
  if (const auto award = json.Find("award")) Award = Veltro::Award::Create(*award);
}

}  // namespace Veltro
