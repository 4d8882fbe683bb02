/*
 * Decides what becomes of an end location that is ready. If the player isn't there yet and it is
 * valid, the callback receives it, not yet executed, and the turn is taken. Otherwise it is
 * executed on the spot and the next handler is asked.
 */
#include "app/popups/LiveOpsEndLocationHandler.h"

#include <algorithm>

#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "games/catalogue/IGameModel.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

bool LiveOpsEndLocationHandler::Handle() {
  const auto model = Get<ILiveOpsEndLocationModel>();
  if (!model->HasReadyEndLocation()) return false;
  const auto endLocation = model->EndLocation();
  if (!IsThere(*endLocation) && IsValid(*endLocation)) return TakeTurn(endLocation);
  endLocation->Execute();
  return false;
}

// Compares game ids for a game and names for a category. Any other kind counts as not there, so it
// takes the turn.
bool LiveOpsEndLocationHandler::IsThere(const ILiveOpsEndLocation& endLocation) const {
  if (const auto* game = dynamic_cast<const ILiveOpsGameEndLocation*>(&endLocation)) {
    const auto session = Get<IPavexModel>()->CurrentGameSession();
    return session && session->GameTile()->GameId() == game->Game->GameId;
  }
  if (const auto* category = dynamic_cast<const ILiveOpsCategoryEndLocation*>(&endLocation)) {
    const auto& current = Get<IGameModel>()->CurrentCategory().Value();
    return current && current->Name == category->Category;
  }
  return false;
}

// Only games can be invalid. The game's category must list a valid tile with the same id that is
// enabled or unlocked; tiles that aren't games are passed over.
bool LiveOpsEndLocationHandler::IsValid(const ILiveOpsEndLocation& endLocation) const {
  const auto* location = dynamic_cast<const ILiveOpsGameEndLocation*>(&endLocation);
  if (!location) return true;
  const auto games = Get<IGameModel>();
  const auto category = games->GetCategory(games->FindGameInAnyCategory(location->Game));
  return category && category->Tiles && std::ranges::any_of(*category->Tiles, [&](const auto& tile) {
           const auto game = dynamic_pointer_cast<IGameTile>(tile);
           return game && game->IsValid() && game->GameId() == location->Game->GameId &&
                  games->IsEnabledOrUnlocked(*game);
         });
}

}  // namespace Veltro
