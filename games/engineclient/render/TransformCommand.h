#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "games/engineclient/render/RenderStream.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// One of the objects above something drawn. What its type doesn't name stays as it is by itself.
struct TovianTransform {
  std::int32_t Type = 0;
  Lumen::Vector3 Translation;
  Lumen::Quaternion Rotation;
  Lumen::Vector3 Scale{1, 1, 1};
  Lumen::Vector3 Pivot;

  // Takes the last one off the block: its values stand before its type.
  void assign(std::span<const float>& block);
  const char* Desc() const;
  void Apply(Lumen::Object& object) const;  // to its place among its parent's children
};

// The objects above something drawn, from the outermost on.
struct TransformCommand {
  std::vector<TovianTransform> Transforms;
  float ZOverride = 0;
  // Of texts.
  float Width = 0;
  float Height = 0;
  float ScaleX = 0;
  float ScaleY = 0;
  std::int32_t Alignment = 0;

  static std::optional<TransformCommand> parse(const RenderStream& stream, std::size_t position, float depth,
                                               bool sizeAndScale);
};

}  // namespace Veltro
