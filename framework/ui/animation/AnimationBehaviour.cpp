/*
 * Passes state names to the animator as triggers and calls the listener registered for a reported
 * moment; a moment without a listener is ignored.
 */
#include "framework/ui/animation/AnimationBehaviour.h"

#include "base/Classes.h"
#include "lumen/motion/Animator.h"

namespace Veltro {

DESCRIBE(AnimationBehaviour, (Lumen::Component), (Animator))

void AnimationBehaviour::Trigger(const std::string& name) { Animator->SetTrigger(name); }

void AnimationBehaviour::Report(const Key& key) {
  const auto found = listeners_.find(key);
  if (found == listeners_.end()) return;
  const Listener<> listener = found->second;  // it may remove itself
  listener();
}

}  // namespace Veltro
