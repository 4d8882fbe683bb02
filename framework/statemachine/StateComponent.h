#pragma once

#include "framework/statemachine/IStateComponent.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// A component that takes part in states, and does nothing there but what it overrides.
template <class Component>
class StateComponent : public Component, public virtual IStateComponent {
 public:
  std::string Name() const override { return this->Owner().Name(); }
  Lumen::Handle<Lumen::Object> gameObject() const override { return &this->Owner(); }

  void Initialize() override {}
  void OnEnterState() override {}
  void OnExitState() override {}
  void Dispose() override {}

 protected:
  void WhenDestroyed() override { EndStay(); }  // a list throws its rows away without an exit
};

}  // namespace Veltro
