#pragma once

#include "framework/statemachine/StateComponent.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Leaves its state as soon as that has started, so that designers can lead several roads through one state.
class Waypoint final : public StateComponent<Lumen::Component>, public IStateComponentWithStartState {
 public:
  Trigger<> Continue;

  void OnStartState() override;
};

}  // namespace Veltro
