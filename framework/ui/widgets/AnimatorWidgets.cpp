/*
 * Passes named flags and pointer presses on to an animator. Call only switches a flag on; nothing
 * here switches it off again.
 */
#include "framework/ui/widgets/AnimatorWidgets.h"

#include "base/Classes.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Object.h"

namespace Veltro {

DESCRIBE(AnimationEventHandler, (Lumen::Component), (Animator, Callback, Call))
DESCRIBE(TappedToTrigger, (Lumen::Component), (triggerToSet))

void AnimationEventHandler::Call(const std::string& actionName) { Animator->SetFlag(actionName, true); }

void TappedToTrigger::WhenPointerDown(const Lumen::PointerEvent&) {
  Owner().Get<Lumen::Animator>()->SetTrigger(triggerToSet);
}

}  // namespace Veltro
