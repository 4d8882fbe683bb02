/*
 * Remembers whether the dot is shown and passes that on to its animator.
 */
#include "framework/ui/scrolling/PaginationIndicator.h"

#include "base/Classes.h"
#include "lumen/motion/Animator.h"

namespace Veltro {

DESCRIBE(PaginationIndicator, (Lumen::Component), (Animator, Show, Hide))

void PaginationIndicator::Set(bool showing) {
  // The state is stored even without an animator; a repeated value isn't sent again.
  if (std::exchange(isShowing_, showing) != showing && Animator) Animator->SetFlag("IsShowing", showing);
}

void PaginationIndicator::WhenEnabled() {
  // Only true needs repeating.
  if (isShowing_ && Animator) Animator->SetFlag("IsShowing", true);
}

}  // namespace Veltro
