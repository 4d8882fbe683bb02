/*
 * Gathers a game's events in one object, so that the host can subscribe without knowing which
 * engine runs. An implementation raises them with a payload each, until Dispose ends it.
 */
#pragma once

#include "base/Event.h"
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/GameLifePayloads.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "games/kit/payloads/RoundPayloads.h"

namespace Veltro {

// What a game tells, raised on the main thread.
class IPavexEvents {
 public:
  virtual ~IPavexEvents() = default;

  // The events are plain members, so implementations share them and add just Dispose and the
  // raising.
  Event<Ref<IAutoPlayToggledPayload>> AutoPlayToggled;
  Event<Ref<IBalanceInsufficientPayload>> BalanceInsufficient;
  Event<Ref<IBeginUserInputStatePayload>> BeginUserInputState;
  Event<Ref<ICollectJackpotWinPayload>> CollectJackpotWin;
  Event<Ref<IDestroyedPayload>> Destroyed;
  Event<Ref<IEndUserInputStatePayload>> EndUserInputState;
  Event<Ref<IErrorPayload>> Error;  // the game can't go on
  Event<Ref<IFeatureEndedPayload>> FeatureEnded;
  Event<Ref<IFeatureStartedPayload>> FeatureStarted;
  Event<Ref<IInformBigWinPayload>> InformBigWin;
  Event<Ref<IInvokeServicePayload>> InvokeService;
  Event<Ref<IJackpotTriggeredPayload>> JackpotTriggered;
  Event<Ref<ILoadedPayload>> Loaded;
  Event<Ref<ILoadingProgressPayload>> LoadingProgress;
  Event<Ref<INotifyGameRulesActivePayload>> NotifyGameRulesActive;
  Event<Ref<INotifyWinSnapAvailablePayload>> NotifyWinSnapAvailable;
  // The host's PlayEndedCallback takes no payload, so this one is dropped on the way there.
  Event<Ref<IPlayEndedPayload>> PlayEnded;
  Event<Ref<IPlayStartedPayload>> PlayStarted;
  Event<Ref<IRecoveryStatusPayload>> RecoveryStatusChanged;
  // Comes before RoundPresented: first the result is known, then it has been shown.
  Event<Ref<IRoundEndedPayload>> RoundEnded;
  Event<Ref<IRoundPresentedPayload>> RoundPresented;
  Event<Ref<IRoundStartedPayload>> RoundStarted;
  Event<Ref<IStakeChangedPayload>> StakeChanged;
  Event<Ref<IErrorPayload>> Warning;  // it can
  Event<Ref<IFeatureTotalWinChangedPayload>> FeatureTotalWinChanged;
  Event<Ref<IRequestExitGamePayload>> RequestExitGame;
  Event<Ref<IJackpotOnDemandPayload>> JackpotOnDemandIncremented;
  Event<Ref<IConnectionDroppedPayload>> ConnectionDropped;
  Event<Ref<IConnectionRecoveredPayload>> ConnectionRecovered;
  // A round that was cut off can be told again between this and RecoveryEnded, even before
  // PlayStarted. Listeners shouldn't count on play having begun when a round starts.
  Event<Ref<IRecoveryStartedPayload>> RecoveryStarted;
  Event<Ref<IRecoveryEndedPayload>> RecoveryEnded;
  Event<Ref<IServerResponsePayload>> ServerResponse;

  // The game is heard no more.
  virtual void Dispose() = 0;
};

}  // namespace Veltro
