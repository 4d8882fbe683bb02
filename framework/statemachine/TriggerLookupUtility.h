#pragma once

#include <vector>

#include "framework/statemachine/ICanvasManager.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Finds triggers as the state graph describes them.
class TriggerLookupUtility {
 public:
  // Those that the component's class has. An unknown class is logged.
  static std::vector<TriggerInfo> GetComponentTriggers(const ComponentVO& component);
  static std::vector<TriggerInfo> GetTriggers(const std::vector<ComponentVO>& components);

  // On the first of the components that has it; else none.
  static AnyTrigger* FindTrigger(const TriggerInfo& info, const ICanvasManager::Components& components);
};

}  // namespace Veltro
