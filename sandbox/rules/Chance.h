#pragma once

#include <cstdint>
#include <deque>
#include <random>
#include <vector>

#include "sandbox/rules/Game.h"

namespace Ferrowane {

// Decides where the reels stop.
class Chance {
 public:
  // A round's: the free ones behind the first.
  std::vector<Stops> DrawSpins(const Game& game);
  void Seed(std::seed_seq& seeds) { random_.seed(seeds); }

  std::deque<std::int64_t> Next;  // chosen by a test, one a reel

 private:
  Stops DrawStops(const Game& game);

  std::mt19937_64 random_{std::random_device()()};
};

}  // namespace Ferrowane
