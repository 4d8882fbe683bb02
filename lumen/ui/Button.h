#pragma once

#include "lumen/scene/BoundEvent.h"
#include "lumen/ui/Selectable.h"

namespace Lumen {

class Button : public Selectable, public IPointerClickHandler {
 public:
  // Raising it is a click from code, whatever state the button is in.
  BoundEvent<> Clicked;

  void WhenClicked(const PointerEvent& event) override;
};

}  // namespace Lumen
