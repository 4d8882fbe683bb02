#pragma once

#include <vector>

#include "framework/app/watchers/WatcherBehaviour.h"

namespace Veltro {

class IFayeModel;
class IStateMachine;
class StateInfo;
class StateMachineInfo;
class TransitionInfo;

// Tells backend and models where in the app the player is: each state of a state machine is a location.
class LocationWatcher : public WatcherBehaviour {
 public:
  Lumen::Handle<IStateMachine> StateMachine;

 protected:
  void Initialize() override;
  void Dispose() override;

  virtual void OnLocationChanged(const std::string& from, const std::string& to);

 private:
  void WhenTransitionStarted(const Ref<TransitionInfo>& transition);
};

// Knows by name which states are locations. The player is still at the last one while others are entered; in
// a game, the location is that game.
class RegisterLocationWatcher : public LocationWatcher {
 public:
  std::string ApplicationStartLocation = "ApplicationPreloader";
  std::string GameLocation = "Game";
  std::string LobbyLocation = "Lobby";
  std::vector<std::string> Locations;
  bool UseIdInGameLocation = false;

  virtual void RegisterLocation(std::string location) { Locations.push_back(std::move(location)); }
  virtual bool IsRegisteredLocation(const std::string& location) const;
  virtual void RegisterGamesLocation(std::string location) { GameLocation = std::move(location); }
  virtual bool IsGameLocation(const std::string& location) const { return location == GameLocation; }
  virtual std::string CurrentGame();
  virtual void RegisterLobbyLocation(std::string location) { LobbyLocation = std::move(location); }
  virtual bool IsLobbyLocation(const std::string& location) const { return location == LobbyLocation; }

 protected:
  void Initialize() override;
  void Dispose() override;

  void OnLocationChanged(const std::string& from, const std::string& to) override;
  virtual void ReportLocationChanged(const std::string& from, const std::string& to);
  virtual void LogLobbyEvents();

 private:
  void WhenTransitionEnded(const Ref<StateInfo>& state, const Ref<StateMachineInfo>& graph);
  void LogLobbyReady();

  std::string location_;
  Lumen::Handle<IFayeModel> pushes_;
};

}  // namespace Veltro
