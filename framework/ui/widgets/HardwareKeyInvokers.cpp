/*
 * Turns the keys for back, home and menu into clicks on the button of the same object. The result
 * tells whether a click took place.
 */
#include "framework/ui/widgets/HardwareKeyInvokers.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Button.h"

namespace Veltro {

DESCRIBE(HardwareBackButtonInvoker, (Lumen::Component), (buttonPriority))
DESCRIBE(HardwareHomeButtonInvoker, (Lumen::Component), ())
DESCRIBE(HardwareMenuButtonInvoker, (Lumen::Component), ())

namespace {

bool Click(const Lumen::Object& object) {
  // Looked up at each press, so a button that is added later is found, and a missing one only
  // means false.
  const auto button = object.Get<Lumen::Button>();
  if (!button || !button->Running() || !button->TakesInput()) return false;
  button->Clicked.Raise();
  return true;
}

}  // namespace

bool HardwareBackButtonInvoker::BackKeyPressed() { return Click(Owner()); }
bool HardwareHomeButtonInvoker::HomeKeyPressed() { return Click(Owner()); }
bool HardwareMenuButtonInvoker::MenuKeyPressed() { return Click(Owner()); }

}  // namespace Veltro
