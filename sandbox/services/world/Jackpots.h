#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <string>
#include <vector>

namespace Veltro {

// What a player has won of the jackpots and not collected yet.
struct JackpotWinsCorner {
  struct Win {
    std::string Record;  // as answers carry it
    std::string Round;   // whose answer tells of it; the next one's while this is empty
  };
  std::vector<Win> Uncollected;
  std::int32_t Rounds = 0;  // that could have won a jackpot, since one did
  std::int32_t Wheels = 0;  // won so far
};
BOOST_DESCRIBE_STRUCT(JackpotWinsCorner::Win, (), (Record, Round))
BOOST_DESCRIBE_STRUCT(JackpotWinsCorner, (), (Uncollected, Rounds, Wheels))

// Whether each round wins that can.
struct LuckCorner {
  bool IsLucky = false;
};
BOOST_DESCRIBE_STRUCT(LuckCorner, (), (IsLucky))

}  // namespace Veltro
