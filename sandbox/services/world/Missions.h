#pragma once

#include <boost/describe.hpp>

namespace Veltro {

// How missions behave for everybody.
struct MissionRules {
  bool AreOff = false;  // play moves none, so nothing is paid
  bool Wait = true;     // what they pay waits until the player collects it
};
BOOST_DESCRIBE_STRUCT(MissionRules, (), (AreOff, Wait))

}  // namespace Veltro
