#pragma once

#include <boost/describe/enum.hpp>

#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"
#include "games/kit/game/IPavexLobbyCallbacks.h"
#include "games/kit/game/IPavexLobbyEvents.h"

namespace Veltro {

class IBetConfiguration;
class IGameSession;
class IPavexGame;
class IPavexGameState;
struct PavexTouch;

enum class LoadingStatus : std::int32_t {
  Started,
  Complete,
  RecoveryEntered,
  RecoveryComplete,
  RecoveryFailed
};
BOOST_DESCRIBE_ENUM(LoadingStatus, Started, Complete, RecoveryEntered, RecoveryComplete, RecoveryFailed)

// Hosts the slot game of the moment. Session, bet and token are those of the last start, until the game is
// destroyed; without one, they are absent or 0.
class IPavexModel : public virtual IModel,
                    public virtual IPavexLobbyCallbacks,
                    public virtual IPavexLobbyEvents {
 public:
  Event<> WaitingForLobby;  // the round is settled, and its balance may be shown
  virtual void StopWaitingForLobby() = 0;
  virtual bool IsWaitingForLobby() const = 0;
  // Not from the end of a round until all of it is booked and the lobby has seen to it, nor after a
  // FatalError.
  virtual bool CanBeEnabled() const = 0;
  // What the game's end is waited for since, or none.
  virtual Ref<IErrorPayload> FatalError() const = 0;

  Event<List<std::int64_t>> JackpotValuesChanged;
  Event<> SettleBetComplete;

  virtual Ref<Promise<>> StartGame(const Ref<IGameSession>& session) = 0;
  virtual void CreateGame(const Ref<IPavexGame>& game) = 0;  // without one, the host makes it
  virtual void RestartGame() = 0;
  virtual void RestartGameRequired() = 0;  // after the present round
  virtual void EndGame(bool immediate) = 0;

  virtual void RenderGame() = 0;
  virtual void ProcessInput(const PavexTouch& touch) = 0;
  virtual void Pause(bool paused) = 0;
  virtual void StopAutospins() = 0;
  virtual void TriggerFeature(std::int32_t featureId) = 0;
  virtual void SetGameSpeed(float speed) = 0;
  virtual void ReconnectSocket() = 0;

  virtual Ref<IBetConfiguration> CurrentBet() const = 0;
  virtual Ref<IPavexGame> CurrentGame() const = 0;
  virtual std::int64_t CurrentGameWin() const = 0;  // of the last round
  virtual Ref<IPavexGameState> CurrentGameState() const = 0;
  virtual Ref<IGameSession> CurrentGameSession() const = 0;
  virtual std::int64_t CurrentJackpotWin() const = 0;  // since the round has started
  virtual std::int64_t CurrentToken() const = 0;
  virtual IBindableProperty<LoadingStatus>& CurrentLoadingStatus() = 0;
  virtual IMutableBindableProperty<bool>& SceneLoaded() = 0;

  virtual void EnableAdvancedInGameDebugger() = 0;
  virtual void DisableAdvancedInGameDebugger() = 0;
  virtual IBindableProperty<bool>& IsAdvancedDebugEnabled() = 0;
  virtual void EnableInGameDebugging() = 0;
  virtual void DisableInGameDebugging() = 0;
  virtual IBindableProperty<bool>& IsDebugEnabled() = 0;
  virtual void EnableJackpotInGameDebugger() = 0;
  virtual void DisableJackpotInGameDebugger() = 0;
  virtual IBindableProperty<bool>& IsJackpotDebugEnabled() = 0;
  virtual void EnablePavexLoggerOutput() = 0;
  virtual void DisablePavexLoggerOutput() = 0;
  virtual bool IsPavexLoggerOutputEnabled() const = 0;
};

}  // namespace Veltro
