/*
 * Turns a condition sent as JSON into the class that its "type" names. RequirementsFactory::Create
 * picks the row, and the Read of that class fills the object. The overrides of Read call
 * Requirement::Read first for the operator and then read their own target, whose key differs by
 * class.
 */
#include "contracts/player/Requirement.h"

namespace Veltro {

void Requirement::Read(const JsonValue& json) {
  using enum Veltro::RelationalOperator;
  static constexpr auto Names = NamesOf<Veltro::RelationalOperator>({{GreaterThanOrEquals, "=>"},
                                                                     {LessThanOrEquals, "<="},
                                                                     {GreaterThan, ">"},
                                                                     {LessThan, "<"},
                                                                     {IsEquals, "=="},
                                                                     {IsNotEquals, "!="},
                                                                     {Between, "BETWEEN"}});
  // Inside the class the plain name RelationalOperator is this member, which is why the table
  // above writes Veltro:: for the enum.
  Optional(json, "relational_operator", RelationalOperator, Names);
}

void CorrimTierRequirement::Read(const JsonValue& json) {
  Requirement::Read(json);
  Optional(json, "corrim_tier_id", Target);
}

// Also serves the win, wager and big win multiplier classes, which differ just in their Type. A
// threshold of 100 with a threshold2 of 500 gives Target 100 and SecondTarget 500.
void ThresholdRequirement::Read(const JsonValue& json) {
  Requirement::Read(json);
  Optional(json, "threshold", Target);
  Optional(json, "threshold2", SecondTarget);
}

void BoxTierRequirement::Read(const JsonValue& json) {
  Requirement::Read(json);
  Optional(json, "box_tier_id", Target);
}

void LiveOpsRequirement::Read(const JsonValue& json) {
  Requirement::Read(json);
  Optional(json, "liveops_event_internal_name", Target);
}

Ref<IRequirement> RequirementsFactory::Create(const JsonValue& json) {
  // A new kind needs a row here, or its objects come back as null. The rows name IRequirement
  // because std::array can deduce its type only from rows of one type.
  static constexpr std::array Kinds{KindOf<IRequirement, CorrimTierRequirement>("corrim_tier"),
                                    KindOf<IRequirement, WinRequirement>("win"),
                                    KindOf<IRequirement, WagerRequirement>("wager"),
                                    KindOf<IRequirement, BigWinMultiplierRequirement>("big_win_multiplier"),
                                    KindOf<IRequirement, BoxTierRequirement>("box_tier"),
                                    KindOf<IRequirement, LiveOpsRequirement>("liveops")};
  return ReadKind(Kinds, json["type"].AsText(), json);
}

}  // namespace Veltro
