#pragma once

#include "backend/api/IEbrix.h"
#include "games/kit/game/PayloadsFwd.h"
#include "games/kit/server/PavexGameEvent.h"

namespace Veltro {

// Turns what a game reports into calls to the backend. Their answers also reach the data router.
class IEbrixCommunicator {
 public:
  virtual ~IEbrixCommunicator() = default;

  virtual Ref<Promise<>> DoPlaceBet(const PavexGameEvent<IRoundStartedPayload>& event, const Text& userId,
                                    std::int32_t gameId) = 0;
  virtual Ref<Promise<>> DoSettleBet(const PavexGameEvent<IRoundEndedPayload>& event, const Text& userId,
                                     std::int32_t gameId) = 0;
  virtual Answer<JackpotsWinData> DoTriggerJackpot(
      const PavexGameEvent<IJackpotTriggeredPayload, const JackpotsWinData>& event, const Text& userId,
      std::int32_t gameId) = 0;
  // The same in a round that was interrupted: its jackpot may have been collected before.
  virtual Answer<JackpotsWinData> DoRecoverJackpot(
      const PavexGameEvent<IJackpotTriggeredPayload, const JackpotsWinData>& event, const Text& userId,
      std::int32_t gameId) = 0;
  // Fails without a call when the player has no such win.
  virtual Ref<Promise<>> DoCollectAndConsumeJackpot(const PavexGameEvent<ICollectJackpotWinPayload>& event,
                                                    const Text& userId, std::int32_t gameId) = 0;
  virtual Ref<Promise<>> DoFeatureTotalWinChanged(const PavexGameEvent<IFeatureTotalWinChangedPayload>& event,
                                                  const Text& userId, std::int32_t gameId) = 0;
  // A whole round with one call.
  virtual Ref<Promise<>> DoProcessSpin(const PavexGameEvent<IRoundStartedPayload>& placeBet,
                                       const PavexGameEvent<IRoundEndedPayload>& settleBet,
                                       const Text& userId, std::int32_t gameId, bool useFreeSpins) = 0;
};

}  // namespace Veltro
