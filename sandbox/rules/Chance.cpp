/*
 * Draws a stop for each reel, from a test's queue while it lasts and at random otherwise.
 */
#include "sandbox/rules/Chance.h"

namespace Ferrowane {

std::vector<Stops> Chance::DrawSpins(const Game& game) {
  std::vector<Stops> spins{DrawStops(game)};
  // Only the first spin is asked, so free spins bring no more of them.
  const int free = game.FreeSpinsOf(spins[0]);
  for (int i = 0; i < free; ++i) spins.push_back(DrawStops(game));
  return spins;
}

Stops Chance::DrawStops(const Game& game) {
  Stops stops;
  for (const std::vector<int>& strip : game.Reels) {
    const std::int64_t size = std::ssize(strip);
    std::int64_t stop = 0;
    if (Next.empty()) {
      stop = std::uniform_int_distribution<std::int64_t>(0, size - 1)(random_);
    } else {
      // Wraps a number into the strip, also a negative one: of 20 stops, -1 is 19.
      stop = (Next.front() % size + size) % size;
      Next.pop_front();
    }
    stops.push_back(static_cast<int>(stop));
  }
  return stops;
}

}  // namespace Ferrowane
