#pragma once

#include "base/Ref.h"

namespace Veltro {

struct GameConfiguration;

// Asks the backend again and again what the jackpots hold.
class IGameUpdateService {
 public:
  virtual ~IGameUpdateService() = default;

  // Those of the game, or of the lobby when there is none.
  virtual void StartJackpotUpdate(Ref<const GameConfiguration> game, bool shouldStartImmediately) = 0;
  virtual void StopJackpotUpdate() = 0;
};

}  // namespace Veltro
