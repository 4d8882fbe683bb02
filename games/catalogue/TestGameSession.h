#pragma once

#include "games/catalogue/GameSession.h"

namespace Veltro {

// For tests: somebody plays that game.
inline Ref<GameSession> SessionOf(const Ref<IGameConfiguration>& game, Ref<IBetConfiguration> bet = nullptr) {
  return MakeRef<GameSession>(MakeRef<IGameTile>(GameTileConfiguration(), game), std::move(bet));
}

}  // namespace Veltro
