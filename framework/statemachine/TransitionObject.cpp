/*
 * Collects the instances and scripts of one group and finds the components on them. Everything has
 * to be added before StateComponents is first called, since that call fixes the list which later
 * calls and TellEach use. The manual control and transition components are searched for afresh on
 * each call instead.
 */
#include "framework/statemachine/TransitionObject.h"

#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

template <class T>
std::vector<Lumen::Handle<T>> FindBelow(const TransitionObject::Instances& instances) {
  std::vector<Lumen::Handle<T>> all;
  for (const auto& instance : instances) {
    if (!instance) continue;  // a component may have taken its whole screen away
    const auto found = instance->GetAllBelow<T>(Lumen::Object::Search::All);
    all.insert(all.end(), found.begin(), found.end());
  }
  return all;
}

}  // namespace

void TransitionObject::AddInstances(const Instances& instances) {
  instances_.insert(instances_.end(), instances.begin(), instances.end());
}

void TransitionObject::AddStateComponents(const Components& scripts) {
  scripts_.insert(scripts_.end(), scripts.begin(), scripts.end());
}

const TransitionObject::Components& TransitionObject::StateComponents() {
  // An instance added after this point still shows up in AllInstances, but its components are not
  // told anything.
  if (!std::exchange(collected_, true)) {
    components_ = FindBelow<IStateComponent>(instances_);
    components_.insert(components_.end(), scripts_.begin(), scripts_.end());
  }
  return components_;
}

std::vector<Lumen::Handle<IStateComponentWithManualControl>>
TransitionObject::StateComponentsWithManualControl() const {
  auto found = FindBelow<IStateComponentWithManualControl>(instances_);
  // Scripts aren't found by the search below the instances, so each is tested by a cast.
  for (const auto& script : scripts_) {
    if (auto* fitting = dynamic_cast<IStateComponentWithManualControl*>(script.Get()))
      found.push_back(fitting);
  }
  return found;
}

std::vector<Lumen::Handle<ITransitionComponent>> TransitionObject::TransitionComponents() const {
  return FindBelow<ITransitionComponent>(instances_);
}

void TransitionObject::TellEach(const std::function<void(IStateComponent&)>& call) {
  std::exception_ptr first;
  for (const auto& component : StateComponents()) {
    try {
      // Tested right before the call, as an earlier component may have destroyed this one.
      if (component) call(*component);
    } catch (...) {
      // If the first and third of four throw, all four are called, the third failure is logged and
      // the first is rethrown at the end.
      if (first) {
        Lumen::EngineLog::Fault(CurrentFailure());
      } else {
        first = std::current_exception();
      }
    }
  }
  if (first) std::rethrow_exception(first);
}

}  // namespace Veltro
