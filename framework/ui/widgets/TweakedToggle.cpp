/*
 * Listens to its own change event to show the mark and to lock itself while on.
 */
#include "framework/ui/widgets/TweakedToggle.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Graphic.h"

namespace Veltro {

DESCRIBE(TweakedToggle, (Lumen::Toggle), ())

void TweakedToggle::WhenCreated() { Changed.Add(this, &TweakedToggle::Follow); }

void TweakedToggle::Follow(bool on) {
  if (Graphic) Graphic->Owner().SetActive(on);
  // Switching it off from code unlocks it.
  SetInteractable(!on);
}

}  // namespace Veltro
