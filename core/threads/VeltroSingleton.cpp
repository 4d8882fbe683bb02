/*
 * Keeps the registry behind the singleton templates in a component on a persistent scene object.
 * Lookups and registrations go through Registry(), which finds or creates that component and
 * throws on other threads. For an unknown type Registered gives an entry whose known flag is
 * false, which tells the templates to make the singleton and register it.
 */
#include "core/threads/VeltroSingleton.h"

#include "base/Classes.h"
#include "lumen/scene/World.h"

namespace Veltro {

// Holds the registry, which so goes with its object.
class InternalVeltroSingleton : public Lumen::Component {
 public:
  std::unordered_map<std::type_index, VeltroSingleton::Entry> SingletonsDictionary;
};

DESCRIBE(InternalVeltroSingleton, (Lumen::Component), ())

namespace {

// The one that exists, else a new one with an empty registry.
InternalVeltroSingleton& Registry() {
  static Lumen::Handle<InternalVeltroSingleton> registry;
  if (!Lumen::World::OnMainThread()) throw InvalidOperationException("Singletons belong to the main thread");
  // The scene is searched only while the cached handle is empty, and a new object is made only if
  // the search finds nothing.
  if (!registry) registry = Lumen::World::Find<InternalVeltroSingleton>();
  if (!registry) {
    const auto object = Lumen::Object::Make("VeltroInternal");
    object->Persist();
    registry = object->Add<InternalVeltroSingleton>();
  }
  return *registry;
}

}  // namespace

Lumen::Handle<Lumen::Object> VeltroSingleton::SingletonGameObject() { return &Registry().Owner(); }

const VeltroSingleton::Entry& VeltroSingleton::Registered(std::type_index type) {
  static const Entry none;
  const auto& all = Registry().SingletonsDictionary;
  const auto found = all.find(type);
  // The reference stays valid while other types are registered, as an unordered_map keeps its
  // elements in place when it grows.
  return found == all.end() ? none : found->second;
}

void VeltroSingleton::Register(std::type_index type, Entry entry) {
  Registry().SingletonsDictionary[type] = std::move(entry);
}

Lumen::Handle<Lumen::Object> VeltroSingleton::MakeOwnObject(const std::type_info& type) {
  const auto object = Lumen::Object::Make(std::string(SimpleTypeName(type)));
  object->Persist();
  return object;
}

}  // namespace Veltro
