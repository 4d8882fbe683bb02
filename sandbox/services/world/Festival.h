#pragma once

#include <boost/describe.hpp>
#include <cstdint>

namespace Veltro {

// How far a player is at one of the festivals, of which each week has its own.
struct FestivalCorner {
  std::int64_t Id = 0;
  std::int64_t Spins = 0;
  bool IsCollected = false;

  static std::int64_t Current();  // its id
};
BOOST_DESCRIBE_STRUCT(FestivalCorner, (), (Id, Spins, IsCollected))

}  // namespace Veltro
