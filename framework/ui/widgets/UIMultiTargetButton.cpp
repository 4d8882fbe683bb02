/*
 * Spreads a tint over the graphics below the target's parent, and leaves sprite changes to the
 * base button.
 */
#include "framework/ui/widgets/UIMultiTargetButton.h"

#include "base/Classes.h"
#include "lumen/scene/Object.h"
#include "lumen/ui/Graphic.h"

namespace Veltro {

DESCRIBE(UIMultiTargetButton, (Lumen::Button), ())

void UIMultiTargetButton::ChangeState(State state, bool instant) {
  switch (Transition) {
    case TransitionKind::None:
      return;
    case TransitionKind::Tint:
      // The search for graphics starts from the target, so there is nothing to tint without one.
      if (!Target) return;
      for (const auto& graphic : Graphics()) {
        if (graphic) graphic->FadeTo(Colors.Of(state), instant ? 0 : Colors.FadeTime);
      }
      return;
    case TransitionKind::Sprites:
      return Button::ChangeState(state, instant);
    default:
      throw InvalidOperationException("A button with many targets shows its state by tint or sprites only");
  }
}

const std::vector<Lumen::Handle<Lumen::Graphic>>& UIMultiTargetButton::Graphics() {
  // Searched once and kept: graphics added later aren't tinted, and the caller skips handles that
  // have become empty.
  if (!graphics_) graphics_ = Target->Owner().Parent()->GetAllBelow<Lumen::Graphic>();
  return *graphics_;
}

}  // namespace Veltro
