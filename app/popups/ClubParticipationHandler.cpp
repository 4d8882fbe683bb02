/*
 * Takes the turn with the participation bonus if there is one and it is collected.
 */
#include "app/popups/ClubParticipationHandler.h"

#include "app/economy/IBonusModel.h"

namespace Veltro {

bool ClubParticipationHandler::Handle() {
  const auto bonus = Get<IBonusModel>()->TryGetBonus<IClubParticipationBonus>();
  return bonus && bonus->IsCollected && TakeTurn(bonus);
}

}  // namespace Veltro
