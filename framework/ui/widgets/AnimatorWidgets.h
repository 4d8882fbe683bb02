#pragma once

#include <string>

#include "base/Event.h"
#include "lumen/scene/Component.h"
#include "lumen/ui/PointerEvent.h"

namespace Lumen {
class Animator;
}

namespace Veltro {

// Between clips and code: clips tell of what happens in them, and code starts them.
class AnimationEventHandler : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Animator> Animator;

  Event<std::string> OnCallback;

  void Callback(const std::string& actionName) { OnCallback.Raise(actionName); }
  // Sets the animator's flag of that name.
  void Call(const std::string& actionName);
};

// A tap on the object's collider sets a trigger of the animator beside it.
class TappedToTrigger : public Lumen::Component, public Lumen::IPointerDownHandler {
 public:
  std::string triggerToSet;

  void WhenPointerDown(const Lumen::PointerEvent& event) override;
};

}  // namespace Veltro
