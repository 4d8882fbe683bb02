/*
 * Runs the machine's life from its settings to a restart. Start hands the first state to a driver,
 * which reports back through three handlers in the shared context; these keep the flags and
 * bindable properties and raise the events. A halt during a transition waits until EndTransition.
 * After a halt the driver still exists, so Start needs a Reset first.
 */
#include "framework/statemachine/StateMachineInternal.h"

#include "framework/statemachine/IAssetsProvider.h"
#include "framework/statemachine/MessageBus.h"
#include "framework/statemachine/Transition.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

void StateMachineInternal::Initialize(const Ref<IStateMachineConfiguration>& configuration) {
  const auto require = [](const auto& value, const char* name) {
    if (!value) throw ArgumentException(Format("{0} is missing", name));
  };
  require(configuration, "configuration");
  require(configuration->AssetManagerComponent, "configuration.AssetManagerComponent");
  require(configuration->CanvasManager, "configuration.CanvasManager");
  require(configuration->StateMachineInfo, "configuration.StateMachineInfo");
  require(configuration->InitialStateInfo, "configuration.InitialStateInfo");
  require(configuration->MessageBus, "configuration.MessageBus");

  context_.Configuration = configuration;
  // Between two states there is no current one: it stays null until the transition completes.
  context_.TransitionStartedHandler = [this](const Ref<TransitionInfo>& transition) {
    inTransition_ = true;
    lastTransition_.Set(transition);
    currentState_.Set(nullptr);
    TransitionStarted.Raise(transition);
  };
  context_.TransitionCompleteHandler = [this](const Ref<StateInfo>& state,
                                              const Ref<StateMachineInfo>& graph) {
    // The halt takes the place of the announcement: TransitionEnded isn't raised and the current
    // state stays null.
    if (resetRequested_) return EndTransition();
    const auto run = context_.CurrentTransition;
    inTransition_ = true;  // also at the first entry: a halt comes when everybody has heard of the state
    currentState_.Set(state);
    currentStateMachine_.Set(graph);
    TransitionEnded.Raise(state, graph);
    // A listener may have restarted the machine. The flags then belong to the new run, and ending
    // them here would cut into it.
    if (context_.CurrentTransition == run) EndTransition();
  };
  context_.TransitionFailedHandler = [this](const std::string& why) {
    Lumen::Frames::Guard(nullptr, [&] { TransitionFailed.Raise(why); });
    if (!context_.CurrentTransition) EndTransition();  // else somebody has started anew
  };
  configuration->CanvasManager->Initialize();
}

void StateMachineInternal::Start() {
  if (driver_) {
    Lumen::EngineLog::Warning("The state machine has started already. Reset it first.");
    return;
  }
  driver_ = MakeRef<StateMachineDriver>(context_, context_.Configuration->StateMachineInfo);
  // The first transition comes from no state and has an empty trigger.
  driver_->Transition(TransitionInfo::Create({}, {}, context_.Configuration->InitialStateInfo));
}

void StateMachineInternal::Halt() {
  if (inTransition_) {
    resetRequested_ = true;
    return;
  }
  // Without handlers, triggers lead nowhere any more.
  context_.EventHandlers.clear();
  context_.CurrentTransition = nullptr;
  Stopped.Raise(*this);
}

void StateMachineInternal::Reset() {
  driver_ = nullptr;
  context_.EventHandlers.clear();
  context_.CurrentTransition = nullptr;  // nothing of it goes on
  context_.Configuration->AssetManagerComponent->StateAssets().CompleteReboot();
  context_.Configuration->CanvasManager->Reset();
  // Also completes a halt that was still waiting, so Stopped comes after the canvas is cleared.
  EndTransition();
}

void StateMachineInternal::Dispose() {
  inTransition_ = false;
  resetRequested_ = false;
}

void StateMachineInternal::EndTransition() {
  inTransition_ = false;
  // The wish is cleared before Halt runs, and inTransition_ is already false, so Halt goes through
  // instead of waiting again.
  if (!std::exchange(resetRequested_, false)) return;
  Lumen::Frames::Guard(nullptr, [this] { Halt(); });  // whoever asked for it has long gone on
}

}  // namespace Veltro
