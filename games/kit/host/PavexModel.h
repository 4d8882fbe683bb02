/*
 * Declares the model that stands between a game, the lobby and the backend. The lobby gives
 * commands and reads state, the game reports through the callbacks, and the private part books
 * rounds and tracks how far the game has got. A derived class launches a game by calling
 * SetCurrentGameSession and then CreateGame. Game, session, configuration and subscriptions are
 * separate fields because they don't all begin and end together, above all while one game ends and
 * the next already waits.
 */
#pragma once

#include <optional>
#include <set>

#include "framework/mvp/Model.h"
#include "games/kit/host/IPavexModel.h"
#include "games/kit/host/IPavexPersistentData.h"
#include "games/kit/native/IPavexLogger.h"
#include "games/kit/native/PavexVersion.h"

namespace Veltro {

class IPavexFrameworkBridge;
// A declaration is enough, as std::optional of it is just a return type here. Code that calls
// FindJackpots needs the full definition.
struct InGameJackpots;
struct JackpotsWinData;
namespace Configuration {
struct PavexConfiguration;
}
namespace Framework::Analytics {
class IAnalyticsModel;
}

// Books the rounds of a game with the backend, and keeps balance and jackpots in step with it. How a game is
// launched is up to the app.
class PavexModel : public Model, public virtual IPavexModel, public virtual IPavexPersistentData {
 public:
  // Versions of the kit's games and of web-hosted ones. Without a logger it makes one. Either is silent until
  // it is switched on.
  PavexModel(PavexVersion pavexVersion, PavexVersion haldenVersion, Ref<IPavexLogger> logger = {});

  // These four belong to this class, while the other events it raises are inherited. Listeners to
  // them need a PavexModel and not merely its interface.
  Event<Ref<IRecoveryStatusPayload>> RecoveryStatusChanged;
  Event<Ref<IRecoveryStartedPayload>> RecoveryStarted;
  Event<Ref<IRecoveryEndedPayload>> RecoveryEnded;
  Event<Ref<IServerResponsePayload>> ServerResponse;

  void Reset() override;

  // While the last game ends, the next one waits for that. If it then can't be made, that is an Error.
  void CreateGame(const Ref<IPavexGame>& game) override;
  void RestartGame() override;
  // Only notes the wish. Whoever reads IsRestartGameRequired() has to call RestartGame, which
  // clears it if there is a game that isn't ending.
  void RestartGameRequired() override { isRestartGameRequired_ = true; }
  bool IsRestartGameRequired() const { return isRestartGameRequired_; }
  void EndGame(bool immediate) override;
  // Makes a new configuration on each call and leaves the stored one alone. The getter below
  // returns the one the current game was created with, or null without a game.
  Ref<const Configuration::PavexConfiguration> CreateConfiguration();
  Ref<const Configuration::PavexConfiguration> PavexConfiguration() const { return configuration_; }

  void StopWaitingForLobby() override;
  bool IsWaitingForLobby() const override { return isWaitingForLobby_; }
  // The three conditions follow on one another: a presented round blocks until EndRound clears it,
  // then the wait for the lobby does until StopWaitingForLobby. A fatal error blocks until the
  // next CreateGame.
  bool CanBeEnabled() const override { return !fatalError_ && !round_.IsPresented && !isWaitingForLobby_; }
  // Outlives the game it came from, so it can still be read after the game is destroyed.
  Ref<IErrorPayload> FatalError() const override { return fatalError_; }

  void RenderGame() override;
  void ProcessInput(const PavexTouch& touch) override;
  void Pause(bool paused) override;
  void StopAutospins() override;
  void TriggerFeature(std::int32_t featureId) override;
  void SetGameSpeed(float speed) override;
  void ReconnectSocket() override;

  Ref<IBetConfiguration> CurrentBet() const override;
  // While the next game waits, this is still the old one.
  Ref<IPavexGame> CurrentGame() const override { return game_; }
  // The win of the round that ended last. It stays through the following round until that one ends
  // too.
  std::int64_t CurrentGameWin() const override { return currentGameWin_; }
  Ref<IPavexGameState> CurrentGameState() const override;
  // The session of the latest launch, which may be ahead of the game that CurrentGame() returns.
  Ref<IGameSession> CurrentGameSession() const override { return session_; }
  std::int64_t CurrentJackpotWin() const override { return currentJackpotWin_; }
  std::int64_t CurrentToken() const override;
  IBindableProperty<LoadingStatus>& CurrentLoadingStatus() override { return currentLoadingStatus_; }
  // Handed out as mutable: it is set from outside, and the model itself neither reads nor changes
  // it.
  IMutableBindableProperty<bool>& SceneLoaded() override { return sceneLoaded_; }
  Text GamePersistentDataFilename() const override;
  Text GlobalPersistentDataFilename() const override;

  void EnableAdvancedInGameDebugger() override { isAdvancedDebugEnabled_.SetValue(true); }
  void DisableAdvancedInGameDebugger() override { isAdvancedDebugEnabled_.SetValue(false); }
  IBindableProperty<bool>& IsAdvancedDebugEnabled() override { return isAdvancedDebugEnabled_; }
  void EnableInGameDebugging() override { isDebugEnabled_.SetValue(true); }
  void DisableInGameDebugging() override { isDebugEnabled_.SetValue(false); }
  IBindableProperty<bool>& IsDebugEnabled() override { return isDebugEnabled_; }
  void EnableJackpotInGameDebugger() override { isJackpotDebugEnabled_.SetValue(true); }
  void DisableJackpotInGameDebugger() override { isJackpotDebugEnabled_.SetValue(false); }
  IBindableProperty<bool>& IsJackpotDebugEnabled() override { return isJackpotDebugEnabled_; }
  void EnablePavexLoggerOutput() override { logger_->LoggingEnabled = true; }
  void DisablePavexLoggerOutput() override { logger_->LoggingEnabled = false; }
  bool IsPavexLoggerOutputEnabled() const override { return logger_->LoggingEnabled; }

  // ---- What a game tells, and the lobby only has to hear

  void BalanceInsufficientCallback(const Ref<IBalanceInsufficientPayload>& payload) override {
    BalanceInsufficient.Raise(payload);
  }
  // The callbacks in this group pass on their payload without looking at attended_, so the lobby
  // hears them even from a game that is ending.
  void BeginUserInputStateCallback(const Ref<IBeginUserInputStatePayload>& payload) override {
    BeginUserInputState.Raise(payload);
  }
  void EndUserInputStateCallback(const Ref<IEndUserInputStatePayload>& payload) override {
    EndUserInputState.Raise(payload);
  }
  void FeatureEndedCallback(const Ref<IFeatureEndedPayload>& payload) override {
    FeatureEnded.Raise(payload);
  }
  void FeatureStartedCallback(const Ref<IFeatureStartedPayload>& payload) override {
    FeatureStarted.Raise(payload);
  }
  void InformBigWinCallback(const Ref<IInformBigWinPayload>& payload) override {
    InformBigWin.Raise(payload);
  }
  void InvokeServiceCallback(const Ref<IInvokeServicePayload>& payload) override {
    InvokeService.Raise(payload);
  }
  void JackpotOnDemandIncrementedCallback(const Ref<IJackpotOnDemandPayload>& payload) override {
    JackpotOnDemandIncremented.Raise(payload);
  }
  void NotifyGameRulesActiveCallback(const Ref<INotifyGameRulesActivePayload>& payload) override {
    NotifyGameRulesActive.Raise(payload);
  }
  void NotifyWinSnapAvailableCallback(const Ref<INotifyWinSnapAvailablePayload>& payload) override {
    NotifyWinSnapAvailable.Raise(payload);
  }
  void PlayStartedCallback(const Ref<IPlayStartedPayload>& payload) override { PlayStarted.Raise(payload); }
  void ProgressCallback(const Ref<ILoadingProgressPayload>& payload) override { Progress.Raise(payload); }
  void RequestExitGameCallback(const Ref<IRequestExitGamePayload>& payload) override {
    RequestExitGame.Raise(payload);
  }
  void RestartStartedCallback() override { RestartStarted.Raise(); }
  // Leaves fatalError_ and attended_ as they are, so the round goes on, unlike after a fatal
  // ErrorCallback.
  void WarningCallback(const Ref<IErrorPayload>& payload) override { Warning.Raise(payload); }

  // ---- How it loads, recovers and ends

  void LoadedCallback(const Ref<ILoadedPayload>& payload) override;
  void RecoveryStatusChangedCallback(const Ref<IRecoveryStatusPayload>& payload) override;
  void RecoveryStartedCallback(const Ref<IRecoveryStartedPayload>& payload) override;
  void RecoveryEndedCallback(const Ref<IRecoveryEndedPayload>& payload) override;
  void RestartEndedCallback() override;
  // Raises Error whether or not the payload is fatal, but only a fatal one makes the game count as
  // ending.
  void ErrorCallback(const Ref<IErrorPayload>& payload) override;
  void DestroyedCallback(const Ref<IDestroyedPayload>& payload) override;
  void ConnectionDroppedCallback(const Ref<IConnectionDroppedPayload>& payload) override;
  void ConnectionRecoveredCallback(const Ref<IConnectionRecoveredPayload>& payload) override;
  void ServerResponseCallback(const Ref<IServerResponsePayload>& payload) override;

  // ---- Its rounds

  void RoundStartedCallback(const Ref<IRoundStartedPayload>& payload) override;
  void RoundEndedCallback(const Ref<IRoundEndedPayload>& payload) override;
  // May come before or after the bet is settled, as EndRound waits for both.
  void RoundPresentedCallback(const Ref<IRoundPresentedPayload>& payload) override;
  void PlayEndedCallback() override;
  void CurrentBetChangedCallback(const Ref<IStakeChangedPayload>& payload) override;
  void FeatureTotalWinChangedCallback(const Ref<IFeatureTotalWinChangedPayload>& payload) override;
  void JackpotTriggeredCallback(const Ref<IJackpotTriggeredPayload>& payload) override;
  void JackpotReadyForCollectionCallback(const Ref<ICollectJackpotWinPayload>& payload) override;

 protected:
  Lumen::Handle<IPavexFrameworkBridge> Bridge() const;
  // Has to be called before CreateGame, which copies the session for the new game. The flag keeps
  // DestroyedCallback from clearing it when the old game ends in between.
  void SetCurrentGameSession(Ref<IGameSession> session) {
    session_ = std::move(session);
    isNextLaunched_ = true;
  }

 private:
  using IAnalyticsModel = Framework::Analytics::IAnalyticsModel;

  void Attend();
  void CreateNextGame();
  // True from EndGame or a fatal error of the game until DestroyedCallback, which either forgets
  // the game or attends to it again.
  bool IsEnding() const { return game_ && !attended_; }
  bool IsWebHosted() const;
  bool IsPlaying() const;
  void SetLoadingStatus(LoadingStatus status);
  void GiveUpRecovery();
  void ClearRecoveryData();
  void DispatchError(const Ref<IErrorPayload>& error) const;

  void TellHaldenAnalytics(const std::function<void(IAnalyticsModel&)>& tell);
  void TellHaldenRecoveryEnded(bool success);
  Text CurrentSessionId() const;

  // Stricter than attended_ alone: after a failed call the game is still attended, but no further
  // report of it is booked.
  bool IsHeard() const { return attended_ && !fatalError_; }
  // Both templates are defined in PavexModel.cpp, so they can be used only there.
  template <class Call, class Booked, class ErrorFor>
  void Book(Call call, Booked booked, ErrorFor errorFor);
  template <class... Record, class Booked, class Failed>
  void WhenBooked(const Ref<Promise<Record...>>& call, Booked booked, Failed failed);
  Ref<Promise<>> HasToldBackend(std::string_view what) const;
  void StopRound(const Ref<IErrorPayload>& error);
  void OnSettleBetComplete();
  void EndRound();

  void OnTriggerJackpotComplete(const Ref<const JackpotsWinData>& wins);
  std::optional<InGameJackpots> FindJackpots() const;
  void UpdateJackpots(bool withTickerValues);
  void ResetJackpots();

  const PavexVersion pavexVersion_;
  const PavexVersion haldenVersion_;
  // Never null, since the constructor makes a logger if it gets none. It is shared with the games
  // the model makes.
  const Ref<IPavexLogger> logger_;

  Ref<IGameSession> session_;    // of the latest launch
  bool isNextLaunched_ = false;  // while the last game is still there
  // Kept until the game reports that it was destroyed, and not merely until EndGame is called.
  Ref<IPavexGame> game_;
  // The session of game_, taken from session_ at creation. Tokens, bets and analytics of the
  // running game go by this one.
  Ref<IGameSession> gameSession_;
  Ref<const Configuration::PavexConfiguration> configuration_;
  // Empty if no game waits. A null reference inside it means that one waits which the model has to
  // make itself.
  std::optional<Ref<IPavexGame>> nextGame_;
  // Listens on behalf of the game until that begins to end. What answers later concerns nobody.
  std::optional<Tracked> attended_;

  // Goes from Started to Complete, or through RecoveryEntered to RecoveryComplete or
  // RecoveryFailed. CreateGame sets it back to Started.
  MutableBindableProperty<LoadingStatus> currentLoadingStatus_;
  std::int64_t currentGameWin_ = 0;
  std::int64_t currentJackpotWin_ = 0;
  bool isRestartGameRequired_ = false;
  // Set when a round has ended completely, and cleared by StopWaitingForLobby or the next
  // CreateGame.
  bool isWaitingForLobby_ = false;
  // Set by a fatal error of the game or by any failed booking, and cleared by CreateGame.
  Ref<IErrorPayload> fatalError_;

  // How far the current round has got. It is over once both flags are true and the set is empty,
  // and is then put back to its initial state.
  struct {
    bool IsSettled = false;
    bool IsPresented = false;
    std::set<std::int64_t> Jackpots;  // that the game has been told of, and which aren't collected yet
  } round_;

  // Drops since the last recovered connection, kept for web-hosted games alone.
  std::uint32_t consecutiveDroppedConnectionCount_ = 0;
  // This and the next are steady times and not dates, good only for measuring spans. Both are
  // empty until the first such event.
  std::optional<TimeSpan> lastConnectionRecovered_;
  std::optional<TimeSpan> lastConnectionDropped_;

  MutableBindableProperty<bool> sceneLoaded_;
  MutableBindableProperty<bool> isAdvancedDebugEnabled_;
  MutableBindableProperty<bool> isDebugEnabled_;
  MutableBindableProperty<bool> isJackpotDebugEnabled_;
};

}  // namespace Veltro
