#pragma once

#include "games/catalogue/GameTile.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

// The doors of the clubs.
namespace Veltro {

// Lets members into their club's home, and others to where they can join one.
class ClubJoinedCheck final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<> ClubNotJoined;
  Trigger<> ClubJoined;

  void Initialize() override;
  void OnStartState() override;

  void InClub() { ClubJoined.Fire(); }
  void NotInClub() { ClubNotJoined.Fire(); }

 private:
  bool isInClub_ = false;
};

// Back to the room of the lobby that the player came from.
class ClubsToLobby final : public PresenterBehaviour, public IStateComponentWithStartState {
 public:
  Trigger<GameCategory> SwitchRoom;

  void OnStartState() override;
};

}  // namespace Veltro
