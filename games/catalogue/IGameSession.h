#pragma once

#include "games/catalogue/GameTile.h"

namespace Veltro {

// One launch of a game.
class IGameSession {
 public:
  virtual ~IGameSession() = default;

  virtual Ref<IGameTile> GameTile() const = 0;
  virtual Ref<IGameConfiguration> Game() const = 0;
};

}  // namespace Veltro
