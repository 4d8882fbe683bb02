/*
 * Finds nodes and values in a pack's tree by the hash of their name. The lookups return pointers
 * and references into the tree, so these last no longer than the nodes and lists they point into.
 */
#include "games/engineclient/packs/DeserializerNode.h"

#include <algorithm>

#include "base/Format.h"
#include "games/engineclient/packs/DeserializerUtils.h"

namespace Veltro {
namespace {

void Collect(const DeserializerNode& node, std::uint32_t name, std::vector<const DeserializerNode*>& found) {
  // The children's turn comes before the node's own, so a root with a child of the same name gives
  // the child first.
  for (const auto& child : node.Children) Collect(*child, name, found);
  if (node.Name == name) found.push_back(&node);
}

}  // namespace

std::uint32_t DeserializerAttribute::AsUint32() const { return DeserializerUtils::ReadUint32(AsRawData); }
// One byte decides; further ones are ignored.
bool DeserializerAttribute::AsBool() const { return DeserializerUtils::Read<char>(AsRawData) != 0; }

std::vector<const DeserializerNode*> DeserializerNode::FindNodes(std::uint32_t name) const {
  std::vector<const DeserializerNode*> found;
  Collect(*this, name, found);
  return found;
}

const DeserializerAttribute* DeserializerNode::GetAttribute(std::uint32_t name) const {
  const auto found = std::ranges::find(Attributes, name, &DeserializerAttribute::Name);
  return found == Attributes.end() ? nullptr : &*found;
}

const DeserializerAttribute& DeserializerNode::Need(std::uint32_t name) const {
  if (const auto* attribute = GetAttribute(name)) return *attribute;
  throw FormatException(Format("The value with the hash {0} is missing", name));
}

}  // namespace Veltro
