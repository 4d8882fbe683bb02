/*
 * Runs one game for a lobby. Requests from the lobby go on to the engine as named calls, such as
 * setBalance [5000000000], and what the engine tells comes back as events to the private handlers,
 * which keep the shared state and call the lobby. CreateGame has to come first, and DestroyGame
 * ends what it began. A play spans one or more rounds. The lobby closes a round with
 * DeleteRecoveryData, which lets the play end or, in automatic play, starts the wait for the next
 * spin.
 */
#pragma once

#include "games/kit/game/IPavexGame.h"
#include "games/kit/game/IPavexLobbyCallbacks.h"
#include "games/kit/game/PavexMethods.h"
#include "games/kit/native/IPavexPlatform.h"
#include "games/kit/native/PavexEvents.h"

namespace Veltro {

// To be made with MakeRef. Once it has told that it is destroyed, it does nothing more.
class PavexGame final : public IPavexGame, public Tracked, public std::enable_shared_from_this<PavexGame> {
 public:
  static constexpr double AutoPlayDelay = 1;  // seconds between a round and the next automatic spin

  // Without a platform, the version's own engine runs the game.
  PavexGame(IPavexLobbyCallbacks& lobbyCallbacks, PavexVersion version, Ref<IPavexLogger> logger = nullptr,
            const Ref<IPavexPlatform>& platform = nullptr, const Ref<IPavexRenderer>& renderer = nullptr);

  void ChangeBalance(std::int64_t balance) override;
  void ChangeBetIndex(std::int64_t betIndex) override;
  void ChangeBetLevelToMaximum() override;
  void ChangeMinimumBetLevel(std::int32_t level) override;
  void ChangeMaximumBetLevel(std::int32_t level) override;
  void ChangeJackpots(const Ref<IJackpotUpdatePayload>& jackpots) override;
  void ChangeVolume(float volume) override;
  // The engine is asked in the next frame, not here, so a DestroyGame in between keeps the game
  // from being created at all. Once it is created, a second call does nothing.
  void CreateGame(const Ref<Configuration::IPavexConfiguration>& configuration) override;
  void DecrementBetLevel() override;
  // Before the game is created this is an error. A web-hosted engine isn't told, yet the call
  // still counts as the lobby having settled.
  void DeleteRecoveryData() override;
  // Unless immediate, the state stops being loaded at once while the engine hears of it a little
  // later, and repeated calls lead to a single request.
  void DestroyGame(bool immediate) override;
  void IncrementBetLevel() override;
  void JackpotWinAvailable(const Ref<IJackpotWinPayload>& win) override;
  void ProcessInput() override;
  void ProcessInput(const PavexTouch& touch) override;
  void RestartGame() override;
  void RestartGame(const Ref<Configuration::IPavexConfiguration>& configuration) override;
  void SaveRecoveryData() override;
  void SetEnabledState(bool enabled) override;
  void SetMutedState(bool muted) override;
  void SetOptionalAssetsAvailableState(bool available) override;
  void SetPausedState(bool paused) override;
  void Spin() override;
  // During automatic play the feature waits and takes the place of the next spin. If the engine
  // refuses it then, a plain spin follows.
  void TriggerFeature(std::int32_t featureId) override;
  void SetTimerModifier(float speed) override;
  void RenderGame() override;
  void ReconnectSocket() override;

  // Hands out the game's own state, not a copy, so what a caller sets there, such as
  // PendingRestart, takes effect in the game.
  Ref<IPavexGameState> PavexGameState() const override { return state_; }
  PavexGamePlatform GamePlatform() const override { return platform_; }
  PavexVersion GameVersion() const override { return version_; }

 private:
  // Of the game in its engine.
  enum class Stage { Awaited, Created, Loaded, Ending, Ended };

  void RegisterForPavexEvents();
  template <class Payload, class Receiver>
  void Hear(std::string_view name, Event<Ref<Payload>>& event, Receiver& receiver,
            void (Receiver::*handler)(const Ref<Payload>&));

  void OnAutoPlayingChanged(bool autoPlaying);
  void OnAutoPlayToggled(const Ref<IAutoPlayToggledPayload>& payload);
  void OnBalanceInsufficient(const Ref<IBalanceInsufficientPayload>& payload);
  void OnDestroyed(const Ref<IDestroyedPayload>& payload);
  void OnError(const Ref<IErrorPayload>& payload);
  void OnLoaded(const Ref<ILoadedPayload>& payload);
  void OnNotifyGameRulesActive(const Ref<INotifyGameRulesActivePayload>& payload);
  void OnPlayEnded(const Ref<IPlayEndedPayload>& payload);
  void OnPlayStarted(const Ref<IPlayStartedPayload>& payload);
  void OnRecoveryEnded(const Ref<IRecoveryEndedPayload>& payload);
  void OnRecoveryStarted(const Ref<IRecoveryStartedPayload>& payload);
  void OnRecoveryStatusChanged(const Ref<IRecoveryStatusPayload>& payload);
  void OnRoundEnded(const Ref<IRoundEndedPayload>& payload);
  void OnRoundStarted(const Ref<IRoundStartedPayload>& payload);
  void OnWarning(const Ref<IErrorPayload>& payload);

  void SetFlag(PavexGameMiscellaneousFlags flag, bool on);
  bool Accept(const Ref<Configuration::IPavexConfiguration>& configuration);
  void CreateInEngine();
  void DestroyInEngine();
  void Dispose();

  void StartPlay();
  void TriggerPlayEnded();
  void AutoSpin();
  void AttemptRestart();

  void ClearLoadAttempts();
  void SavePersistentData(IRoundEndedPayload& round);
  void CopyHaldenICUFile();

  template <class... Arguments>
  void Log(std::string_view line, const Arguments&... arguments) const {
    LogTo(logger_, this, Enums::LogLevel::Debug, line, arguments...);
  }
  template <class... Arguments>
  void LogError(std::string_view line, const Arguments&... arguments) const {
    LogTo(logger_, this, Enums::LogLevel::Error, line, arguments...);
  }

  // Held by reference and not owned, so the lobby has to outlive the game.
  IPavexLobbyCallbacks& lobby_;
  const PavexVersion version_;
  // Members are initialised in the order declared here, whatever order the constructor lists, so
  // one that is built from another has to stay below it.
  const PavexGamePlatform platform_;
  const Ref<IPavexLogger> logger_;
  const Ref<IPavexNative> native_;
  const PavexMethods methods_;
  PavexEvents events_;  // the game itself raises them too
  const Ref<IPavexGameState> state_;
  Ref<Configuration::IPavexConfiguration> configuration_;
  Stage stage_ = Stage::Awaited;
  bool inPlay_ = false;  // also while the rules are shown, which the state puts first
};

}  // namespace Veltro
