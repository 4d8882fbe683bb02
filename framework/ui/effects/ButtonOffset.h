#pragma once

#include <vector>

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Lumen {
class Button;
class RectTransform;
}  // namespace Lumen

namespace Veltro {

// Shifts what lies on a button while it is held. The pointer's events are bound in the template.
class ButtonOffset : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Button> Button;
  Lumen::Vector2 Offset{0, -10};
  std::vector<Lumen::Handle<Lumen::RectTransform>> ObjectsToOffset;

  void PointerDown();
  void PointerUp();
  void PointerEnter();
  void PointerExit();

 private:
  void Place(Lumen::Vector2 offset);

  std::vector<Lumen::Vector2> places_;
  bool pressed_ = false;
};

}  // namespace Veltro
