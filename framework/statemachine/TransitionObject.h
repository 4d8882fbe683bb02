#pragma once

#include <functional>
#include <vector>

#include "framework/statemachine/ICanvasManager.h"
#include "framework/statemachine/IStateComponent.h"

namespace Veltro {

// What plays one part in a transition: it leaves, is destroyed, is new or enters.
//
//   toEnter.Tell(&IStateComponent::EnterState);
class TransitionObject {
 public:
  using Instances = std::vector<ICanvasManager::Instance>;
  using Components = ICanvasManager::Components;

  void AddInstances(const Instances& instances);
  void AddStateComponents(const Components& scripts);

  const Instances& AllInstances() const { return instances_; }
  // Of the instances as they are when this is first asked for, then the scripts.
  const Components& StateComponents();
  std::vector<Lumen::Handle<IStateComponentWithManualControl>> StateComponentsWithManualControl() const;
  std::vector<Lumen::Handle<ITransitionComponent>> TransitionComponents() const;

  // Calls those of the state components that are a T, as far as they are still there. What one throws keeps
  // none of the others from being called; then the first failure is thrown on.
  template <class T = IStateComponent, class Call>
  void Tell(const Call& call) {
    TellEach([&call](IStateComponent& component) {
      if (auto* fitting = dynamic_cast<T*>(&component)) std::invoke(call, *fitting);
    });
  }

 private:
  void TellEach(const std::function<void(IStateComponent&)>& call);

  Instances instances_;
  Components scripts_;
  Components components_;
  bool collected_ = false;
};

}  // namespace Veltro
