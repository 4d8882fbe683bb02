#pragma once

#include <boost/describe/class.hpp>
#include <vector>

namespace Lumen {

// A number that hangs on time. It runs smoothly through its keys and is flat outside.
struct Curve {
  struct Key {
    float Time = 0;
    float Value = 0;
    float SlopeBefore = 0;
    float SlopeBehind = 0;
  };

  std::vector<Key> Keys;  // in the order of time

  float At(float time) const;  // 0 without keys
};
BOOST_DESCRIBE_STRUCT(Curve::Key, (), (Time, Value, SlopeBefore, SlopeBehind))
BOOST_DESCRIBE_STRUCT(Curve, (), (Keys))

}  // namespace Lumen
