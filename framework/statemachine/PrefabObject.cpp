#include "framework/statemachine/PrefabObject.h"

#include "framework/statemachine/BehaviourFactory.h"
#include "framework/statemachine/IStateComponent.h"

namespace Veltro {

using Lumen::Handle;
using Lumen::Object;

Handle<Object> PrefabObject::Instantiate(const Ref<Lumen::Template>& original, const Handle<Object>& parent,
                                         bool keepWorldPosition, bool callInitialize, bool callEnterState) {
  return Instantiate(original->Original(), parent, keepWorldPosition, callInitialize, callEnterState);
}

Handle<Object> PrefabObject::Instantiate(const Handle<Object>& original, const Handle<Object>& parent,
                                         bool keepWorldPosition, bool callInitialize, bool callEnterState) {
  const auto keep = keepWorldPosition ? Object::Keep::WorldPose : Object::Keep::LocalPlacement;
  const auto instance = Lumen::Instantiate(original, parent, keep);
  BehaviourFactorySingleton::Instance().AddBehaviours(instance);

  const auto components = instance->GetAllBelow<IStateComponent>(Object::Search::All);
  if (callInitialize) {
    for (const auto& component : components) component->Initialize();
  }
  if (callEnterState) {
    for (const auto& component : components) component->OnEnterState();
  }
  return instance;
}

}  // namespace Veltro
