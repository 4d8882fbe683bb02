/*
 * Two watchers react when the app pauses or resumes while a game is loaded. One schedules the end
 * of the game, which a resume cancels if it comes in time; the other passes pause and resume
 * straight on to the game.
 */
#include "framework/app/watchers/WakeLockWatcher.h"

#include "base/Classes.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/watchers/BackgroundRestartWatcher.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {
namespace {

bool HasLoadedGame(const IPavexModel& games) {
  const auto state = games.CurrentGameState();
  return state && state->IsLoaded();
}

}  // namespace

namespace Framework {

DESCRIBE(WakeLockWatcher, (WatcherBehaviour), ())

void WakeLockWatcher::WhenPaused(bool paused) {
  // This comes before the early returns, so that a resume cancels the pending end and a second
  // pause can't leave two timers running.
  StopTimer(timer_);
  const std::int32_t interval = Get<IApplicationModel>()->ReinitInterval();
  if (!paused || interval <= 0) return;
  const auto games = Get<IPavexModel>();
  if (!HasLoadedGame(*games) || !BackgroundRestartWatcher::IsRestartable(ModelLocator())) return;
  timer_ = GenericDeferredCall::Execute(TimeSpan::FromSeconds(interval), [games] {
    if (games) games->EndGame(true);
  });
}

}  // namespace Framework

namespace Norvik {

DESCRIBE(WakeLockWatcher, (WatcherBehaviour), ())

void WakeLockWatcher::WhenPaused(bool paused) {
  const auto games = Get<IPavexModel>();
  if (HasLoadedGame(*games)) games->Pause(paused);
}

}  // namespace Norvik
}  // namespace Veltro
