#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// A value in a pack.
struct DeserializerAttribute {
  std::uint32_t Name = 0;
  std::string AsRawData;
  // Of a "File": where its bytes lie in the pack, and how many there are.
  std::uint32_t AsFileOffset = 0;
  std::uint32_t AsFileSize = 0;
  List<std::uint32_t> AsSequence;     // of a "Sequence"
  List<Lumen::Rect> AsSequenceRects;  // of "SequenceRects"

  std::int32_t Length() const { return static_cast<std::int32_t>(AsRawData.size()); }
  // These throw a FormatException where the value is too short.
  std::uint32_t AsUint32() const;
  bool AsBool() const;
};

// Something named in a pack, with its values and what lies below it.
class DeserializerNode {
 public:
  std::uint32_t Name = 0;
  std::vector<Ref<DeserializerNode>> Children;
  std::vector<DeserializerAttribute> Attributes;

  // All of that name below it and itself: children first, in the order of the file.
  std::vector<const DeserializerNode*> FindNodes(std::uint32_t name) const;
  // The first of that name, or none.
  const DeserializerAttribute* GetAttribute(std::uint32_t name) const;
  // The same for what can't be missing: throws a FormatException.
  const DeserializerAttribute& Need(std::uint32_t name) const;
};

}  // namespace Veltro
