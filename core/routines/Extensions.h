#pragma once

#include <cstdint>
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

namespace GameObjectExtensions {

std::int32_t GetInstanceIdOrDefault(const Lumen::Handle<Lumen::Object>& object);  // -1 without an object
inline bool IsSame(const Lumen::Handle<Lumen::Object>& a, const Lumen::Handle<Lumen::Object>& b) {
  return GetInstanceIdOrDefault(a) == GetInstanceIdOrDefault(b);
}

}  // namespace GameObjectExtensions
}  // namespace Veltro
