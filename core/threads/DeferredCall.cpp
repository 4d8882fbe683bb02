/*
 * Runs an action once after a delay, on the device's clock or the game clock, and by choice on the
 * main thread. Reset gives the call a new arming number and passes it to Arm; when the time is
 * over OnTimeout gets that number back, and Run fires only if it is still the current one. The
 * atomic state_ decides between firing, Abort and Reset when they meet. Calls for the main thread
 * or the game clock need a scheduler, so Initialise must come first.
 */
#include "core/threads/DeferredCall.h"

#include "base/ProcessState.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {
namespace {

std::atomic<std::shared_ptr<IScheduler>> scheduler;

const ProcessState freshDeferredCall([] { scheduler.store(nullptr); });

InvalidOperationException NoScheduler() { return InvalidOperationException("Scheduler Not Initialized"); }

}  // namespace

BaseDeferredCall::BaseDeferredCall(TimeSpan delay, std::function<void()> action, bool runOnMainThread)
    : baseTimeout_(delay), action_(std::move(action)), runOnMainThread_(runOnMainThread) {
  if (runOnMainThread && !Scheduler()) throw NoScheduler();
}

void BaseDeferredCall::Initialise(Ref<IScheduler> made) { scheduler = std::move(made).Shared(); }

Ref<IScheduler> BaseDeferredCall::Scheduler() { return scheduler.load(); }

void BaseDeferredCall::Reset(TimeSpan timeout) {
  if (timeout < TimeSpan()) throw ArgumentException("A delay can't be negative");
  std::uint64_t before = state_;
  // A failed exchange reloads before, so the new number is one above the latest state. A fresh
  // call goes from number 0 aborted (packed 2) to number 1 armed (packed 4), and a timeout with an
  // older number no longer matches.
  while (!state_.compare_exchange_weak(before, Packed((before >> 2) + 1, Stage::Armed))) {
  }
  Arm(timeout, (before >> 2) + 1);
}

void BaseDeferredCall::Abort() {
  std::uint64_t armed = Packed(state_ >> 2, Stage::Armed);
  // A call that is complete or aborted already doesn't match, so it keeps its stage and isn't
  // disarmed.
  if (state_.compare_exchange_strong(armed, Packed(armed >> 2, Stage::Aborted))) Disarm();
}

void BaseDeferredCall::OnTimeout(Arming arming) {
  if (state_ != Packed(arming, Stage::Armed)) return;
  if (!runOnMainThread_) return Run(arming);
  const auto scheduler = Scheduler();
  if (!scheduler) return;  // the app has just ended
  // SubmitAction would queue the action if the scheduler is at work, so on the main thread it is
  // run directly.
  if (scheduler->IsMainThread()) return Run(arming);
  // The number travels along: after an Abort or Reset in the meantime, Run finds another state and
  // does nothing.
  scheduler->SubmitAction([self = shared_from_this(), arming] { self->Run(arming); });
}

void BaseDeferredCall::Run(Arming arming) {
  std::uint64_t armed = Packed(arming, Stage::Armed);
  // The stage changes before the action runs, so the action may Reset its own call.
  if (state_.compare_exchange_strong(armed, Packed(arming, Stage::Complete))) action_();
}

Ref<SystemDeferredCall> SystemDeferredCall::Make(TimeSpan delay, std::function<void()> action,
                                                 bool runOnMainThread) {
  const std::shared_ptr<SystemDeferredCall> call(
      new SystemDeferredCall(delay, std::move(action), runOnMainThread));
  // Not done in the constructor, since Arm is virtual and needs shared_from_this.
  call->Reset();
  return call;
}

void SystemDeferredCall::Arm(TimeSpan timeout, Arming arming) {
  // Without a delay the action can run inside Reset, and its exception then reaches the caller
  // instead of the log.
  if (timeout == TimeSpan()) return OnTimeout(arming);
  const auto due = [self = shared_from_this(), this, arming] {
    try {
      OnTimeout(arming);
    } catch (...) {
      Lumen::EngineLog::Fault(CurrentFailure());
    }
  };
  Clock& clock = Clock::Current();
  clock.StopTimer(timer_.exchange(clock.StartTimer(timeout, due)));
}

Ref<ActiveAppDeferredCall> ActiveAppDeferredCall::Make(TimeSpan delay, std::function<void()> action,
                                                       bool runOnMainThread) {
  const std::shared_ptr<ActiveAppDeferredCall> call(
      new ActiveAppDeferredCall(delay, std::move(action), runOnMainThread));
  // The constructor checks only calls for the main thread, but Arm needs the clock in either case.
  if (!call->clock_) throw NoScheduler();
  call->Reset();
  return call;
}

void ActiveAppDeferredCall::Arm(TimeSpan timeout, Arming arming) {
  left_ = timeout;
  arming_ = arming;
  // Already counting: the new time and number are enough, and a second listener would subtract
  // each step twice.
  if (listener_) return;
  listener_ = [self = shared_from_this(), this](float seconds) { Count(seconds); };
  clock_->GameClock.Add(listener_);
}

void ActiveAppDeferredCall::Disarm() {
  clock_->GameClock.Remove(listener_);
  listener_ = nullptr;
}

void ActiveAppDeferredCall::Count(float seconds) {
  left_ -= TimeSpan::FromSeconds(seconds);
  // Fires only below zero: 0.05 s in steps of 0.02 s leaves 0.03, then 0.01, then -0.01.
  if (left_ >= TimeSpan()) return;
  // Must precede OnTimeout, so that a Reset from the action finds no listener and adds a new one.
  Disarm();
  OnTimeout(arming_);
}

Ref<IDeferredCall> GenericDeferredCall::Execute(TimeSpan delay, std::function<void()> action,
                                                bool useInGameClock, bool runOnMainThread) {
  if (delay < TimeSpan() || (!BaseDeferredCall::Ready() && (runOnMainThread || useInGameClock)))
    return nullptr;
  if (useInGameClock) return ActiveAppDeferredCall::Make(delay, std::move(action), runOnMainThread);
  return SystemDeferredCall::Make(delay, std::move(action), runOnMainThread);
}

Ref<IDeferredCall> DeferredCallFactory::Execute(TimeSpan delay, std::function<void()> action,
                                                bool useInGameClock, bool runOnMainThread) {
  return GenericDeferredCall::Execute(delay, std::move(action), useInGameClock, runOnMainThread);
}

void StaticDeferredCall::Execute(TimeSpan delay, std::function<void()> action, bool runOnMainThread) {
  // The result is dropped, so a refused call, such as one with a negative delay, goes unnoticed.
  GenericDeferredCall::Execute(delay, std::move(action), false, runOnMainThread);
}

}  // namespace Veltro
