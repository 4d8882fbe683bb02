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
  std::int32_t Rounds = 0;  // that could have won a jackpot, since one did, when wins are counted
  std::int32_t Wheels = 0;  // that could have been won so far
};
BOOST_DESCRIBE_STRUCT(JackpotWinsCorner::Win, (), (Record, Round))
BOOST_DESCRIBE_STRUCT(JackpotWinsCorner, (), (Uncollected, Rounds, Wheels))

// How jackpots behave for everybody.
struct JackpotRules {
  std::int32_t RoundsForAWin = 0;      // each of so many wins; 0 leaves it to chance
  std::int64_t WagersForGrowth = 400;  // by one coin in each tier
};
BOOST_DESCRIBE_STRUCT(JackpotRules, (), (RoundsForAWin, WagersForGrowth))

// By chance, a coin is won for so many that are wagered, whatever the bet and the jackpot.
inline constexpr std::int64_t WagersForAWonCoin = 400;

// Whether each round wins that can.
struct LuckCorner {
  bool IsLucky = false;
};
BOOST_DESCRIBE_STRUCT(LuckCorner, (), (IsLucky))

}  // namespace Veltro
