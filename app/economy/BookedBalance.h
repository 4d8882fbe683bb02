#pragma once

#include "app/economy/IWalletModel.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

// For coins that have come without a screen of their own. During a round they are seen at its end.
inline void ShowBookedBalance(IModelLocator& models) {
  const auto game = models.Get<IPavexModel>()->CurrentGameState();
  if (!game || !game->IsPlaying()) models.Get<IWalletModel>()->SynchronizeDisplayBalance();
}

}  // namespace Veltro
