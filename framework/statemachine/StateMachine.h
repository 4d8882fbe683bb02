#pragma once

#include "framework/statemachine/StateMachineInternal.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// The state machine of a scene. It starts by itself.
class StateMachine : public Lumen::Component, public StateMachineInternal {
 public:
  Lumen::Handle<ICanvasManager> CanvasManager;
  Ref<Veltro::StateMachineInfo> StateMachineInfo;
  Ref<StateInfo> InitialStateInfo;
  Lumen::Handle<IAssetManagerComponent> AssetManagerComponent;

  // Its own business: these only warn.
  void Initialize(const Ref<IStateMachineConfiguration>& configuration) override;
  void Dispose() override;

 private:
  void WhenCreated() override;
  void WhenStarted() override { Start(); }
  void WhenDestroyed() override { StateMachineInternal::Dispose(); }
};

}  // namespace Veltro
