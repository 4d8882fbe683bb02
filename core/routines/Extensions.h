#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TypeName.h"
#include "lumen/scene/Transform.h"

namespace Veltro {

namespace StringExt {

// "Alpha.Beta.List<Alpha.Text>" gives "List<Text>".
std::string RemoveNamespacesFromType(std::string_view typeName);

}  // namespace StringExt

namespace TypeExt {

template <class T>
const std::string& ToStringWithNamespaces() {
  return TypeName<T>();
}

}  // namespace TypeExt

namespace TransformExt {

// The direct children, in order.
std::vector<Lumen::Handle<Lumen::Transform>> GetChildren(const Lumen::Transform& transform);

}  // namespace TransformExt
}  // namespace Veltro
