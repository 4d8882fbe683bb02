#pragma once

#include <boost/describe.hpp>

namespace Veltro {

// Whether a player has seen what the tutorial tells. Each is shown it once.
struct TutorialCorner {
  bool IsSeen = false;
};
BOOST_DESCRIBE_STRUCT(TutorialCorner, (), (IsSeen))

}  // namespace Veltro
