#pragma once

#include "base/Event.h"
#include "games/kit/game/PayloadsFwd.h"

namespace Veltro {

// What the host of a game tells the rest of the lobby.
class IPavexLobbyEvents {
 public:
  virtual ~IPavexLobbyEvents() = default;

  Event<Ref<IBalanceInsufficientPayload>> BalanceInsufficient;
  Event<Ref<IBeginUserInputStatePayload>> BeginUserInputState;
  Event<Ref<IStakeChangedPayload>> CurrentBetChanged;
  Event<Ref<IDestroyedPayload>> Destroyed;
  Event<Ref<IEndUserInputStatePayload>> EndUserInputState;
  Event<Ref<IErrorPayload>> Error;
  Event<Ref<IFeatureEndedPayload>> FeatureEnded;
  Event<Ref<IFeatureStartedPayload>> FeatureStarted;
  Event<Ref<IFeatureTotalWinChangedPayload>> FeatureTotalWinChanged;
  Event<Ref<IInformBigWinPayload>> InformBigWin;
  Event<Ref<IInvokeServicePayload>> InvokeService;
  Event<Ref<IJackpotOnDemandPayload>> JackpotOnDemandIncremented;
  Event<Ref<ICollectJackpotWinPayload>> JackpotReadyForCollection;
  Event<Ref<IJackpotTriggeredPayload>> JackpotTriggered;
  Event<Ref<ILoadedPayload>> Loaded;
  Event<Ref<INotifyGameRulesActivePayload>> NotifyGameRulesActive;
  Event<Ref<INotifyWinSnapAvailablePayload>> NotifyWinSnapAvailable;
  Event<> PlayEnded;
  Event<Ref<IPlayStartedPayload>> PlayStarted;
  Event<Ref<ILoadingProgressPayload>> Progress;
  Event<Ref<IRequestExitGamePayload>> RequestExitGame;
  Event<> RestartEnded;
  Event<> RestartStarted;
  Event<Ref<IRoundEndedPayload>> RoundEnded;
  Event<Ref<IRoundPresentedPayload>> RoundPresented;
  Event<Ref<IRoundStartedPayload>> RoundStarted;
  Event<Ref<IErrorPayload>> Warning;
  Event<Ref<IConnectionDroppedPayload>> ConnectionDropped;
  Event<Ref<IConnectionRecoveredPayload>> ConnectionRecovered;
};

}  // namespace Veltro
