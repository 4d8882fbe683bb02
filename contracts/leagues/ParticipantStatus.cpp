/*
 * Reads and writes a club's standing, alone or wrapped in a response whose one field may be
 * missing.
 */
#include "contracts/leagues/ParticipantStatus.h"

#include "contracts/player/ReadKnown.h"

namespace Veltro {

void ParticipantStatus::Read(const JsonValue& json) {
  Required(json, "tier_id", TierId);
  Required(json, "points", Points);
  Required(json, "rank", Rank);
  // An unknown word becomes NEUTRAL instead of failing the record, and is then written back as
  // neutral.
  PromotionStatus = KnownOr(ParticipantStatusTypes::PromotionStatusEnum::NEUTRAL, json, "promotion_status",
                            ParticipantStatusTypes::PromotionStatusEnumConverter, "promotion status");
}

void ParticipantStatus::Write(JsonWriter& json) const {
  json.Key("tier_id").Value(TierId);
  json.Key("points").Value(Points);
  json.Key("rank").Value(Rank);
  json.Key("promotion_status")
      .Value(ParticipantStatusTypes::PromotionStatusEnumConverter.ToString(PromotionStatus));
}

void ParticipantStatusResponse::Read(const JsonValue& json) {
  // The type is qualified because the member of the same name hides it here.
  Nested<Veltro::ParticipantStatus>(json, "participant_status", ParticipantStatus, Absent::AlsoNull);
}

void ParticipantStatusResponse::Write(JsonWriter& json) const {
  WriteOptional(json, "participant_status", ParticipantStatus);
}

}  // namespace Veltro
