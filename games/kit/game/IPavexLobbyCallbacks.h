#pragma once

#include "base/Ref.h"
#include "games/kit/game/PayloadsFwd.h"

namespace Veltro {

// Whoever hosts a game hears everything from it here.
class IPavexLobbyCallbacks {
 public:
  virtual ~IPavexLobbyCallbacks() = default;

  virtual void BalanceInsufficientCallback(const Ref<IBalanceInsufficientPayload>& payload) = 0;
  virtual void BeginUserInputStateCallback(const Ref<IBeginUserInputStatePayload>& payload) = 0;
  virtual void CurrentBetChangedCallback(const Ref<IStakeChangedPayload>& payload) = 0;
  virtual void DestroyedCallback(const Ref<IDestroyedPayload>& payload) = 0;
  virtual void EndUserInputStateCallback(const Ref<IEndUserInputStatePayload>& payload) = 0;
  virtual void ErrorCallback(const Ref<IErrorPayload>& payload) = 0;
  virtual void FeatureEndedCallback(const Ref<IFeatureEndedPayload>& payload) = 0;
  virtual void FeatureStartedCallback(const Ref<IFeatureStartedPayload>& payload) = 0;
  virtual void FeatureTotalWinChangedCallback(const Ref<IFeatureTotalWinChangedPayload>& payload) = 0;
  virtual void InformBigWinCallback(const Ref<IInformBigWinPayload>& payload) = 0;
  virtual void InvokeServiceCallback(const Ref<IInvokeServicePayload>& payload) = 0;
  virtual void JackpotOnDemandIncrementedCallback(const Ref<IJackpotOnDemandPayload>& payload) = 0;
  virtual void JackpotReadyForCollectionCallback(const Ref<ICollectJackpotWinPayload>& payload) = 0;
  virtual void JackpotTriggeredCallback(const Ref<IJackpotTriggeredPayload>& payload) = 0;
  virtual void LoadedCallback(const Ref<ILoadedPayload>& payload) = 0;
  virtual void NotifyGameRulesActiveCallback(const Ref<INotifyGameRulesActivePayload>& payload) = 0;
  virtual void NotifyWinSnapAvailableCallback(const Ref<INotifyWinSnapAvailablePayload>& payload) = 0;
  virtual void PlayEndedCallback() = 0;
  virtual void PlayStartedCallback(const Ref<IPlayStartedPayload>& payload) = 0;
  virtual void ProgressCallback(const Ref<ILoadingProgressPayload>& payload) = 0;
  virtual void RecoveryStatusChangedCallback(const Ref<IRecoveryStatusPayload>& payload) = 0;
  virtual void RequestExitGameCallback(const Ref<IRequestExitGamePayload>& payload) = 0;
  virtual void RestartEndedCallback() = 0;
  virtual void RestartStartedCallback() = 0;
  virtual void RoundEndedCallback(const Ref<IRoundEndedPayload>& payload) = 0;
  virtual void RoundPresentedCallback(const Ref<IRoundPresentedPayload>& payload) = 0;
  virtual void RoundStartedCallback(const Ref<IRoundStartedPayload>& payload) = 0;
  virtual void WarningCallback(const Ref<IErrorPayload>& payload) = 0;
  virtual void ConnectionDroppedCallback(const Ref<IConnectionDroppedPayload>& payload) = 0;
  virtual void ConnectionRecoveredCallback(const Ref<IConnectionRecoveredPayload>& payload) = 0;
  virtual void RecoveryStartedCallback(const Ref<IRecoveryStartedPayload>& payload) = 0;
  virtual void RecoveryEndedCallback(const Ref<IRecoveryEndedPayload>& payload) = 0;
  virtual void ServerResponseCallback(const Ref<IServerResponsePayload>& payload) = 0;
};

}  // namespace Veltro
