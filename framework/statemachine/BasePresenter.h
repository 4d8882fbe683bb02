#pragma once

#include "framework/statemachine/StateComponent.h"

namespace Veltro {

// A state component that does nothing yet.
class BasePresenter : public StateComponent<Lumen::Component> {
 public:
  virtual void OnStartState() {}
};

}  // namespace Veltro
