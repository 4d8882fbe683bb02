/*
 * Declares the calls that carry a game's reports to the backend, each of them answering with a
 * promise. The user and the game are passed beside the event, which has ids of its own, so a
 * caller may send a report under other ids than those it was made with, as
 * SequentialGameServerModel does for a combined spin.
 */
#pragma once

#include "games/kit/server/IEbrixCommunicator.h"

namespace Veltro {

class IVeltroContext;

// Sends on what the kit has signed as it stands, since the backend checks the signature.
class EbrixCommunicator final : public IEbrixCommunicator {
 public:
  explicit EbrixCommunicator(Ref<IVeltroContext> context) : context_(std::move(context)) {}

  Ref<Promise<>> DoPlaceBet(const PavexGameEvent<IRoundStartedPayload>& event, const Text& userId,
                            std::int32_t gameId) override;
  Ref<Promise<>> DoSettleBet(const PavexGameEvent<IRoundEndedPayload>& event, const Text& userId,
                             std::int32_t gameId) override;
  Answer<JackpotsWinData> DoTriggerJackpot(
      const PavexGameEvent<IJackpotTriggeredPayload, const JackpotsWinData>& event, const Text& userId,
      std::int32_t gameId) override;
  // An answer that names the player but no jackpot fulfils this call, whereas DoTriggerJackpot
  // fails on it.
  Answer<JackpotsWinData> DoRecoverJackpot(
      const PavexGameEvent<IJackpotTriggeredPayload, const JackpotsWinData>& event, const Text& userId,
      std::int32_t gameId) override;
  Ref<Promise<>> DoCollectAndConsumeJackpot(const PavexGameEvent<ICollectJackpotWinPayload>& event,
                                            const Text& userId, std::int32_t gameId) override;
  Ref<Promise<>> DoFeatureTotalWinChanged(const PavexGameEvent<IFeatureTotalWinChangedPayload>& event,
                                          const Text& userId, std::int32_t gameId) override;
  Ref<Promise<>> DoProcessSpin(const PavexGameEvent<IRoundStartedPayload>& placeBet,
                               const PavexGameEvent<IRoundEndedPayload>& settleBet, const Text& userId,
                               std::int32_t gameId, bool useFreeSpins) override;

 private:
  // Shared, so the context lives at least as long as the communicator.
  const Ref<IVeltroContext> context_;
};

}  // namespace Veltro
