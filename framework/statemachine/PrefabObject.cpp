/*
 * Makes an instance, gives it its behaviours and then, if asked, initialises and enters its state
 * components. The overload for a template passes the template's original on to the other one. When
 * a component fails, the instance is destroyed and the caller gets the exception.
 */
#include "framework/statemachine/PrefabObject.h"

#include "framework/statemachine/BehaviourFactory.h"
#include "framework/statemachine/TransitionObject.h"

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
  // Has to come before the components are told anything, or the presenters and views added here
  // would miss it.
  BehaviourFactorySingleton::Instance().AddBehaviours(instance);

  TransitionObject made;
  made.AddInstances({instance});
  try {
    // Two rounds, so that all are initialised before the first is entered.
    if (callInitialize) made.Tell(&IStateComponent::InitializeState);
    if (callEnterState) made.Tell(&IStateComponent::EnterState);
  } catch (...) {
    if (instance) instance->Destroy();  // nobody would ever take it away
    throw;
  }
  return instance;
}

}  // namespace Veltro
