#pragma once

#include <string>
#include <vector>

#include "lumen/scene/Component.h"

namespace Lumen {
class Animator;
}

namespace Veltro {

// Lets one clip start states of other animators. They all begin together, at the end of the frame.
class AnimationInternalBehaviour : public Lumen::Component {
 public:
  std::vector<Lumen::Handle<Lumen::Animator>> Animators;

  // "2,Shown": the number of an animator, and the name of its state.
  void PlayAnimation(const std::string& animatorAndState);

 private:
  struct QueuedAnimation {
    std::size_t animatorIndex;
    std::string animatorStateName;
  };

  Lumen::Routine PlayAtEndOfFrame();

  std::vector<QueuedAnimation> queued_;
  Lumen::RoutineHandle pass_;
};

}  // namespace Veltro
