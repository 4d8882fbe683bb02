/*
 * Works out which state a control shows from its pointer flags, its permission to take input and
 * the one control pressed last. Pointer events and settings change these and then call Refresh,
 * which passes on only real changes. ChangeState tints or swaps the target at once, while a
 * trigger for the animator waits until AfterUpdates.
 */
#include "lumen/ui/Selectable.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/motion/Animator.h"
#include "lumen/scene/Frames.h"
#include "lumen/ui/CanvasGroup.h"
#include "lumen/ui/Image.h"

namespace Lumen {

DESCRIBE(Selectable, (Component), (Transition, Colors, Sprites, Target, Interactable, SetInteractable))

namespace {

// Shared by all controls, so at most one of them shows as selected.
Handle<Selectable> pressedLast;

}  // namespace

Color Selectable::ColorBlock::Of(State state) const {
  // The order must be that of State, whose number is the index.
  const Color all[] = {Normal, Highlighted, Pressed, Selected, Disabled};
  const Color color = all[static_cast<int>(state)];
  return {color.R * Multiplier, color.G * Multiplier, color.B * Multiplier, color.A * Multiplier};
}

void Selectable::SetInteractable(bool interactable) {
  interactable_ = interactable;
  Refresh();
}

bool Selectable::TakesInput() const { return interactable_ && CanvasGroup::InteractableAt(Owner()); }

void Selectable::WhenPointerDown(const PointerEvent&) {
  pressed_ = true;
  if (TakesInput()) {
    // The handle is exchanged first, so that the control before no longer finds itself selected
    // when it refreshes.
    if (const auto before = std::exchange(pressedLast, this); before && before != this) before->Refresh();
  }
  Refresh();
}

void Selectable::WhenPointerUp(const PointerEvent&) {
  pressed_ = false;
  Refresh();
}

void Selectable::WhenPointerEntered(const PointerEvent&) {
  entered_ = true;
  Refresh();
}

void Selectable::WhenPointerLeft(const PointerEvent&) {
  entered_ = false;
  Refresh();
}

// The first that applies wins. A finger that presses and then slides off leaves the control
// selected, not pressed.
Selectable::State Selectable::Present() const {
  if (!TakesInput()) return State::Disabled;
  if (pressed_ && entered_) return State::Pressed;
  if (pressedLast == this) return State::Selected;
  return entered_ ? State::Highlighted : State::Normal;
}

void Selectable::Refresh(bool instant) {
  if (!Running()) return;
  if (!Target) Target = Owner().Get<Graphic>();
  const State state = Present();
  // An instant refresh goes through even if the state is the same, since on enabling the target
  // may not show it yet.
  if (std::exchange(shown_, state) != state || instant) ChangeState(state, instant);
}

void Selectable::ChangeState(State state, bool instant) {
  // Noted before the target is checked, because an animator needs no graphic.
  if (Transition == TransitionKind::Animation) animated_ = state;
  if (!Target) return;
  if (Transition == TransitionKind::Tint) Target->FadeTo(Colors.Of(state), instant ? 0 : Colors.FadeTime);
  if (Transition == TransitionKind::Sprites) {
    // In the order of State; the empty first one gives the normal state the image's own sprite.
    const Veltro::Ref<Sprite> sprites[] = {nullptr, Sprites.Highlighted, Sprites.Pressed, Sprites.Selected,
                                           Sprites.Disabled};
    if (auto* image = dynamic_cast<Image*>(Target.Get()))
      image->SetOverrideSprite(sprites[static_cast<int>(state)]);
  }
}

void Selectable::WhenEnabled() {
  woken_ = true;
  Refresh(true);
}

// Nothing is shown here; the next WhenEnabled refreshes with the cleared flags.
void Selectable::WhenDisabled() { pressed_ = entered_ = false; }

void Selectable::AfterUpdates() {
  // A group above may allow something else now.
  const std::uint64_t changes = Frames::Current().TreeChanges;
  // The counter spares asking the groups above in frames where nothing in the tree has changed.
  if (std::exchange(treeChanges_, changes) != changes) Refresh();

  // One touch goes through several states in a frame, of which the animator could end in any.
  if (const auto state = std::exchange(animated_, std::nullopt)) {
    // Only the last state noted in the frame is left, and taking it out keeps the trigger from
    // being set again in the next.
    if (const auto animator = Owner().Get<Animator>()) {
      animator->SetTrigger(Veltro::ToText(*state));
    }
  }
}

}  // namespace Lumen
