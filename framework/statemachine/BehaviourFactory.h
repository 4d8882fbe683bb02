#pragma once

#include <typeindex>
#include <unordered_map>

#include "lumen/scene/Object.h"

namespace Veltro {

struct ClassInfo;

// Brings a template to life: each property holder in it gets its presenter and then its view, both on the
// holder's own object, unless that has one of the class already. Which ones belong to a holder, the view
// classes say.
class BehaviourFactory {
 public:
  BehaviourFactory() { Initialize(); }

  void Initialize();
  void Dispose() { behaviours_.clear(); }  // from now on nothing is added

  void AddBehaviours(const Lumen::Handle<Lumen::Object>& instance) const;

  // By the exact class of the holder; none when no view names it.
  const ClassInfo* TryGetPresenterDefinition(std::type_index holder) const { return Find(holder).presenter; }
  const ClassInfo* TryGetViewDefinition(std::type_index holder) const { return Find(holder).view; }

 private:
  struct Behaviours {
    const ClassInfo* presenter = nullptr;
    const ClassInfo* view = nullptr;
  };

  Behaviours Find(std::type_index holder) const;

  std::unordered_map<std::type_index, Behaviours> behaviours_;
};

class BehaviourFactorySingleton {
 public:
  static BehaviourFactory& Instance();
};

}  // namespace Veltro
