#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <vector>

namespace Veltro {

// The notices that a player has answered, or only had to see.
struct NoticesCorner {
  std::vector<std::int32_t> Over;
};
BOOST_DESCRIBE_STRUCT(NoticesCorner, (), (Over))

// What the house has to tell everybody.
struct NoticeRules {
  bool ShowAll = false;  // else there are only the terms
};
BOOST_DESCRIBE_STRUCT(NoticeRules, (), (ShowAll))

}  // namespace Veltro
