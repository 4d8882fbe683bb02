#pragma once

#include <boost/describe.hpp>

namespace Veltro {

// Whether the players have to be asked for their consent to adverts. Looking at the page settles it.
struct ConsentCorner {
  bool Asks = false;
};
BOOST_DESCRIBE_STRUCT(ConsentCorner, (), (Asks))

}  // namespace Veltro
