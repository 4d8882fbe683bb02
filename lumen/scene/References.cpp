/*
 * Resolves the references held in fields: a path in JSON leads to an object, and the object to
 * whatever part of it fits.
 */
#include "lumen/scene/References.h"

#include "lumen/scene/Object.h"

namespace Lumen {

void* FindOn(Veltro::Tracked& object, Fits fits) {
  // The object itself comes before its components, which follow in the order of adding.
  if (void* fitting = fits(object)) return fitting;
  for (const auto& component : dynamic_cast<Object&>(object).GetAll<Component>()) {
    if (void* fitting = fits(*component)) return fitting;
  }
  return nullptr;
}

Veltro::Tracked* FindObject(Veltro::JsonValue path, Veltro::FieldContext& context) {
  if (path.IsNull()) return nullptr;
  const auto object = dynamic_cast<ReferenceContext&>(context).FindObject(path.StringView());
  if (!object) throw Veltro::JsonException("there is no object " + path.AsString());
  return object.Get();
}

void ThrowNoneFits(Veltro::JsonValue path) {
  throw Veltro::JsonException(path.AsString() + " has no component that fits");
}

Veltro::Tracked* CopyOf(Veltro::Tracked* original, Veltro::FieldContext& context) {
  auto* copying = dynamic_cast<CopyContext*>(&context);
  // With any other kind of context the reference keeps leading to the original.
  return copying ? copying->CopyOf(original) : original;
}

}  // namespace Lumen
