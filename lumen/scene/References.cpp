#include "lumen/scene/References.h"

#include "lumen/scene/Object.h"

namespace Lumen {

void* FindReferenced(Veltro::JsonValue path, Veltro::FieldContext& context, Fits fits) {
  if (path.IsNull()) return nullptr;
  const std::string text = path.AsString();
  const Handle<Object> object = dynamic_cast<ReferenceContext&>(context).FindObject(text);
  if (!object) throw Veltro::JsonException("there is no object " + text);
  if (void* fitting = fits(*object)) return fitting;
  for (const auto& component : object->GetAll<Component>()) {
    if (void* fitting = fits(*component)) return fitting;
  }
  throw Veltro::JsonException(text + " has no component that fits");
}

Veltro::Tracked* CopyOf(Veltro::Tracked* original, Veltro::FieldContext& context) {
  return dynamic_cast<ReferenceContext&>(context).CopyOf(original);
}

}  // namespace Lumen
