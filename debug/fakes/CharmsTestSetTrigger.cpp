#include "debug/fakes/CharmsTestSetTrigger.h"

#include "base/Classes.h"
#include "core/log/Log.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(CharmsTestSetTrigger, (Lumen::Component), (triggerToSet, boolToSet))

void CharmsTestSetTrigger::WhenStarted() {
  const auto animator = Owner().Get<Lumen::Animator>();
  if (!animator) return Log::Warn(this, "{0} has no animator", Owner().Name());
  animator->SetTrigger(triggerToSet);
  if (!boolToSet.empty()) animator->SetFlag(boolToSet, true);
}

}  // namespace Veltro
