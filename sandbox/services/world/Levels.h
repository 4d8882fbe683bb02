#pragma once

#include <boost/describe.hpp>
#include <cstdint>

namespace Veltro {

// Each coin that a player wagers is a point of experience.
struct LevelsCorner {
  std::int64_t Xp = 0;

  static std::int64_t BeginOf(std::int64_t level);
  std::int64_t Level() const;
};
BOOST_DESCRIBE_STRUCT(LevelsCorner, (), (Xp))

}  // namespace Veltro
