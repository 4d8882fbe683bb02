/*
 * Tells whether the current game is playing or auto-playing, asking the model anew each time;
 * without a game state both answers are false.
 */
#include "app/popups/BaseHandler.h"

#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

bool BaseHandler::IsPlaying() const {
  const auto game = Get<IPavexModel>()->CurrentGameState();
  return game && game->IsPlaying();
}

bool BaseHandler::IsAutoPlaying() const {
  const auto game = Get<IPavexModel>()->CurrentGameState();
  return game && game->IsAutoPlaying();
}

}  // namespace Veltro
