#pragma once

#include <boost/describe/class.hpp>

#include "lumen/scene/Values.h"

namespace Veltro {

// How links look within a text.
struct HyperlinkTextConfiguration {
  Lumen::Color Color;
  bool IsTextInBold = false;
  bool IsTextUnderlined = false;
};
BOOST_DESCRIBE_STRUCT(HyperlinkTextConfiguration, (), (Color, IsTextInBold, IsTextUnderlined))

}  // namespace Veltro
