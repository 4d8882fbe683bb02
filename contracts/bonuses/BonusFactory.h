#pragma once

#include "contracts/bonuses/Bonus.h"

namespace Veltro {

struct BonusFactory {
  static Ref<IBonus> CreateFrom(const JsonValue& json);  // none for an absent or unknown type

  // The "bonuses" of an answer. Unknown ones are left out, with a warning in the name of the answer's record.
  static void ReadAll(const JsonValue& json, const std::string& record, List<Ref<IBonus>>& bonuses,
                      Absent absent = Absent::Stays);
};

}  // namespace Veltro
