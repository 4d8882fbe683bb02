/*
 * Reads triggers from the class descriptions, either to list what a component's class offers or to
 * find the real trigger in a living component. Both ways look the class up by name and walk its
 * parts, so inherited triggers count as well. Listing needs no object, while finding computes the
 * trigger's address from one.
 */
#include "framework/statemachine/TriggerLookupUtility.h"

#include "lumen/device/EngineLog.h"

namespace Veltro {

std::vector<TriggerInfo> TriggerLookupUtility::GetComponentTriggers(const ComponentVO& component) {
  const ClassInfo* info = Classes::Find(component.Type);
  if (!info) {
    Lumen::EngineLog::Warning("Failed to find component of type: " + component.Type);
    return {};
  }
  std::vector<TriggerInfo> triggers;
  // No object is needed, as just names and payload types are read.
  info->EachPart(nullptr, [&](const ClassInfo& part, void*) {
    for (const TriggerMember& trigger : part.Triggers) {
      triggers.push_back({component, std::string(trigger.Name), std::string(trigger.Payload)});
    }
  });
  return triggers;
}

std::vector<TriggerInfo> TriggerLookupUtility::GetTriggers(const std::vector<ComponentVO>& components) {
  std::vector<TriggerInfo> all;
  for (const ComponentVO& component : components) {
    const auto triggers = GetComponentTriggers(component);
    all.insert(all.end(), triggers.begin(), triggers.end());
  }
  return all;
}

AnyTrigger* TriggerLookupUtility::FindTrigger(const TriggerInfo& info,
                                              const ICanvasManager::Components& components) {
  const ClassInfo* type = Classes::Find(info.Component.Type);
  for (const auto& component : components) {
    // The class must match exactly: an object of a derived class is passed over. An unknown class
    // matches nothing, so the result is null.
    if (!type || !component || type->Type != typeid(*component)) continue;
    if (component->Name() != info.Component.Name) continue;
    AnyTrigger* found = nullptr;
    // The cast to void* gives the start of the whole object, which is what a walk from its exact
    // class needs.
    type->EachPart(dynamic_cast<void*>(component.Get()), [&](const ClassInfo& part, void* owner) {
      for (const TriggerMember& trigger : part.Triggers) {
        // A description without a payload type fits a trigger of any payload.
        const bool fits = info.Type.empty() || info.Type == trigger.Payload;
        if (fits && trigger.Name == info.Name) found = static_cast<AnyTrigger*>(trigger.Address(owner));
      }
    });
    if (found) return found;
  }
  return nullptr;
}

}  // namespace Veltro
