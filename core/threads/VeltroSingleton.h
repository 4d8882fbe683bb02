#pragma once

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "base/Ref.h"
#include "base/TypeName.h"
#include "lumen/scene/Object.h"

namespace Veltro {

// The singletons of the process, by type. Components live on one shared object that survives scene loads, or
// on an object of their own. Main thread only: elsewhere every call throws.
class VeltroSingleton {
 public:
  template <std::derived_from<Lumen::Component> T>
  static Lumen::Handle<T> GetMonoBehaviourSingletonObject(bool ownObject) {
    auto& entry = Registered(typeid(T));
    if (!entry.known) {
      const auto host = ownObject ? MakeOwnObject(typeid(T)) : SingletonGameObject();
      const auto component = host->Add<T>();  // wakes now, and may ask for other singletons
      Register(typeid(T), {true, component, nullptr});
      return component;
    }
    return dynamic_cast<T*>(entry.component.Get());
  }

  // Made by the factory on first use. What a factory gives stays, even when it gives nothing.
  template <class T>
  static Ref<T> GetOrAddSingletonObject(const std::function<Ref<T>()>& factory) {
    if (!Registered(typeid(T)).known) {
      if (!factory) return nullptr;
      Register(typeid(T), {true, nullptr, factory().Shared()});
    }
    return std::static_pointer_cast<T>(Registered(typeid(T)).object);
  }
  template <class T>
  static Ref<T> GetSingletonObject() {
    return GetOrAddSingletonObject<T>([] { return MakeRef<T>(); });
  }

  static Lumen::Handle<Lumen::Object> SingletonGameObject();

 private:
  friend class InternalVeltroSingleton;

  struct Entry {
    bool known = false;
    Lumen::Handle<Lumen::Component> component;
    std::shared_ptr<void> object;
  };

  static const Entry& Registered(std::type_index type);
  static void Register(std::type_index type, Entry entry);
  static Lumen::Handle<Lumen::Object> MakeOwnObject(const std::type_info& type);
};

}  // namespace Veltro
