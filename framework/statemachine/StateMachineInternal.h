#pragma once

#include "framework/statemachine/IStateMachine.h"
#include "framework/statemachine/StateMachineDriver.h"

namespace Veltro {

// The state machine itself, wherever its settings come from.
class StateMachineInternal : public IStateMachine {
 public:
  Ref<IStateMachineConfiguration> Configuration() const override { return context_.Configuration; }
  IBindableProperty<Ref<StateMachineInfo>>& CurrentStateMachine() override { return currentStateMachine_; }
  IBindableProperty<Ref<StateInfo>>& CurrentState() override { return currentState_; }
  IBindableProperty<Ref<TransitionInfo>>& LastTransition() override { return lastTransition_; }
  bool InTransition() const override { return inTransition_; }
  bool ResetRequested() const override { return resetRequested_; }

  void Initialize(const Ref<IStateMachineConfiguration>& configuration) override;
  void Start() override;
  void Halt() override;
  void Reset() override;
  void Dispose() override;

 private:
  void EndTransition();  // completes a halt that has waited for this

  MutableBindableProperty<Ref<StateMachineInfo>> currentStateMachine_;
  MutableBindableProperty<Ref<StateInfo>> currentState_;
  MutableBindableProperty<Ref<TransitionInfo>> lastTransition_;
  bool inTransition_ = false;
  bool resetRequested_ = false;

  StateMachineDriverContext context_;
  Ref<StateMachineDriver> driver_;  // none until the start, and after a reset
};

}  // namespace Veltro
