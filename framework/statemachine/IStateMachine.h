#pragma once

#include "framework/mvp/BindableProperty.h"
#include "framework/statemachine/StateMachineConfiguration.h"

namespace Veltro {

// What runs the screens of a scene: at any time one state of the graph is entered, and the triggers of its
// components lead on to others.
class IStateMachine {
 public:
  virtual ~IStateMachine() = default;

  Event<Ref<TransitionInfo>> TransitionStarted;
  Event<Ref<StateInfo>, Ref<StateMachineInfo>> TransitionEnded;  // with the state's own graph
  Event<std::string> TransitionFailed;                           // with what went wrong
  Event<IStateMachine&> Stopped;                                 // a halt is complete: this comes last

  virtual Ref<IStateMachineConfiguration> Configuration() const = 0;
  virtual IBindableProperty<Ref<StateMachineInfo>>& CurrentStateMachine() = 0;
  virtual IBindableProperty<Ref<StateInfo>>& CurrentState() = 0;  // none during a transition
  virtual IBindableProperty<Ref<TransitionInfo>>& LastTransition() = 0;
  virtual bool InTransition() const = 0;    // until everybody has heard how it ended
  virtual bool ResetRequested() const = 0;  // a halt waits for the transition to end

  virtual void Initialize(const Ref<IStateMachineConfiguration>& configuration) = 0;
  // Enters the initial state. To start anew, halt and reset it first.
  virtual void Start() = 0;
  virtual void Halt() = 0;
  // Takes all screens away.
  virtual void Reset() = 0;
  virtual void Dispose() = 0;
};

}  // namespace Veltro
