/*
 * Declares the service that repeats jackpot requests for a game or the lobby. Its state is the
 * interval from the configuration plus the one step under way, a wait or a request.
 */
#pragma once

#include "app/ingame/jackpots/IGameUpdateService.h"
#include "base/Event.h"

namespace Veltro {

class BasePromise;
class IDataRouterService;
class IDeferredCall;
class IEbrix;
class IJackpotsService;

class GameUpdateService final : public Tracked, public IGameUpdateService {
 public:
  GameUpdateService(Ref<IEbrix> ebrix, const Ref<IDataRouterService>& router, Ref<IJackpotsService> jackpots);

  void StartJackpotUpdate(Ref<const GameConfiguration> game, bool shouldStartImmediately) override;
  void StopJackpotUpdate() override;

 private:
  void Ask(const Ref<const GameConfiguration>& game);
  void Schedule(const Ref<const GameConfiguration>& game);
  void Clear();

  const Ref<IEbrix> ebrix_;
  // May be null; starting and stopping then do nothing.
  const Ref<IJackpotsService> jackpots_;
  std::int32_t interval_ = -1;  // seconds from an answer to the next request; nothing is asked without one
  Ref<IDeferredCall> next_;
  // Set from the sending of a request until its end, while next_ is empty.
  Ref<BasePromise> request_;
};

}  // namespace Veltro
