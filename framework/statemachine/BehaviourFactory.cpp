#include "framework/statemachine/BehaviourFactory.h"

#include <optional>

#include "base/Classes.h"
#include "base/ProcessState.h"
#include "framework/mvp/PrefabBehaviour.h"

namespace Veltro {
namespace {

std::optional<BehaviourFactory> factory;
const ProcessState freshBehaviourFactory([] { factory.reset(); });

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
    if (presenter) holder->gameObject()->Add(presenter->Name);
    if (view) holder->gameObject()->Add(view->Name);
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
