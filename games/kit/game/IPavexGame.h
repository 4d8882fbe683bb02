#pragma once

#include "games/kit/game/IPavexGameState.h"
#include "games/kit/native/PavexVersion.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "games/kit/payloads/PavexConfiguration.h"

namespace Veltro {

struct PavexTouch;

// One slot game that runs in the kit, from its creation to its end.
class IPavexGame {
 public:
  virtual ~IPavexGame() = default;

  virtual void ChangeBalance(std::int64_t balance) = 0;
  virtual void ChangeBetIndex(std::int64_t betIndex) = 0;
  virtual void ChangeBetLevelToMaximum() = 0;
  virtual void ChangeMinimumBetLevel(std::int32_t level) = 0;
  virtual void ChangeMaximumBetLevel(std::int32_t level) = 0;
  virtual void ChangeJackpots(const Ref<IJackpotUpdatePayload>& jackpots) = 0;
  virtual void ChangeVolume(float volume) = 0;
  virtual void CreateGame(const Ref<Configuration::IPavexConfiguration>& configuration) = 0;
  virtual void DecrementBetLevel() = 0;
  virtual void DeleteRecoveryData() = 0;  // the round is settled
  virtual void DestroyGame(bool immediate) = 0;
  virtual void IncrementBetLevel() = 0;
  virtual void JackpotWinAvailable(const Ref<IJackpotWinPayload>& win) = 0;
  virtual void ProcessInput() = 0;  // of this frame: the first finger, else the mouse
  virtual void ProcessInput(const PavexTouch& touch) = 0;
  virtual void RestartGame() = 0;
  virtual void RestartGame(const Ref<Configuration::IPavexConfiguration>& configuration) = 0;
  virtual void SaveRecoveryData() = 0;
  virtual void SetEnabledState(bool enabled) = 0;
  virtual void SetMutedState(bool muted) = 0;
  virtual void SetOptionalAssetsAvailableState(bool available) = 0;
  virtual void SetPausedState(bool paused) = 0;
  virtual void Spin() = 0;
  virtual void TriggerFeature(std::int32_t featureId) = 0;
  virtual void SetTimerModifier(float speed) = 0;
  virtual void RenderGame() = 0;
  virtual void ReconnectSocket() = 0;  // of a web-hosted game

  virtual Ref<IPavexGameState> PavexGameState() const = 0;
  virtual PavexGamePlatform GamePlatform() const = 0;
  virtual PavexVersion GameVersion() const = 0;
};

// False also without a game.
inline bool IsWebHosted(const Ref<IPavexGame>& game) {
  return game && game->GamePlatform() == PavexGamePlatform::Halden;
}

}  // namespace Veltro
