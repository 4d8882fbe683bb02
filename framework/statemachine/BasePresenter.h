#pragma once

#include "framework/statemachine/IStateComponent.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// A state component that does nothing yet.
class BasePresenter : public Lumen::Component, public virtual IStateComponent {
 public:
  std::string Name() const override { return Owner().Name(); }
  Lumen::Handle<Lumen::Object> gameObject() const override { return &Owner(); }

  void Initialize() override {}
  void OnEnterState() override {}
  virtual void OnStartState() {}
  void OnExitState() override {}
  void Dispose() override {}
};

}  // namespace Veltro
