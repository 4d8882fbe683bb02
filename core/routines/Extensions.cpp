/*
 * Small helpers that shorten type names, list child transforms and give objects an id that also
 * works for a missing one.
 */
#include "core/routines/Extensions.h"

#include "lumen/scene/Object.h"

namespace Veltro {

std::string StringExt::RemoveNamespacesFromType(std::string_view typeName) {
  std::string text;
  std::size_t start = 0;
  for (std::size_t i = 0; i < typeName.size(); ++i) {
    const char character = typeName[i];
    if (character == '.' || character == '+') {
      start = i + 1;
    } else if (character == ',' || character == '<' || character == '>') {
      // Copies the last name of a part with its delimiter. For "A.B<C.D>" this appends "B<" and
      // then "D>", which leaves nothing for the final append.
      text.append(typeName, start, i + 1 - start);
      start = i + 1;
    }
  }
  return text.append(typeName, start);
}

std::vector<Lumen::Handle<Lumen::Transform>> TransformExt::GetChildren(const Lumen::Transform& transform) {
  std::vector<Lumen::Handle<Lumen::Transform>> children;
  for (const auto& child : transform.Owner().Children()) children.emplace_back(&child->Transform());
  return children;
}

std::int32_t GameObjectExtensions::GetInstanceIdOrDefault(const Lumen::Handle<Lumen::Object>& object) {
  // Absent objects share -1, so IsSame finds them equal.
  return object ? object->Id() : -1;
}

}  // namespace Veltro
