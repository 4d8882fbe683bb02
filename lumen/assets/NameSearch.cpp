/*
 * Fills fields that the data left out by looking below an object for others that bear the fields'
 * names. FindByName goes through the fields of a record and hands each open one to FindValue. That
 * seeks a single reference itself, calls FindByName again for a record, and builds a list from the
 * children of the named object. Each level tells the one above whether anything was found.
 */
#include "lumen/assets/NameSearch.h"

#include <algorithm>

#include "base/Classes.h"
#include "lumen/scene/Object.h"

namespace Lumen {
namespace {

// Then what lies below the object belongs to that component.
bool HasField(const Object& object, std::string_view name) {
  return std::ranges::any_of(object.GetAll<Component>(), [&](const Handle<Component>& component) {
    const Veltro::ClassInfo* info = Veltro::Classes::Of(*component);
    return info && info->FindField(name);
  });
}

// Goes depth first in the order of the children. A child of the right name that doesn't fit is
// still searched below, unless one of its components has a field of that name.
template <class Test>
Object* FindBelow(const Object& above, std::string_view name, const Test& fits) {
  for (const auto& child : above.Children()) {
    if (child->Name() == name && fits(*child)) return child.Get();
    if (child->ChildCount() == 0 || HasField(*child, name)) continue;
    if (Object* found = FindBelow(*child, name, fits)) return found;
  }
  return nullptr;
}

bool FindValue(const Veltro::FieldInfo& field, void* value, Veltro::JsonValue data, const Object& above,
               Veltro::FieldContext& context) {
  const Veltro::FieldType& type = *field.Type;
  const Veltro::ClassInfo* record = type.Record();
  const Veltro::FieldType* item = type.Item();
  if (!record && !item) {
    return FindBelow(above, field.Name, [&](Object& object) { return type.Refer(value, object); });
  }

  // For a record or a list the object only marks where to look, so its name is enough.
  const Object* named = FindBelow(above, field.Name, [](Object&) { return true; });
  if (!named) return false;
  if (record) return FindByName(*record, value, data, *named, context);

  const auto list = type.Make();
  bool found = false;
  for (const auto& child : named->Children()) {
    const auto one = item->Make();
    const bool fits = item->Record() ? FindByName(*item->Record(), one.get(), {}, *child, context)
                                     : item->Refer(one.get(), *child);
    // A record is added even when nothing in it was found, so such a list has one entry per child.
    // A reference that doesn't fit is left out.
    if (fits || item->Record()) type.Add(list.get(), one.get());
    found |= fits;
  }
  // Without any find the value stays as it was, rather than becoming a list of empty records.
  if (found) type.Copy(value, list.get(), context);
  return found;
}

}  // namespace

bool FindByName(const Veltro::ClassInfo& info, void* record, Veltro::JsonValue data, const Object& above,
                Veltro::FieldContext& context) {
  bool found = false;
  info.EachField(record, [&](const Veltro::FieldInfo& field, void* owner) {
    const Veltro::FieldType& type = *field.Type;
    const auto written = data.Find(field.Name);
    // A record that is written may still leave out some of its own fields.
    const bool open =
        written ? type.Record() && written->IsObject() : type.Record() || type.Item() || type.Target();
    if (!open) return;
    field.Change(owner, [&](void* value) {
      const bool here = FindValue(field, value, written.value_or(Veltro::JsonValue()), above, context);
      found |= here;
      return here;
    });
  });
  return found;
}

}  // namespace Lumen
