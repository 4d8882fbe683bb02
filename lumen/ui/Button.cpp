/*
 * Passes a pointer click on to the listeners while input is taken.
 */
#include "lumen/ui/Button.h"

#include "base/Classes.h"

namespace Lumen {

DESCRIBE(Button, (Selectable), (Clicked))

void Button::WhenClicked(const PointerEvent&) {
  if (TakesInput()) Clicked.Raise();
}

}  // namespace Lumen
