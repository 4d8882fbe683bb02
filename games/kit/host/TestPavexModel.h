/*
 * Stands in for the host of games where a test needs one but not a running game. Nearly all its
 * methods are empty or give a fixed answer, so a test class derives from it and overrides just
 * what it wants to watch, as TestGames does. The one thing that moves is the session: StartGame
 * puts it in, CurrentGameSession reads it and EndGame takes it out. The properties are real
 * objects, so code under test can bind to them.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

// A host that shows tests' own session and does nothing.
class TestPavexModel : public Model, public virtual IPavexModel {
 public:
  // Public, so that a test can put a session in without calling StartGame, as TestGames::Play
  // does. Null means that no game is on.
  Ref<IGameSession> Session;

  void StopWaitingForLobby() override {}
  // The host is never found waiting, so code that asks first has no reason to call
  // StopWaitingForLobby.
  bool IsWaitingForLobby() const override { return false; }
  bool CanBeEnabled() const override { return true; }
  Ref<IErrorPayload> FatalError() const override { return nullptr; }

  // The new session replaces the old one without EndGame being called for it.
  Ref<Promise<>> StartGame(const Ref<IGameSession>& session) override {
    Session = session;
    // Nobody here keeps or settles this promise, so what a caller hangs on it doesn't run through
    // this class.
    return MakeRef<Promise<>>();
  }
  // The game isn't kept: CurrentGame stays null afterwards, and just the session shows that
  // something was started.
  void CreateGame(const Ref<IPavexGame>&) override {}
  void RestartGame() override {}
  void RestartGameRequired() override {}
  // Both ways of ending, at once or not, drop the session before the call returns. An override
  // that doesn't do this itself, like the one in TestGames, leaves the session in place.
  void EndGame(bool) override { Session = nullptr; }

  void RenderGame() override {}
  void ProcessInput(const PavexTouch&) override {}
  void Pause(bool) override {}
  void StopAutospins() override {}
  void TriggerFeature(std::int32_t) override {}
  void SetGameSpeed(float) override {}
  void ReconnectSocket() override {}

  // Null also while a session is set, so code under test has to cope with a session that has no
  // bet, game or state yet.
  Ref<IBetConfiguration> CurrentBet() const override { return nullptr; }
  Ref<IPavexGame> CurrentGame() const override { return nullptr; }
  std::int64_t CurrentGameWin() const override { return 0; }
  // TestGames overrides this to give a state as long as there is a session.
  Ref<IPavexGameState> CurrentGameState() const override { return nullptr; }
  Ref<IGameSession> CurrentGameSession() const override { return Session; }
  std::int64_t CurrentJackpotWin() const override { return 0; }
  std::int64_t CurrentToken() const override { return 0; }
  IBindableProperty<LoadingStatus>& CurrentLoadingStatus() override { return loadingStatus_; }
  // Handed out for writing: a test or the code under test can set it, and whoever is bound to the
  // same object sees the change.
  IMutableBindableProperty<bool>& SceneLoaded() override { return sceneLoaded_; }

  void EnableAdvancedInGameDebugger() override {}
  void DisableAdvancedInGameDebugger() override {}
  // The three debug switches share one property. The empty methods to enable and disable them
  // leave it alone.
  IBindableProperty<bool>& IsAdvancedDebugEnabled() override { return off_; }
  void EnableInGameDebugging() override {}
  void DisableInGameDebugging() override {}
  IBindableProperty<bool>& IsDebugEnabled() override { return off_; }
  void EnableJackpotInGameDebugger() override {}
  void DisableJackpotInGameDebugger() override {}
  IBindableProperty<bool>& IsJackpotDebugEnabled() override { return off_; }
  void EnablePavexLoggerOutput() override {}
  void DisablePavexLoggerOutput() override {}
  bool IsPavexLoggerOutputEnabled() const override { return false; }

  // What a game tells ends here: no callback changes the session, a win or the loading status.
  void BalanceInsufficientCallback(const Ref<IBalanceInsufficientPayload>&) override {}
  void BeginUserInputStateCallback(const Ref<IBeginUserInputStatePayload>&) override {}
  void CurrentBetChangedCallback(const Ref<IStakeChangedPayload>&) override {}
  void DestroyedCallback(const Ref<IDestroyedPayload>&) override {}
  void EndUserInputStateCallback(const Ref<IEndUserInputStatePayload>&) override {}
  void ErrorCallback(const Ref<IErrorPayload>&) override {}
  void FeatureEndedCallback(const Ref<IFeatureEndedPayload>&) override {}
  void FeatureStartedCallback(const Ref<IFeatureStartedPayload>&) override {}
  void FeatureTotalWinChangedCallback(const Ref<IFeatureTotalWinChangedPayload>&) override {}
  void InformBigWinCallback(const Ref<IInformBigWinPayload>&) override {}
  void InvokeServiceCallback(const Ref<IInvokeServicePayload>&) override {}
  void JackpotOnDemandIncrementedCallback(const Ref<IJackpotOnDemandPayload>&) override {}
  void JackpotReadyForCollectionCallback(const Ref<ICollectJackpotWinPayload>&) override {}
  void JackpotTriggeredCallback(const Ref<IJackpotTriggeredPayload>&) override {}
  void LoadedCallback(const Ref<ILoadedPayload>&) override {}
  void NotifyGameRulesActiveCallback(const Ref<INotifyGameRulesActivePayload>&) override {}
  void NotifyWinSnapAvailableCallback(const Ref<INotifyWinSnapAvailablePayload>&) override {}
  void PlayEndedCallback() override {}
  void PlayStartedCallback(const Ref<IPlayStartedPayload>&) override {}
  void ProgressCallback(const Ref<ILoadingProgressPayload>&) override {}
  void RecoveryStatusChangedCallback(const Ref<IRecoveryStatusPayload>&) override {}
  void RequestExitGameCallback(const Ref<IRequestExitGamePayload>&) override {}
  void RestartEndedCallback() override {}
  void RestartStartedCallback() override {}
  void RoundEndedCallback(const Ref<IRoundEndedPayload>&) override {}
  void RoundPresentedCallback(const Ref<IRoundPresentedPayload>&) override {}
  void RoundStartedCallback(const Ref<IRoundStartedPayload>&) override {}
  void WarningCallback(const Ref<IErrorPayload>&) override {}
  void ConnectionDroppedCallback(const Ref<IConnectionDroppedPayload>&) override {}
  void ConnectionRecoveredCallback(const Ref<IConnectionRecoveredPayload>&) override {}
  void RecoveryStartedCallback(const Ref<IRecoveryStartedPayload>&) override {}
  void RecoveryEndedCallback(const Ref<IRecoveryEndedPayload>&) override {}
  void ServerResponseCallback(const Ref<IServerResponsePayload>&) override {}

 private:
  // Given out by reference, so it has to live as long as those who are bound to it. Callers get it
  // for reading, and nothing in this class sets it.
  MutableBindableProperty<LoadingStatus> loadingStatus_;
  MutableBindableProperty<bool> sceneLoaded_;
  BindableProperty<bool> off_;
};

}  // namespace Veltro
