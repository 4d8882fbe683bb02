/*
 * Looks up assets for fields and names them in error messages. Null stays null, but a reference
 * that leads nowhere or to another class throws.
 */
#include "lumen/assets/Asset.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "lumen/scene/References.h"

namespace Lumen {

DESCRIBE(Asset, (), ())

Veltro::Ref<Asset> Asset::Part(std::string_view name, const std::type_info& type) {
  Veltro::Ref<Asset> found;
  const auto [first, last] = parts_.equal_range(name);
  for (auto part = first; part != last; ++part) {
    if (!Veltro::Classes::Of(*part->second)->IsA(type)) continue;
    // Parts may share a name if their classes differ, such as a texture and a sound both called
    // "hero". Only a second one that fits the type is ambiguous.
    if (found) throw Veltro::JsonException(Veltro::Format("several assets are called {0}", name));
    found = part->second;
  }
  return found;
}

std::string ToText(const Asset& asset) {
  return Veltro::Format("{0} ({1})", asset.Name(), Veltro::TypeName(typeid(asset)));
}

Veltro::Ref<Asset> FindAsset(Veltro::JsonValue value, Veltro::FieldContext& context,
                             const std::type_info& type) {
  if (value.IsNull()) return nullptr;
  // The context must be a ReferenceContext; with another kind the cast throws std::bad_cast.
  auto asset = dynamic_cast<ReferenceContext&>(context).FindAsset(value, type);
  if (!asset)
    throw Veltro::JsonException(
        Veltro::Format("there is no {0} {1}", Veltro::TypeName(type), value.AsString()));
  return asset;
}

void ThrowWrongClass(const Asset& asset, const std::type_info& expected) {
  throw Veltro::JsonException(Veltro::Format("{0} is no {1}", ToText(asset), Veltro::TypeName(expected)));
}

}  // namespace Lumen
