/*
 * Lets a coroutine put off a four-second deferred call every three seconds, so that the call goes
 * off only when the coroutine is held up. A pause aborts the call, and its end starts the four
 * seconds afresh.
 */
#include "bridges/telemetry/FreezeWatchdog.h"

namespace Veltro {

FreezeWatchdog::~FreezeWatchdog() { StopTimer(unserved_); }

void FreezeWatchdog::Start(IScheduler& scheduler, IDeferredCallFactory& deferredCalls,
                           std::function<void()> whenFrozen) {
  if (unserved_) return;
  unserved_ = deferredCalls.Execute(TimeSpan::FromSeconds(4), std::move(whenFrozen), false, false);
  // Applies a pause that was asked for before the start, when there was no timer to abort.
  SetPaused(isPaused_);
  scheduler.SubmitCoroutine(Serve(this));
}

void FreezeWatchdog::SetPaused(bool paused) {
  isPaused_ = paused;
  if (unserved_) paused ? unserved_->Abort() : unserved_->Reset();
}

Lumen::Routine FreezeWatchdog::Serve(Lumen::Handle<FreezeWatchdog> watchdog) {
  while (watchdog) {
    // A reset during a pause would set the aborted timer going again.
    if (!watchdog->isPaused_) watchdog->unserved_->Reset();
    co_yield Lumen::Seconds{3};
  }
}

}  // namespace Veltro
