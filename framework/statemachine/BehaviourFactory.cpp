#include "framework/statemachine/BehaviourFactory.h"

#include <algorithm>
#include <optional>

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "framework/mvp/PrefabBehaviour.h"

namespace Veltro {
namespace {

std::optional<BehaviourFactory> factory;
const ProcessState freshBehaviourFactory([] { factory.reset(); });

// A template may name one that can do more than the usual one.
void AddUnlessThere(const ClassInfo& behaviour, Lumen::Object& object) {
  const auto components = object.GetAll<Lumen::Component>();
  const bool isThere = std::ranges::any_of(components, [&](const auto& component) {
    const ClassInfo* known = Classes::Of(*component);
    return known && known->IsA(behaviour.Type);
  });
  if (!isThere) object.Add(behaviour.Name);
}

}  // namespace

// Of a view and one that derives from it, the base is taken; between unrelated views, the first by name. The
// presenter is always that of the last view.
void BehaviourFactory::Initialize() {
  for (const ClassInfo* view : Classes::All()) {
    if (view->Holder == typeid(void) || !view->Create) continue;
    Behaviours& known = behaviours_[view->Holder];
    if (!known.view || known.view->IsA(view->Type)) known.view = view;
    if (view->Presenter != typeid(void)) known.presenter = Classes::Find(view->Presenter);
  }
}

void BehaviourFactory::AddBehaviours(const Lumen::Handle<Lumen::Object>& instance) const {
  for (const auto& holder : instance->GetAllBelow<IPrefabBehaviour>(Lumen::Object::Search::All)) {
    const auto [presenter, view] = Find(typeid(*holder));
    if (presenter) AddUnlessThere(*presenter, *holder->gameObject());
    if (view) AddUnlessThere(*view, *holder->gameObject());
  }
}

BehaviourFactory::Behaviours BehaviourFactory::Find(std::type_index holder) const {
  const auto found = behaviours_.find(holder);
  return found == behaviours_.end() ? Behaviours() : found->second;
}

BehaviourFactory& BehaviourFactorySingleton::Instance() {
  if (!factory) factory.emplace();
  return *factory;
}

}  // namespace Veltro
