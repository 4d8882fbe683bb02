/*
 * Turns state machine events into location changes for the backend's analytics, the application
 * model and the analytics model. The plain watcher reports each started transition. The
 * registering one overrides OnLocationChanged as a filter, remembers the last registered state in
 * location_, puts a game's name in place of the game state, and passes the result to the base
 * method. Entering the lobby also logs that it has loaded and, once pushes are connected, that it
 * is ready.
 */
#include "framework/app/watchers/LocationWatcher.h"

#include <algorithm>

#include "backend/api/IAnalyticsEventService.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "bridges/realtime/IFayeModel.h"
#include "core/log/Log.h"
#include "framework/app/IApplicationModel.h"
#include "framework/statemachine/IStateMachine.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/host/IPavexModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

using Framework::Analytics::IAnalyticsModel;

DESCRIBE(LocationWatcher, (WatcherBehaviour), (StateMachine))
DESCRIBE(RegisterLocationWatcher, (LocationWatcher),
         (ApplicationStartLocation, GameLocation, LobbyLocation, Locations, UseIdInGameLocation))

void LocationWatcher::Initialize() {
  StateMachine->TransitionStarted.Add(this, &LocationWatcher::WhenTransitionStarted);
}

void LocationWatcher::Dispose() {
  if (StateMachine) StateMachine->TransitionStarted.Remove(this, &LocationWatcher::WhenTransitionStarted);
}

void LocationWatcher::WhenTransitionStarted(const Ref<TransitionInfo>& transition) {
  const std::string from = Get<IApplicationModel>()->CurrentLocation().Value();  // which is about to change
  OnLocationChanged(from, transition->To->Name());
}

void LocationWatcher::OnLocationChanged(const std::string& from, const std::string& to) {
  GetVeltroContext()->AnalyticsEvents()->SetLocation(to);
  Get<IApplicationModel>()->ChangeLocation(to);
  Get<IAnalyticsModel>()->LogTransition(from);
  Log::Info(this, "State Changed From: {0}, To: {1}", from, to);
}

void RegisterLocationWatcher::Initialize() {
  // The app counts as being at the start already, so entering the start state first reports
  // nothing.
  location_ = ApplicationStartLocation;
  pushes_ = Get<IFayeModel>();
  LocationWatcher::Initialize();
  StateMachine->TransitionEnded.Add(this, &RegisterLocationWatcher::WhenTransitionEnded);
}

void RegisterLocationWatcher::Dispose() {
  LocationWatcher::Dispose();
  if (StateMachine) StateMachine->TransitionEnded.Remove(this, &RegisterLocationWatcher::WhenTransitionEnded);
  if (pushes_) pushes_->Connected.Remove(this, &RegisterLocationWatcher::LogLobbyReady);
}

// A restart of the app enters the first state without a transition.
void RegisterLocationWatcher::WhenTransitionEnded(const Ref<StateInfo>& state, const Ref<StateMachineInfo>&) {
  if (state->Name() != ApplicationStartLocation) return;
  pushes_->Connected.Remove(this, &RegisterLocationWatcher::LogLobbyReady);  // that lobby has gone
  OnLocationChanged(location_, state->Name());
}

bool RegisterLocationWatcher::IsRegisteredLocation(const std::string& location) const {
  return std::ranges::find(Locations, location) != Locations.end();
}

// Falls back to GameLocation while no session, tile or game is known. Otherwise a game "pharaoh"
// with id 7 gives "pharaoh", or "pharaoh-7" with UseIdInGameLocation.
std::string RegisterLocationWatcher::CurrentGame() {
  const auto session = Get<IPavexModel>()->CurrentGameSession();
  const auto tile = session ? session->GameTile() : nullptr;
  if (!tile || !tile->Game) return GameLocation;
  const std::string name = ToText(tile->Game->InternalName);
  return UseIdInGameLocation ? Format("{0}-{1}", name, tile->GameId()) : name;
}

void RegisterLocationWatcher::OnLocationChanged(const std::string&, const std::string& to) {
  // An unregistered state leaves location_ alone, so going from the lobby through such a state and
  // back is no change at all.
  if (!IsRegisteredLocation(to) || to == location_) return;
  ReportLocationChanged(std::exchange(location_, to), to);
  if (IsLobbyLocation(to)) LogLobbyEvents();
}

void RegisterLocationWatcher::ReportLocationChanged(const std::string& from, const std::string& to) {
  const auto nameOf = [this](const std::string& location) {
    return IsGameLocation(location) ? CurrentGame() : location;
  };
  // With the session gone, nameOf("Game") yields just "Game". The model still holds what was
  // reported on entering, such as "pharaoh-7", and that replaces it below. This must happen before
  // the base method overwrites the model's location.
  std::string before = nameOf(from);
  // Once a game has ended, only the model still has its name.
  if (IsGameLocation(before)) before = Get<IApplicationModel>()->CurrentLocation().Value();
  LocationWatcher::OnLocationChanged(before, nameOf(to));
}

void RegisterLocationWatcher::LogLobbyEvents() {
  Get<IAnalyticsModel>()->LogLobbyLoaded();
  LogLobbyReady();
}

// The lobby is ready once pushes can reach it.
void RegisterLocationWatcher::LogLobbyReady() {
  // Removing first keeps it to one subscription however often the lobby is entered, and ends it
  // when the call comes from Connected itself.
  pushes_->Connected.Remove(this, &RegisterLocationWatcher::LogLobbyReady);
  const auto analytics = Get<IAnalyticsModel>();
  if (analytics->LobbyReadySent()) return;
  if (pushes_->IsConnected()) return analytics->LogLobbyReady();
  pushes_->Connected.Add(this, &RegisterLocationWatcher::LogLobbyReady);
}

}  // namespace Veltro
