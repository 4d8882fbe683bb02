#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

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

}  // namespace Lumen
