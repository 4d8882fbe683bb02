#pragma once

#include "core/promises/Promise.h"
#include "framework/statemachine/TransitionObject.h"

namespace Veltro {

// The picture of a transition: how the old screen gives way to the new one. The graph names its class, and
// each run makes a new one. The promise is fulfilled when the old screen can go.
class ITransition {
 public:
  virtual ~ITransition() = default;

  // What is handed over stays there until the promise is settled.
  virtual Ref<Promise<>> ExecuteTransition(const TransitionObject& toExit, const TransitionObject& toDestroy,
                                           const TransitionObject& toInitialize,
                                           const TransitionObject& toEnter) = 0;
};

}  // namespace Veltro
