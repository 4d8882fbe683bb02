#pragma once

#include <cstdint>
#include <optional>

#include "sandbox/rules/Game.h"

namespace Ferrowane {

// What developers can have at a press, by the numbers that the lobby sends.
enum class Feature : std::int64_t { FreeSpins = 1, BestWin, Jackpot };

// Where the reels stop for it. None: the game has no such thing, or not for this stake.
std::optional<Stops> StopsFor(Feature feature, const Game& game, std::int64_t stake);

}  // namespace Ferrowane
