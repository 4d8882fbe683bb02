/*
 * Keeps a loop going that asks the backend for jackpot values: Ask sends a request, its end leads
 * to Schedule, and Schedule waits for the interval before it asks again. Either next_ or request_
 * is set at a time, never both. Starting and stopping go through Clear first, so two loops can't
 * run side by side.
 */
#include "app/ingame/jackpots/GameUpdateService.h"

#include "app/ingame/jackpots/IJackpotsService.h"
#include "app/ingame/jackpots/JackpotGame.h"
#include "backend/api/IEbrix.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/DataRouterService.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/DeferredCall.h"

namespace Veltro {

GameUpdateService::GameUpdateService(Ref<IEbrix> ebrix, const Ref<IDataRouterService>& router,
                                     Ref<IJackpotsService> jackpots)
    : ebrix_(std::move(ebrix)), jackpots_(std::move(jackpots)) {
  router->Subscribe<IConfiguration>(this, [this](const Ref<IConfiguration>& configuration) {
    // A wait already under way keeps its length; the new interval counts from the next Schedule.
    if (configuration->GameUpdates) interval_ = configuration->GameUpdates->Interval;
  });
}

void GameUpdateService::StartJackpotUpdate(Ref<IGameConfiguration> game, bool shouldStartImmediately) {
  if (!jackpots_) return;
  Clear();
  jackpots_->SetCurrentGame(game);
  if (game) {
    // What no other player adds to comes with the game's own rounds.
    const auto shared = jackpots_->TryGetJackpotGame(*game);
    // The game has been made the current one by now, so its jackpots are known to be played
    // although nothing is asked.
    if (!shared || shared->IsSinglePlayerGame()) return;
  }
  if (shouldStartImmediately && interval_ > 0) {
    Ask(game);
  } else {
    Schedule(game);
  }
}

void GameUpdateService::StopJackpotUpdate() {
  if (!jackpots_) return;
  Clear();
  jackpots_->SetCurrentGame(nullptr);
}

void GameUpdateService::Ask(const Ref<IGameConfiguration>& game) {
  const auto request = MakeRef<GameUpdateRequest>();
  request->Jackpots = true;
  if (game) request->GameId = game->GameId;
  request_ = ebrix_->GameUpdateCall(request);
  request_->Finally(this, [this, game] {
    // Finally runs after a failure too, so a refused request doesn't end the loop.
    request_ = nullptr;
    Schedule(game);
  });
}

void GameUpdateService::Schedule(const Ref<IGameConfiguration>& game) {
  if (interval_ <= 0) return;
  next_ = SystemDeferredCall::Make(TimeSpan::FromSeconds(interval_), Listener<>(this, [this, game] {
                                     next_ = nullptr;
                                     Ask(game);
                                   }));
}

void GameUpdateService::Clear() {
  StopTimer(next_);
  if (const auto request = std::exchange(request_, nullptr)) {
    // Must come before Abort, or the listener from Ask could schedule another request after a
    // stop.
    request->RemoveAllListeners();
    request->Abort();
  }
}

}  // namespace Veltro
