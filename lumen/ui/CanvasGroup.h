#pragma once

#include "lumen/scene/Component.h"

namespace Lumen {

// Fades everything from its object down, or takes it out of reach. Groups within groups work together: alphas
// multiply, and what one forbids no other allows.
class CanvasGroup : public Component {
 public:
  float Alpha = 1;
  bool BlocksHits = true;
  bool Interactable() const { return interactable_; }
  void SetInteractable(bool interactable);

  // What the groups on the object and above it say together.
  static bool InteractableAt(const Object& object);
  static bool BlocksHitsAt(const Object& object);

 private:
  bool interactable_ = true;
};

}  // namespace Lumen
