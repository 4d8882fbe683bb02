#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "framework/statemachine/ICanvasManager.h"
#include "framework/statemachine/StateMachineConfiguration.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

class Transition;

// What a state machine shares with the drivers of its graphs. It outlives them.
struct StateMachineDriverContext {
  Ref<IStateMachineConfiguration> Configuration;

  std::function<void(const Ref<TransitionInfo>&)> TransitionStartedHandler;
  std::function<void(const Ref<StateInfo>&, const Ref<StateMachineInfo>&)> TransitionCompleteHandler;
  std::function<void(const std::string&)> TransitionFailedHandler;

  std::map<AnyTrigger*, TransitionHandler> EventHandlers;  // what leads out of the present state
  Ref<Transition> CurrentTransition;                       // who isn't it any more changes nothing
};

// Runs one graph: the machine's own, or one nested in it.
class StateMachineDriver : public std::enable_shared_from_this<StateMachineDriver> {
 public:
  StateMachineDriver(StateMachineDriverContext& context, Ref<StateMachineInfo> graph);
  StateMachineDriver(StateMachineDriverContext& context, Ref<SubStateInfo> nested,
                     Ref<StateMachineDriver> parent);

  const Ref<StateMachineInfo>& Graph() const { return graph_; }

  // A transition from nowhere leads into the initial state.
  void Transition(const Ref<TransitionInfo>& transition, const PayloadCarrier& payload = {});

  // From now on the triggers of the components lead out of the state.
  void BindTriggers(const Ref<StateInfo>& state, const ICanvasManager::Components& components);

  void TransitionFailed(const Failure& why);

 private:
  StateMachineDriverContext& context_;
  Ref<StateMachineInfo> graph_;
  Ref<SubStateInfo> nested_;        // none: the machine's own graph
  Ref<StateMachineDriver> parent_;  // of the graph around a nested one; it runs the ways out
};

}  // namespace Veltro
