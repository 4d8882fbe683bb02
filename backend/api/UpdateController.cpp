/*
 * Makes calls one at a time: a call whose promise is still pending holds up the others until it
 * settles. Enter appends an update to queue_, and GoOn moves the front one to current_, makes its
 * call and comes back through Finally once a pending outcome ends. Timers set by Arm only feed
 * that queue, so a call that is due may still have to wait. One handle ties together the queued
 * update, the timer and the current update, which is why Unschedule looks in all three.
 */
#include "backend/api/UpdateController.h"

#include <algorithm>

#include "base/ProcessState.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/DeferredCall.h"

namespace Veltro {
namespace {

IUpdateController::Handle lastHandle = 0;  // of all controllers
const ProcessState freshUpdateController([] { lastHandle = 0; });

// What a call throws is its failure.
Ref<BasePromise> Make(const IUpdateController::Call& call) {
  try {
    Ref<BasePromise> outcome = call();
    // A missing promise becomes a failure like anything thrown, so GoOn has an outcome whose state
    // it can ask.
    if (!outcome) ThrowNullReference();
    return outcome;
  } catch (...) {
    const Failure failure = CurrentFailure();
    Log::Warn("UpdateController", "Exception when making an update: {0}", FullText(failure));
    return PromiseUtil::CreateFailedPromise(failure);
  }
}

}  // namespace

UpdateController::~UpdateController() {
  // The timers' functions hold this, so none may fire after the controller has gone.
  for (const auto& [handle, timer] : timers_) timer->Abort();
}

IUpdateController::Handle UpdateController::ScheduleOnce(TimeSpan delay, Call call) {
  const Handle handle = ++lastHandle;
  Arm(handle, delay, call, false);
  return handle;
}

IUpdateController::Handle UpdateController::ScheduleOnce(Call call) {
  const Handle handle = ++lastHandle;
  Enter(handle, call);
  return handle;
}

IUpdateController::Handle UpdateController::Schedule(TimeSpan period, Call call, bool startImmediately) {
  const Handle handle = ++lastHandle;
  if (startImmediately) {
    // No timer yet: GoOn arms it when this call has settled. With 30 s and a first call that takes
    // 100 s, the second is due after 130 s.
    Enter(handle, call, period);
  } else {
    // A timer without delay makes its call before Arm has stored it, and a repeating one would
    // then look for itself in timers_ in vain.
    Arm(handle, period, call, period > TimeSpan());
  }
  return handle;
}

void UpdateController::Unschedule(Handle handle) {
  std::erase_if(queue_, [handle](const Ref<Update>& update) { return update->handle == handle; });
  if (const auto timer = timers_.extract(handle)) timer.mapped()->Abort();
  if (!current_ || current_->handle != handle) return;
  current_->periodAfterwards = {};
  if (!current_->outcome) return;  // it unschedules itself, and the others wait for it as ever
  // Emptied first, so that GoOn finds nothing current. Without its listeners the abandoned promise
  // can't call GoOn later, in the middle of another call.
  std::exchange(current_, nullptr)->outcome->RemoveAllListeners();
  GoOn();
}

void UpdateController::Reschedule(Handle handle, TimeSpan period) {
  const auto found = timers_.find(handle);
  if (found == timers_.end()) return;
  const Ref<IDeferredCall> timer = found->second;  // kept, for its call may unschedule it
  timer->Reset(std::max(period, TimeSpan()));
}

void UpdateController::Enter(Handle handle, const Call& call, TimeSpan periodAfterwards) {
  const auto isWaiting = [handle](const Ref<Update>& update) { return update->handle == handle; };
  // A repeating call waits once at most, even when several periods pass. The current one is no
  // longer in the queue, so it can wait behind itself.
  if (std::ranges::none_of(queue_, isWaiting)) {
    queue_.push_back(MakeRef<Update>(Update{handle, call, periodAfterwards, nullptr}));
  }
  GoOn();
}

void UpdateController::Arm(Handle handle, TimeSpan delay, const Call& call, bool repeats) {
  timers_[handle] = SystemDeferredCall::Make(std::max(delay, TimeSpan()), [this, handle, call, repeats] {
    // Restarted before Enter, because the call may unschedule its own handle and at() would then
    // throw.
    if (repeats) timers_.at(handle)->Reset();
    Enter(handle, call);
  });
}

bool UpdateController::IsBusy() const {
  // Without an outcome the call is still being made, so a GoOn from inside it returns at once.
  return current_ && (!current_->outcome || current_->outcome->State() == PromiseState::Pending);
}

void UpdateController::GoOn() {
  // A loop, so that many calls which end at once don't nest.
  while (!IsBusy()) {
    const Ref<Update> done = std::exchange(current_, nullptr);
    if (done && done->periodAfterwards > TimeSpan()) {
      Arm(done->handle, done->periodAfterwards, done->call, true);
    }
    if (queue_.empty()) return;

    const Ref<Update> next = current_ = queue_.front();
    queue_.pop_front();
    next->outcome = Make(next->call);
    if (IsBusy()) next->outcome->Finally(this, &UpdateController::GoOn);
  }
}

}  // namespace Veltro
