/*
 * Reads the balance bands: id and name are required, while the upper bound may be missing or null.
 */
#include "contracts/player/BalanceLevels.h"

namespace Veltro {

void LevelDetail::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "name", Name);
  NonNull(json, "up_to", UpTo);
}

void BalanceLevelList::Read(const JsonValue& json) {
  EachItem<LevelDetail>(json, "balance_levels", BalanceLevels, Absent::AlsoNull);
}

}  // namespace Veltro
