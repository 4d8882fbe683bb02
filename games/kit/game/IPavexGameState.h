#pragma once

#include <cstdint>

#include "base/Event.h"

namespace Veltro {

enum class PavexGameLoadedState : std::int32_t { NotLoaded, Loaded, LoadedButUiDisabled };
enum class PavexGamePlayState : std::int32_t { Idle, Playing, GameRulesActive };
enum class PavexGameRecoveryState : std::int32_t {
  NoRecoveryRequired,
  Recovering,
  FailedRecovery,
  Restarting
};
enum class PavexGameMiscellaneousFlags : std::int32_t {
  Muted = 1,
  OptionalAssetsAvailable = 2,
  PendingRestart = 4
};

// What a game of the kit is doing.
class IPavexGameState {
 public:
  virtual ~IPavexGameState() = default;

  Event<bool> OnAutoPlayingChanged;
  virtual bool IsAutoPlaying() const = 0;
  virtual void SetIsAutoPlaying(bool autoPlaying) = 0;  // only a loaded game can play by itself
  virtual std::int32_t AutoSpinFeatureId() const = 0;   // starts with the next automatic spin; -1 for none
  virtual void SetAutoSpinFeatureId(std::int32_t featureId) = 0;
  virtual bool IsLoaded() const = 0;
  virtual bool IsLoadedAndEnabled() const = 0;
  virtual bool IsPlaying() const = 0;
  virtual bool IsPaused() const = 0;
  virtual void SetIsPaused(bool paused) = 0;
  virtual bool AreGameRulesActive() const = 0;
  virtual bool IsWaitingForNextSpin() const = 0;
  virtual void SetIsWaitingForNextSpin(bool waiting) = 0;
  virtual bool IsAutoSpinFeatureSpin() const = 0;
  virtual bool IsRecovering() const = 0;
  virtual bool HasFailedRecovery() const = 0;
  virtual bool IsPendingRestart() const = 0;  // it starts anew after the present round
  virtual bool IsRestarting() const = 0;
  virtual bool IsMuted() const = 0;
  virtual bool AreOptionalAssetsAvailable() const = 0;

  virtual void SetPavexGameRunningState(PavexGameLoadedState state) = 0;
  virtual void SetPavexGamePlayingState(PavexGamePlayState state) = 0;
  virtual void SetPavexGameRecoveryState(PavexGameRecoveryState state) = 0;
  virtual void SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags flags) = 0;
  virtual void UnsetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags flags) = 0;
};

}  // namespace Veltro
