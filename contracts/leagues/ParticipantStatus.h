#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

namespace ParticipantStatusTypes {

// Where the club would go if the round ended now.
enum class PromotionStatusEnum : std::int32_t { PROMOTION, NEUTRAL, DEMOTION };

inline constexpr Converter PromotionStatusEnumConverter(
    NamesOf<PromotionStatusEnum>({{PromotionStatusEnum::PROMOTION, "promotion"},
                                  {PromotionStatusEnum::NEUTRAL, "neutral"},
                                  {PromotionStatusEnum::DEMOTION, "demotion"}}));

}  // namespace ParticipantStatusTypes

// A club's standing in the round of its league.
struct ParticipantStatus : WritableRecord {
  std::int64_t TierId = 0;
  std::int64_t Points = 0;
  std::int64_t Rank = 0;
  ParticipantStatusTypes::PromotionStatusEnum PromotionStatus{};

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IParticipantStatus = const ParticipantStatus;

struct ParticipantStatusResponse : WritableRecord {
  Ref<IParticipantStatus> ParticipantStatus;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IParticipantStatusResponse = const ParticipantStatusResponse;

}  // namespace Veltro
