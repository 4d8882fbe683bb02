#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "lumen/scene/Values.h"

namespace Lumen {

// Where something lies in a larger rectangle.
enum class Alignment : std::int32_t {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};
BOOST_DESCRIBE_ENUM(Alignment, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight,
                    LowerLeft, LowerCenter, LowerRight)

// How far to the right and down that is: 0, a half or 1.
constexpr Vector2 SideOf(Alignment alignment) {
  const int place = static_cast<int>(alignment);
  return {static_cast<float>(place % 3) / 2, static_cast<float>(place / 3) / 2};
}

}  // namespace Lumen
