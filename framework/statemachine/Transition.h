#pragma once

#include <memory>
#include <vector>

#include "framework/statemachine/ITransition.h"
#include "framework/statemachine/StateMachineDriver.h"

namespace Veltro {

// One run from a state to the next, or from nowhere into the first one. The steps stand in their order; each
// one goes on with the next, at once or when something has arrived.
class Transition : public Tracked, public std::enable_shared_from_this<Transition> {
 public:
  Transition(StateMachineDriverContext& context, Ref<StateMachineDriver> driver, Ref<TransitionInfo> info,
             PayloadCarrier payload);

  // What goes wrong here reaches whoever fired the trigger.
  void LeaveState();
  // What goes wrong from here on fails the transition.
  void EnterState();

  void Fail(const Failure& why);

 private:
  using Instance = ICanvasManager::Instance;
  using ManualControl = Lumen::Handle<IStateComponentWithManualControl>;

  void CreateTemplates();
  void AddTemplate(const Instance& instance);
  void InitializeComponents();
  void ExecuteTransition();
  void DestroyOldState();
  void CallOnEnterState();
  void CallOnStartState();

  void StopWaitingFor(const ManualControl& component);

  int Layer() const { return static_cast<int>(info_->To->StateConfiguration->Layer); }

  // False once it has failed, or a halt or the next transition has ended it.
  bool IsCurrent() const { return context_.CurrentTransition.Get() == this; }
  // Takes a step, if this is still the current transition.
  template <class... Arguments>
  bool Continue(void (Transition::*step)(Arguments...), Passed<Arguments>... arguments);
  // Calls those of the components that are a T. Any of them may fire the next trigger.
  template <class T, class Call>
  void Tell(TransitionObject& group, const Call& call);

  StateMachineDriverContext& context_;
  Ref<StateMachineDriver> driver_;
  Ref<TransitionInfo> info_;
  PayloadCarrier payload_;

  TransitionObject toExit_;
  TransitionObject toDestroy_;
  TransitionObject toInitialize_;
  TransitionObject toEnter_;

  std::size_t missingTemplates_ = 0;
  std::vector<Instance> newTemplates_;
  std::vector<ManualControl> pending_;  // hold the entry back
  Ref<ITransition> visual_;
  bool completed_ = false;  // the old state is gone
};

}  // namespace Veltro
