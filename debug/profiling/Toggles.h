#pragma once

#include "lumen/scene/Component.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Button;
class RectTransform;
class Toggle;
}  // namespace Lumen

namespace Veltro {

// A button that shows an object or hides it, and gives another one the room that this leaves.
class ToggleAndExpand final : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Button> _button;
  Lumen::Handle<Lumen::Object> _objectToToggle;
  Lumen::Handle<Lumen::RectTransform> _objectToExpand;
  Lumen::Vector2 _sizeDeltaWhenObjectEnabled;
  Lumen::Vector2 _anchoredPositionWhenEnabled;
  Lumen::Vector2 _sizeDeltaWhenObjectDisabled;
  Lumen::Vector2 _anchoredPositionWhenDisabled;

 private:
  void WhenStarted() override;
  void Toggle();
};

// Shows an object as long as a toggle is on.
class ToggleEnableComponent final : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Toggle> _toggle;
  Lumen::Handle<Lumen::Object> _gameObjectToEnableOrDisable;

 private:
  void WhenStarted() override;
};

}  // namespace Veltro
