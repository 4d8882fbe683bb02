/*
 * Counts the runs of the app on this device. The first question adds one to the stored number and
 * stores the sum; later ones are answered from memory.
 */
#include "bridges/analytics/SessionModel.h"

#include "framework/app/IPersistentStoreModel.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

std::int64_t SessionModel::SessionCount() {
  if (count_ > 0) return count_;
  std::int64_t before = 0;
  if (!Get<IPersistentStoreModel>()->GetValueWithKey(SessionCountKey, before)) {
    // Whoever has a token has played before starts were counted.
    before = VeltroContext()->App()->ApiToken().value_or("").empty() ? 0 : 1;
  }
  // With 3 stored, this run is number 4.
  Keep(before + 1);
  return count_;
}

void SessionModel::Keep(std::int64_t count) {
  count_ = count;
  Get<IPersistentStoreModel>()->AddOrUpdateKeyAndValue(SessionCountKey, count);
}

}  // namespace Veltro
