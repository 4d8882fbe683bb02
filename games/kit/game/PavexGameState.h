/*
 * Keeps what is known of a game in memory: three independent states for loading, play and
 * recovery, a set of flags, and a few values for automatic play. The setters of the states and
 * flags log what they do and accept whatever they are given, without checking that one state may
 * follow another. Automatic play is the exception: it depends on the loading state and raises an
 * event when it changes, so the game has to be marked as loaded before it is switched on.
 */
#pragma once

#include <boost/describe/enum.hpp>

#include "games/kit/game/IPavexGameState.h"
#include "games/kit/native/IPavexLogger.h"

namespace Veltro {

// These lines describe enums that are declared already, so that the log can show names instead of
// numbers. An enumerator added to one of them has to be added here too, or it has no name to show.
BOOST_DESCRIBE_ENUM(PavexGameLoadedState, NotLoaded, Loaded, LoadedButUiDisabled)
BOOST_DESCRIBE_ENUM(PavexGamePlayState, Idle, Playing, GameRulesActive)
BOOST_DESCRIBE_ENUM(PavexGameRecoveryState, NoRecoveryRequired, Recovering, FailedRecovery, Restarting)
BOOST_DESCRIBE_ENUM(PavexGameMiscellaneousFlags, Muted, OptionalAssetsAvailable, PendingRestart)

class PavexGameState final : public IPavexGameState {
 public:
  // The logger may be null, in which case the state works the same without a log.
  explicit PavexGameState(Ref<IPavexLogger> logger) : logger_(std::move(logger)) {}

  bool IsAutoPlaying() const override { return autoPlaying_; }
  // Ignored while the game isn't loaded, for switching off as well as on, so automatic play has to
  // be stopped before the state goes back to NotLoaded. Repeating the present value raises
  // nothing.
  void SetIsAutoPlaying(bool autoPlaying) override {
    if (!IsLoaded() || autoPlaying == autoPlaying_) return;
    // Set before the event, so that a listener who asks IsAutoPlaying gets the new value.
    autoPlaying_ = autoPlaying;
    OnAutoPlayingChanged.Raise(autoPlaying);
  }
  std::int32_t AutoSpinFeatureId() const override { return autoSpinFeatureId_; }
  void SetAutoSpinFeatureId(std::int32_t featureId) override { autoSpinFeatureId_ = featureId; }
  // Since -1 stands for no feature, 0 counts as one.
  bool IsAutoSpinFeatureSpin() const override { return autoSpinFeatureId_ != -1; }
  bool IsPaused() const override { return paused_; }
  void SetIsPaused(bool paused) override { paused_ = paused; }
  bool IsWaitingForNextSpin() const override { return waitingForNextSpin_; }
  void SetIsWaitingForNextSpin(bool waiting) override { waitingForNextSpin_ = waiting; }

  // True for LoadedButUiDisabled too; where the player must also be able to use the game,
  // IsLoadedAndEnabled is the stricter question.
  bool IsLoaded() const override { return loaded_ != PavexGameLoadedState::NotLoaded; }
  bool IsLoadedAndEnabled() const override { return loaded_ == PavexGameLoadedState::Loaded; }
  bool IsPlaying() const override { return play_ == PavexGamePlayState::Playing; }
  // Play has one value at a time, so while the rules are shown IsPlaying is false, even in the
  // middle of a play.
  bool AreGameRulesActive() const override { return play_ == PavexGamePlayState::GameRulesActive; }
  bool IsRecovering() const override { return recovery_ == PavexGameRecoveryState::Recovering; }
  bool HasFailedRecovery() const override { return recovery_ == PavexGameRecoveryState::FailedRecovery; }
  bool IsRestarting() const override { return recovery_ == PavexGameRecoveryState::Restarting; }
  bool IsMuted() const override { return Has(PavexGameMiscellaneousFlags::Muted); }
  bool AreOptionalAssetsAvailable() const override {
    return Has(PavexGameMiscellaneousFlags::OptionalAssetsAvailable);
  }
  bool IsPendingRestart() const override { return Has(PavexGameMiscellaneousFlags::PendingRestart); }

  void SetPavexGameRunningState(PavexGameLoadedState state) override {
    Change(loaded_, state, "Pavex Loaded State Changed: {0} -> {1}");
  }
  void SetPavexGamePlayingState(PavexGamePlayState state) override {
    Change(play_, state, "Pavex Play State Changed: {0} -> {1}");
  }
  void SetPavexGameRecoveryState(PavexGameRecoveryState state) override {
    Change(recovery_, state, "Pavex Recovery State Changed: {0} -> {1}");
  }
  void SetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags flags) override {
    Log("Setting Miscellaneous Flag: {0}", flags);
    // Added to the flags already set, which is why the enumerators have to be separate bits.
    flags_ |= static_cast<std::int32_t>(flags);
  }
  void UnsetPavexGameMiscellaneousFlags(PavexGameMiscellaneousFlags flags) override {
    Log("Unsetting Miscellaneous Flag: {0}", flags);
    flags_ &= ~static_cast<std::int32_t>(flags);
  }

 private:
  // Given several bits together, this is true as soon as one of them is set.
  bool Has(PavexGameMiscellaneousFlags flag) const { return flags_ & static_cast<std::int32_t>(flag); }

  template <class State>
  void Change(State& state, State changed, std::string_view line) {
    // Logged first, because state refers to the field itself and would show the new value twice
    // after the assignment. There is no check for equal values, so setting the same state again is
    // logged too.
    Log(line, state, changed);
    state = changed;
  }
  template <class... States>
  void Log(std::string_view line, States... states) {
    // Passing this lets the line begin with the class, as in "PavexGameState::Setting
    // Miscellaneous Flag: Muted".
    LogTo(logger_, this, Enums::LogLevel::Debug, line, states...);
  }

  const Ref<IPavexLogger> logger_;
  PavexGameLoadedState loaded_ = PavexGameLoadedState::NotLoaded;
  PavexGamePlayState play_ = PavexGamePlayState::Idle;
  PavexGameRecoveryState recovery_ = PavexGameRecoveryState::NoRecoveryRequired;
  std::int32_t flags_ = 0;  // PavexGameMiscellaneousFlags
  bool autoPlaying_ = false;
  bool paused_ = false;
  bool waitingForNextSpin_ = false;
  std::int32_t autoSpinFeatureId_ = -1;
};

}  // namespace Veltro
