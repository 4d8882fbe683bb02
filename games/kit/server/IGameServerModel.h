#pragma once

#include "backend/api/IEbrix.h"
#include "framework/mvp/IModelLocator.h"
#include "games/kit/game/PayloadsFwd.h"

namespace Veltro {

// Reports to the backend what happens in the game being played: in the order of these calls, and one at a
// time. After one that has failed nothing is sent until the game ends, or a win would be booked without its
// bet.
class IGameServerModel : public virtual IModel {
 public:
  // Waits for the next report. If that settles the bet, the backend gets both at once.
  virtual Ref<Promise<>> PlaceBet(const Ref<IRoundStartedPayload>& round, bool useFreeSpins) = 0;
  virtual Answer<JackpotsWinData> TriggerJackpot(const Ref<IJackpotTriggeredPayload>& jackpot) = 0;
  virtual Ref<Promise<>> CollectJackpot(const Ref<ICollectJackpotWinPayload>& win) = 0;
  virtual Ref<Promise<>> SettleBet(const Ref<IRoundEndedPayload>& round) = 0;
  virtual Ref<Promise<>> FeatureTotalWinChanged(const Ref<IFeatureTotalWinChangedPayload>& win) = 0;

  // Forgets what waits, without a word to anybody. What is under way fails as aborted, though the backend
  // still gets it.
  virtual void EndGame() = 0;
};

}  // namespace Veltro
