#include "sandbox/kit/Feature.h"

#include <algorithm>

namespace Ferrowane {
namespace {

// In that line, so many reels from the left show such a symbol, and the others none.
template <class Shows>
Stops Align(const Game& game, const std::vector<int>& line, int count, const Shows& shows) {
  Stops stops;
  for (int reel = 0; reel < std::ssize(game.Reels); ++reel) {
    const std::vector<int>& strip = game.Reels[reel];
    const auto found =
        std::ranges::find_if(strip, [&](int symbol) { return shows(symbol) == (reel < count); });
    const int size = static_cast<int>(strip.size());
    stops.push_back((static_cast<int>(found - strip.begin()) - line[reel] + size) % size);
  }
  return stops;
}

// In a line that doesn't begin in the middle row, where the same symbols may win a jackpot as well.
Stops BestWin(const Game& game) {
  const int reels = static_cast<int>(game.Reels.size());
  int line = 0;
  while (line + 1 < std::ssize(game.Lines) && game.Lines[line][0] == game.Rows / 2) ++line;
  Stops best(game.Reels.size());
  for (int symbol = 0; symbol < std::ssize(game.Symbols); ++symbol) {
    Stops stops = Align(game, game.Lines[line], reels,
                        [&](int one) { return one == symbol || game.Symbols[one].IsWild; });
    if (game.WinOn(line, stops).Pay > game.WinOn(line, best).Pay) best = std::move(stops);
  }
  return best;
}

}  // namespace

std::optional<Stops> StopsFor(Feature feature, const Game& game, std::int64_t stake) {
  const int reels = static_cast<int>(game.Reels.size());
  const std::vector<int> middle(game.Reels.size(), game.Rows / 2);
  if (feature == Feature::BestWin && !game.Lines.empty()) return BestWin(game);
  if (feature == Feature::FreeSpins && game.Free) {
    return Align(game, middle, reels, [&game](int symbol) { return symbol == game.Free->Symbol; });
  }
  if (feature == Feature::Jackpot && game.Jackpot && stake >= game.Jackpot->Stake) {
    const auto& tiers = game.Jackpot->Tiers;
    const auto smallest = std::ranges::find_if(tiers, [](int tier) { return tier > 0; });
    return Align(game, middle, static_cast<int>(smallest - tiers.begin()),
                 [&game](int symbol) { return symbol == game.Jackpot->Symbol; });
  }
  return std::nullopt;
}

}  // namespace Ferrowane
