/*
 * Keeps the components of the views that exit and enter for the lookups of the derived class, and
 * then runs its transition.
 */
#include "framework/ui/transitions/AbstractTransition.h"

namespace Veltro {

Ref<Promise<>> AbstractTransition::ExecuteTransition(const TransitionObject& toExit, const TransitionObject&,
                                                     const TransitionObject&,
                                                     const TransitionObject& toEnter) {
  toExit_ = toExit.TransitionComponents();
  toEnter_ = toEnter.TransitionComponents();
  return ExecuteTransition();
}

}  // namespace Veltro
