#pragma once

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>
#include <optional>

#include "base/Ref.h"
#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"
#include "lumen/ui/PointerEvent.h"

namespace Lumen {

class Graphic;
class Sprite;

// A control that shows whether it can be used, is touched, and was used last.
class Selectable : public Component,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler {
 public:
  enum class State : std::int32_t { Normal, Highlighted, Pressed, Selected, Disabled };
  enum class TransitionKind : std::int32_t {
    None,
    Tint,
    Sprites,
    Animation  // the animator beside it gets a trigger with the state's name
  };

  struct ColorBlock {
    Color Normal = White;
    Color Highlighted = White;
    Color Pressed{.78f, .78f, .78f, 1};
    Color Selected = White;
    Color Disabled{.78f, .78f, .78f, .5f};
    float Multiplier = 1;
    float FadeTime = .1f;  // in seconds

    Color Of(State state) const;  // times the multiplier
  };
  // None shows the target's own sprite.
  struct SpriteBlock {
    Veltro::Ref<Sprite> Highlighted;
    Veltro::Ref<Sprite> Pressed;
    Veltro::Ref<Sprite> Selected;
    Veltro::Ref<Sprite> Disabled;
  };

  TransitionKind Transition = TransitionKind::Tint;
  ColorBlock Colors;
  SpriteBlock Sprites;
  ExplicitHandle<Graphic> Target;  // what changes; unless told otherwise, the graphic on the same object

  bool Interactable() const { return interactable_; }
  void SetInteractable(bool interactable);
  // Interactable, and every group above allows it.
  bool TakesInput() const;

  void WhenPointerDown(const PointerEvent& event) override;
  void WhenPointerUp(const PointerEvent& event) override;
  void WhenPointerEntered(const PointerEvent& event) override;
  void WhenPointerLeft(const PointerEvent& event) override;

 protected:
  // Shows another state, at once or within the fade time.
  virtual void ChangeState(State state, bool instant);

  // Not before it runs for the first time. Until then its template fills it, and nobody hears of its values.
  bool Woken() const { return woken_; }

  void WhenEnabled() override;
  void WhenDisabled() override;
  void AfterUpdates() override;

 private:
  State Present() const;
  void Refresh(bool instant = false);

  bool woken_ = false;
  bool interactable_ = true;
  bool pressed_ = false;
  bool entered_ = false;
  State shown_ = State::Normal;
  std::optional<State> animated_;  // what the animator is still to hear
  std::uint64_t treeChanges_ = 0;  // that it has looked at
};

BOOST_DESCRIBE_ENUM(Selectable::State, Normal, Highlighted, Pressed, Selected, Disabled)
BOOST_DESCRIBE_ENUM(Selectable::TransitionKind, None, Tint, Sprites, Animation)
BOOST_DESCRIBE_STRUCT(Selectable::ColorBlock, (),
                      (Normal, Highlighted, Pressed, Selected, Disabled, Multiplier, FadeTime))
BOOST_DESCRIBE_STRUCT(Selectable::SpriteBlock, (), (Highlighted, Pressed, Selected, Disabled))

}  // namespace Lumen
