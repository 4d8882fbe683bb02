#pragma once

#include <atomic>
#include <cstdint>
#include <memory>

#include "base/Clock.h"
#include "core/threads/IDeferredCall.h"
#include "core/threads/IScheduler.h"

namespace Veltro {

// An armed call keeps itself and its action alive until it fires or is aborted.
class BaseDeferredCall : public IDeferredCall, public std::enable_shared_from_this<BaseDeferredCall> {
 public:
  // Who runs actions on the main thread; the scheduler names itself when it wakes.
  static void Initialise(Ref<IScheduler> scheduler);
  static bool Ready() { return static_cast<bool>(Scheduler()); }

  TimeSpan BaseTimeout() const { return baseTimeout_; }
  bool IsAborted() const { return Now() == Stage::Aborted; }
  bool IsComplete() const { return Now() == Stage::Complete; }

  void Reset() override { Reset(baseTimeout_); }
  void Reset(TimeSpan timeout) override;
  void Abort() override;

 protected:
  using Arming = std::uint64_t;

  BaseDeferredCall(TimeSpan delay, std::function<void()> action, bool runOnMainThread);

  static Ref<IScheduler> Scheduler();
  // Counts the time from now on, and calls OnTimeout with the same number at its end.
  virtual void Arm(TimeSpan timeout, Arming arming) = 0;
  virtual void Disarm() = 0;
  void OnTimeout(Arming arming);

 private:
  enum class Stage : std::uint8_t { Armed, Complete, Aborted };

  // Stage and number of the arming change together, so only one of firing, aborting and arming anew wins.
  static constexpr std::uint64_t Packed(Arming arming, Stage stage) {
    return arming << 2 | std::uint64_t(stage);
  }
  Stage Now() const { return static_cast<Stage>(state_.load() & 3); }
  void Run(Arming arming);

  const TimeSpan baseTimeout_;
  const std::function<void()> action_;
  const bool runOnMainThread_;
  std::atomic<std::uint64_t> state_ = Packed(0, Stage::Aborted);
};

// Counts on the device's clock; the end of the time comes on another thread.
class SystemDeferredCall final : public BaseDeferredCall {
 public:
  static Ref<SystemDeferredCall> Make(TimeSpan delay, std::function<void()> action,
                                      bool runOnMainThread = true);

 private:
  using BaseDeferredCall::BaseDeferredCall;

  void Arm(TimeSpan timeout, Arming arming) override;
  void Disarm() override { Clock::Current().StopTimer(timer_.exchange(0)); }

  std::atomic<Clock::TimerId> timer_ = 0;
};

// Counts on the game clock.
class ActiveAppDeferredCall final : public BaseDeferredCall {
 public:
  static Ref<ActiveAppDeferredCall> Make(TimeSpan delay, std::function<void()> action,
                                         bool runOnMainThread = true);

 private:
  using BaseDeferredCall::BaseDeferredCall;

  void Arm(TimeSpan timeout, Arming arming) override;
  void Disarm() override;
  void Count(float seconds);

  TimeSpan left_;
  Arming arming_ = 0;
  Ref<IScheduler> clock_ = Scheduler();
  Listener<float> listener_;  // keeps the call while it counts
};

class DeferredCallFactory final : public IDeferredCallFactory {
 public:
  Ref<IDeferredCall> Execute(TimeSpan delay, std::function<void()> action, bool useInGameClock = false,
                             bool runOnMainThread = true) override;
};

// For calls that nobody will reset or abort.
class StaticDeferredCall {
 public:
  static void Execute(TimeSpan delay, std::function<void()> action, bool runOnMainThread = true);
};

}  // namespace Veltro
