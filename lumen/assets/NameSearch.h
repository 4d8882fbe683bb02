#pragma once

#include "base/Fields.h"

namespace Lumen {

class Object;

// Finds the objects and components that data leave out by the names of their fields, and tells whether there
// were any. A reference leads to the first fitting object of that name below the given one. A record's fields
// are sought below the object with the record's name. A list takes the children of the object with its name.
bool FindByName(const Veltro::ClassInfo& info, void* record, Veltro::JsonValue data, const Object& above,
                Veltro::FieldContext& context);

}  // namespace Lumen
