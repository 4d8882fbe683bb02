/*
 * Runs the transitions of one graph and binds the triggers that start them. A TransitionHandler
 * has its driver make a Transition, which leaves the old state and enters the new one.
 * BindTriggers fills the context's handlers and Transition empties them; the drivers of nested
 * graphs share that one set.
 */
#include "framework/statemachine/StateMachineDriver.h"

#include "framework/statemachine/Transition.h"
#include "framework/statemachine/TriggerLookupUtility.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

void TransitionHandler::Run(const PayloadCarrier& payload) {
  const auto driver = driver_;  // the transition lets go of all handlers, this one too
  const auto transition = transition_;
  driver->Transition(transition, payload);
}

StateMachineDriver::StateMachineDriver(StateMachineDriverContext& context, Ref<StateMachineInfo> graph)
    : context_(context), graph_(std::move(graph)) {}

// graph_ is declared before nested_ and so is initialised first, while nested still holds its
// value. With the members swapped it would be read after the move.
StateMachineDriver::StateMachineDriver(StateMachineDriverContext& context, Ref<SubStateInfo> nested,
                                       Ref<StateMachineDriver> parent)
    : context_(context),
      graph_(nested->StateMachine),
      nested_(std::move(nested)),
      parent_(std::move(parent)) {}

void StateMachineDriver::Transition(const Ref<TransitionInfo>& transition, const PayloadCarrier& payload) {
  const auto run = MakeRef<Veltro::Transition>(context_, shared_from_this(), transition, payload);
  // Emptied before triggers are bound again: one still listed would count as taken in BindTriggers
  // and be refused.
  context_.EventHandlers.clear();
  context_.CurrentTransition = run;
  try {
    // The way into the initial state has no From, so it is neither logged nor announced.
    if (transition->From) {
      // The log shows what follows the last dot: in "A.B.Fade" that dot is at 3, so the text from
      // 4 on is "Fade". Without a dot, npos + 1 is 0 and the whole name is shown.
      const std::string& type = transition->TransitionType;
      Lumen::EngineLog::Information(Format("[{0}] {1} -> {2} in {3}", type.substr(type.rfind('.') + 1),
                                           transition->From->Name(), transition->To->Name(), graph_->Name()));
      context_.TransitionStartedHandler(transition);
    }
    run->LeaveState();
  } catch (...) {
    run->Fail(CurrentFailure());
    throw;
  }
  run->EnterState();
}

void StateMachineDriver::BindTriggers(const Ref<StateInfo>& state,
                                      const ICanvasManager::Components& components) {
  const auto bind = [&](const std::vector<Ref<TransitionInfo>>& transitions,
                        const Ref<StateMachineDriver>& driver) {
    for (const auto& transition : transitions) {
      if (transition->From != state) continue;
      // A way into a nested graph gets a new driver for that graph, with the given one as its
      // parent.
      const auto target = transition->SubStateInfo
                              ? MakeRef<StateMachineDriver>(context_, transition->SubStateInfo, driver)
                              : driver;
      AnyTrigger* trigger = TriggerLookupUtility::FindTrigger(transition->TriggerInfo, components);
      // A trigger starts one transition: the first that finds it keeps it, and a later one is
      // skipped with the warning.
      if (trigger && !context_.EventHandlers.contains(trigger)) {
        trigger->Attach(context_.EventHandlers.try_emplace(trigger, target, transition).first->second);
      } else {
        Lumen::EngineLog::Warning(
            Format("There no trigger found for {0}. It will be ignored. Please clean up the state machine",
                   transition->Name()));
      }
    }
  };
  bind(graph_->Transitions, shared_from_this());
  // Bound last, so the graph's own transitions win where both want the same trigger.
  if (nested_) bind(nested_->ExitTransitions, parent_);
}

void StateMachineDriver::TransitionFailed(const Failure& why) {
  Lumen::EngineLog::Fault(why);
  context_.TransitionFailedHandler(FullText(why));
}

}  // namespace Veltro
