/*
 * Reads the loyalty levels and the table of benefits, whose cells name their level by id.
 */
#include "contracts/player/LoyaltyTable.h"

namespace Veltro {

void LoyaltyLevel::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "name", Name);
  Required(json, "points_to_unlock", PointsToUnlock);
}

void LoyaltyBonusCell::Read(const JsonValue& json) {
  Required(json, "loyalty_level_id", LoyaltyLevelId);
  Required(json, "value", Value);
  // Stays text, so a type that LoyaltyBonusCellTypes does not list cannot fail the read.
  Required(json, "type", Type);
}

void DataContracts::LoyaltyBonus::Read(const JsonValue& json) {
  Required(json, "bonus_name", BonusName);
  Required(json, "bonus_id", BonusId);
  EachItem<LoyaltyBonusCell>(json, "cells", Cells, Absent::Fails);
}

// Both tables must be there even when status is false.
void LoyaltyResponse::Read(const JsonValue& json) {
  Required(json, "status", Status);
  EachItem<LoyaltyLevel>(json, "loyalty_levels", LoyaltyLevels, Absent::Fails);
  EachItem<DataContracts::LoyaltyBonus>(json, "loyalty_bonus_table", LoyaltyBonusTable, Absent::Fails);
}

}  // namespace Veltro
