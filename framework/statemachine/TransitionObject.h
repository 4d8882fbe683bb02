#pragma once

#include <vector>

#include "framework/statemachine/ICanvasManager.h"
#include "framework/statemachine/IStateComponent.h"

namespace Veltro {

// What plays one part in a transition: it leaves, is destroyed, is new or enters.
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

 private:
  Instances instances_;
  Components scripts_;
  Components components_;
  bool collected_ = false;
};

}  // namespace Veltro
