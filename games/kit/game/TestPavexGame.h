/*
 * Stands in for a real game where a test needs one to be present. It reports itself as loaded from
 * construction on, and its commands have no effect, so its state changes only when the test
 * changes it through the public State.
 */
#pragma once

#include "games/kit/game/IPavexGame.h"
#include "games/kit/game/PavexGameState.h"

namespace Veltro {

// A loaded game that does nothing, for tests.
class TestPavexGame : public IPavexGame {
 public:
  // The Ref is fixed, but the state behind it can be changed. The type is qualified because the
  // method PavexGameState below hides its name within the class.
  const Ref<Veltro::PavexGameState> State = MakeRef<Veltro::PavexGameState>(nullptr);

  TestPavexGame() { State->SetPavexGameRunningState(PavexGameLoadedState::Loaded); }

  void ChangeBalance(std::int64_t) override {}
  void ChangeBetIndex(std::int64_t) override {}
  void ChangeBetLevelToMaximum() override {}
  void ChangeMinimumBetLevel(std::int32_t) override {}
  void ChangeMaximumBetLevel(std::int32_t) override {}
  void ChangeJackpots(const Ref<IJackpotUpdatePayload>&) override {}
  void ChangeVolume(float) override {}
  void CreateGame(const Ref<Configuration::IPavexConfiguration>&) override {}
  void DecrementBetLevel() override {}
  void DeleteRecoveryData() override {}
  // Leaves State alone, so the game still counts as loaded afterwards.
  void DestroyGame(bool) override {}
  void IncrementBetLevel() override {}
  void JackpotWinAvailable(const Ref<IJackpotWinPayload>&) override {}
  void ProcessInput() override {}
  void ProcessInput(const PavexTouch&) override {}
  void RestartGame() override {}
  void RestartGame(const Ref<Configuration::IPavexConfiguration>&) override {}
  void SaveRecoveryData() override {}
  void SetEnabledState(bool) override {}
  void SetMutedState(bool) override {}
  void SetOptionalAssetsAvailableState(bool) override {}
  void SetPausedState(bool) override {}
  void Spin() override {}
  void TriggerFeature(std::int32_t) override {}
  void SetTimerModifier(float) override {}
  void RenderGame() override {}
  void ReconnectSocket() override {}

  // Hands out the very object in State, so a reader sees what the test sets there.
  Ref<IPavexGameState> PavexGameState() const override { return State; }
  PavexGamePlatform GamePlatform() const override { return PavexGamePlatform::Pavex; }
  PavexVersion GameVersion() const override { return PavexVersion::Pavex16; }
};

}  // namespace Veltro
