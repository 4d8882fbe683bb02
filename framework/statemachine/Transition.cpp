/*
 * Carries out one state change as a chain of steps, from leaving the old state to starting the new
 * one. LeaveState sorts instances and scripts into the four groups and tells the leaving ones, so
 * it has to run before EnterState, whose steps read those groups. From there the steps hand over
 * through Continue, which drops a step once another transition is current and turns a throw into
 * Fail. Entry waits for two things that may come in either order: the old state's destruction and
 * the components that hold it back.
 */
#include "framework/statemachine/Transition.h"

#include <algorithm>

#include "framework/statemachine/IAssetsProvider.h"
#include "framework/statemachine/MessageBus.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

using Instances = TransitionObject::Instances;

// Works on its own copy and keeps the order: [a, b, c] without [b] gives [a, c].
Instances Without(Instances all, const Instances& dropped) {
  std::erase_if(all, [&](const auto& one) { return std::ranges::find(dropped, one) != dropped.end(); });
  return all;
}

}  // namespace

Transition::Transition(StateMachineDriverContext& context, Ref<StateMachineDriver> driver,
                       Ref<TransitionInfo> info, PayloadCarrier payload)
    : context_(context), driver_(std::move(driver)), info_(std::move(info)), payload_(std::move(payload)) {}

void Transition::LeaveState() {
  if (!IsCurrent()) return;  // somebody has heard of the start, and started anew
  ICanvasManager& canvas = *context_.Configuration->CanvasManager;
  const StateConfigurationInfo& next = *info_->To->StateConfiguration;
  if (info_->From) {
    // What the next state refers to as well survives. If the layer shows A and B and the next
    // state wants B and C, B is kept, A is destroyed and CreateTemplates has just C to make.
    Instances kept;
    for (const AssetReference& reference : next.AssetReferences) {
      if (canvas.HasInstance(Layer(), reference)) kept.push_back(canvas.GetAssetInstance(Layer(), reference));
    }
    // Leaving counts from the old state's layer, destruction from the new one's. Going from layer
    // 0 to layer 1, the instances on layer 0 are told to exit but stay. Kept instances are told to
    // exit too.
    const int layer = static_cast<int>(info_->From->StateConfiguration->Layer);
    toExit_.AddInstances(canvas.GetInstancesByLayerIncludingAbove(layer));
    toDestroy_.AddInstances(Without(canvas.GetInstancesByLayerIncludingAbove(Layer()), kept));
  }

  const ICanvasManager::Scripts scripts = canvas.CreateScripts(Layer(), next.Scripts);
  toExit_.AddStateComponents(scripts.Exit);
  toDestroy_.AddStateComponents(scripts.Destroy);
  toInitialize_.AddStateComponents(scripts.Initialize);
  toEnter_.AddStateComponents(scripts.Enter);

  // Comes last, since a component may start the next transition from here and the groups should be
  // filled by then.
  if (info_->From) Tell<IStateComponent>(toExit_, &IStateComponent::ExitState);
}

void Transition::EnterState() { Continue(&Transition::CreateTemplates); }

void Transition::Fail(const Failure& why) {
  if (IsCurrent()) {
    // Cleared before the driver hears of it, so that IsCurrent is already false during
    // TransitionFailed and late callbacks are dropped.
    const auto self = std::exchange(context_.CurrentTransition, nullptr);
    driver_->TransitionFailed(why);
  } else {
    Lumen::EngineLog::Warning("A transition that is over has failed: " + FullText(why));
  }
}

void Transition::CreateTemplates() {
  ICanvasManager& canvas = *context_.Configuration->CanvasManager;
  std::vector<Ref<Promise<Instance>>> missing;
  for (const AssetReference& reference : info_->To->StateConfiguration->AssetReferences) {
    if (!canvas.HasInstance(Layer(), reference)) {
      missing.push_back(canvas.CreateAssetInstance(Layer(), reference));
    }
  }
  if (missing.empty()) {
    Continue(&Transition::InitializeComponents);
    return;
  }

  // Set before a callback is attached, as a promise may already be fulfilled. With the count still
  // 0, the first of three templates would pass the check in AddTemplate and the run would go on
  // without the others.
  missingTemplates_ = missing.size();
  // Holds the transition weakly, so that a slow load doesn't keep an ended one alive.
  const auto add = [run = weak_from_this()](const Instance& instance) {
    const auto self = run.lock();
    const bool taken = self && self->Continue(&Transition::AddTemplate, instance);
    if (!taken && instance) instance->Destroy();  // nobody waits for it any more
  };
  for (const auto& instance : missing) {
    instance->Then(add)->Fail(this, &Transition::Fail);
  }
}

// They sleep until all are there.
void Transition::AddTemplate(const Instance& instance) {
  instance->SetActive(false);
  newTemplates_.push_back(instance);
  // With three missing, the first two arrivals stop here and the third wakes them together.
  if (newTemplates_.size() < missingTemplates_) return;
  for (const auto& one : newTemplates_) one->SetActive(true);
  Continue(&Transition::InitializeComponents);
}

void Transition::InitializeComponents() {
  ICanvasManager& canvas = *context_.Configuration->CanvasManager;
  // Kept instances are left out: they were initialized when they first came, and now they just
  // enter again.
  toInitialize_.AddInstances(newTemplates_);
  if (info_->From) {
    // The old instances are still on the canvas at this point, so they have to be taken out. With
    // A, B and C on the layer and A to be destroyed, B and C enter.
    toEnter_.AddInstances(Without(canvas.GetInstancesByLayer(Layer()), toDestroy_.AllInstances()));
    canvas.SortInstancesOnLayer(Layer(), info_->To->StateConfiguration->AssetReferences);
  } else {
    toEnter_.AddInstances(newTemplates_);  // what was on the layer before is none of this state's
  }

  // Payload and message bus come before InitializeState, so that a component can use both in
  // there.
  if (payload_) Tell<IStateComponent>(toEnter_, payload_);
  Tell<IStateComponentWithMessageBus>(toInitialize_, [this](IStateComponentWithMessageBus& component) {
    component.SetMessageBus(context_.Configuration->MessageBus);
  });
  // Registered before InitializeState, because a component may raise StartAssetHandling from
  // within it.
  for (const auto& component : toEnter_.StateComponentsWithManualControl()) {
    pending_.push_back(component);
    component->StartAssetHandling.Add(this, [this, component] { StopWaitingFor(component); });
  }
  Tell<IStateComponent>(toInitialize_, &IStateComponent::InitializeState);
  Continue(&Transition::ExecuteTransition);
}

void Transition::ExecuteTransition() {
  // Held in a member so that it outlives this call while its promise is open. A type name that
  // yields nothing throws, which Continue turns into a failed transition.
  visual_ = Classes::Create<ITransition>(info_->TransitionType);
  if (!visual_) throw InvalidOperationException("There is no transition " + info_->TransitionType);
  visual_->ExecuteTransition(toExit_, toDestroy_, toInitialize_, toEnter_)
      ->Then(this, [this] { Continue(&Transition::DestroyOldState); })
      ->Fail(this, &Transition::Fail);
}

void Transition::DestroyOldState() {
  Tell<IStateComponent>(toDestroy_, [this](IStateComponent& component) {
    context_.Configuration->MessageBus->UnSubscribeAll(component);
    component.Dispose();
  });
  // Not before all have taken their leave: a view still needs its presenter for that.
  for (const auto& component : toDestroy_.StateComponents()) {
    if (component) dynamic_cast<Lumen::Component&>(*component).Destroy();
  }
  // Until now the canvas has known them, so that a restart would have found them.
  for (const auto& instance : toDestroy_.AllInstances()) {
    context_.Configuration->CanvasManager->RemoveInstanceFromAllLayers(instance);
    if (instance) instance->Destroy();
  }
  completed_ = true;
  Continue(&Transition::CallOnEnterState);
}

// A component counts once: its second call finds nothing to erase and is merely logged, so it
// can't trigger the entry again.
void Transition::StopWaitingFor(const ManualControl& component) {
  if (std::erase(pending_, component) > 0) {
    Continue(&Transition::CallOnEnterState);
  } else {
    Lumen::EngineLog::Warning(
        "You should not call StartAssetHandling multiple times from the same "
        "IStateComponentWithManualControl");
  }
}

void Transition::CallOnEnterState() {
  // Asked again whenever a condition changes. If the old state goes while two components are
  // pending, that call and the first StartAssetHandling return here, and the second one enters the
  // state.
  if (!completed_ || !pending_.empty()) return;
  Ref<IBundlesLoadTokenReader> load;
  Ref<IBundlesDownloadTokenReader> download;
  context_.Configuration->AssetManagerComponent->StateAssets().ProcessBundlesBatch(info_->To->StateInfoGuid(),
                                                                                   load, download);
  // The tokens are handed over before EnterState, where a component may want to watch the loading.
  Tell<IStateComponentWithPreloader>(
      toEnter_, [&](IStateComponentWithPreloader& component) { component.SetLoadTokens(load, download); });
  Tell<IStateComponent>(toEnter_, &IStateComponent::EnterState);
  Continue(&Transition::CallOnStartState);
}

void Transition::CallOnStartState() {
  context_.TransitionCompleteHandler(info_->To, driver_->Graph());
  // The handler is foreign code and may have started another transition, whose triggers must not
  // be mixed with these.
  if (!IsCurrent()) return;
  // Bound before OnStartState, so that a trigger fired in there can already lead somewhere.
  driver_->BindTriggers(info_->To, toEnter_.StateComponents());
  Tell<IStateComponentWithStartState>(toEnter_, &IStateComponentWithStartState::OnStartState);
}

// True means that the step was begun, not that it went well: a throw is handled here and still
// gives true. Steps nest, so the innermost Continue catches, and the outer ones see a normal
// return.
template <class... Arguments>
bool Transition::Continue(void (Transition::*step)(Arguments...), Passed<Arguments>... arguments) {
  if (!IsCurrent()) return false;
  // The step may replace the current transition and so drop the last other reference to this one,
  // which Fail still needs.
  const auto self = shared_from_this();
  try {
    (this->*step)(arguments...);
  } catch (...) {
    Fail(CurrentFailure());
  }
  return true;
}

// Asks IsCurrent anew for each component: if the first of three starts another transition, the
// other two are skipped.
template <class T, class Call>
void Transition::Tell(TransitionObject& group, const Call& call) {
  group.Tell<T>([&](T& component) {
    if (IsCurrent()) std::invoke(call, component);
  });
}

}  // namespace Veltro
