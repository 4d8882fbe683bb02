#pragma once

#include <cstdint>
#include <vector>

#include "lumen/scene/Object.h"
#include "lumen/scene/Values.h"

namespace Veltro {

struct TovianTransform {
  std::int32_t Type = 0;
  Lumen::Vector3 Translation;
  Lumen::Quaternion Rotation;
  Lumen::Vector3 Scale;
  Lumen::Vector3 Pivot;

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
};

}  // namespace Veltro
