/*
 * Writes and reads the request that collects bonuses, and reads the answers to a collect call and
 * a status call. The request holds a list of CollectedBonus records, which write their own members
 * into an object that the request opens for them. BonusFactory builds the bonuses in both answers.
 */
#include "contracts/bonuses/BonusesService.h"

#include "contracts/bonuses/BonusFactory.h"
#include "contracts/player/Player.h"

namespace Veltro {

void CollectedBonus::Read(const JsonValue& json) {
  Required(json, "bonus_type", BonusType);
  NonNull(json, "index", Index);
}
void CollectedBonus::Write(JsonWriter& json) const {
  json.Key("bonus_type").Value(BonusType);
  WriteOptional(json, "index", Index);
}

void BonusCollectRequestDataParams::Read(const JsonValue& json) {
  EachItem<CollectedBonus>(json, "bonuses_to_collect", BonusesToCollect, Absent::AlsoNull);
}
void BonusCollectRequestDataParams::Write(JsonWriter& json) const {
  // An unset list writes no key at all, while an empty one writes an empty array.
  if (!BonusesToCollect) return;
  json.Key("bonuses_to_collect").BeginArray();
  for (const auto& bonus : *BonusesToCollect) {
    // CollectedBonus::Write emits bare members, so the braces have to come from here.
    json.BeginObject();
    bonus->Write(json);
    json.EndObject();
  }
  json.EndArray();
}

void BonusesCollectResponse::Read(const JsonValue& json) {
  BonusFactory::ReadAll(json, "BonusesCollectResponse", Bonuses, Absent::AlsoNull);
  Nested<Player>(json, "user", User, Absent::AlsoNull);
  // Either part alone is enough.
  if (!Bonuses && !User) throw JsonException("The answer names nothing that was collected");
}

void BonusesStatusResponse::Read(const JsonValue& json) {
  BonusFactory::ReadAll(json, "BonusesStatusResponse", Bonuses, Absent::AlsoNull);
}

}  // namespace Veltro
