/*
 * Chooses where the player goes on entering and leaving the clubs, by firing triggers.
 * ClubJoinedCheck reads the membership once in Initialize and acts on it in OnStartState, so
 * Initialize has to run first.
 */
#include "app/clubs/ClubEntry.h"

#include "app/clubs/IClubsModel.h"
#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "games/catalogue/IGameModel.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

DESCRIBE(ClubJoinedCheck, (PresenterBehaviour), (ClubNotJoined, ClubJoined, InClub, NotInClub))
DESCRIBE(ClubsToLobby, (PresenterBehaviour), (SwitchRoom))

void ClubJoinedCheck::Initialize() {
  const auto club = Get<IClubsModel>()->Club();
  isInClub_ = Get<IClubsModel>()->IsInClub();
  // Without a club, an empty text stands in for its JSON.
  Lumen::EngineLog::Information("Club " + (club ? club->ToJson() : ""));
}

void ClubJoinedCheck::OnStartState() {
  if (isInClub_) {
    InClub();
  } else {
    NotInClub();
  }
}

// Whoever leaves before a popup has told of coins finds them in the lobby.
void ClubsToLobby::OnStartState() {
  Get<IWalletModel>()->SynchronizeDisplayBalance();
  SwitchRoom.Fire(Get<IGameModel>()->CurrentCategory().Value()->Name);
}

}  // namespace Veltro
