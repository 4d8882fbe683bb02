/*
 * Keeps scripted answers in a queue and settles a promise with the oldest. Drive takes it out
 * under the lock but applies it after unlocking, because listeners run then and may call the
 * driver again.
 */
#include "core/promises/PromiseResultDriver.h"

namespace Veltro {

void ScriptedAsyncPayload<>::ApplyTo(BasePromise& promise) const {
  if (Error) return promise.ReportFail(Error);
  try {
    Dispatch(promise);
  } catch (...) {
    promise.ReportFail(CurrentFailure());
  }
}

void ScriptedAsyncPayload<>::Dispatch(BasePromise& promise) const { DispatchTo(promise); }

void PromiseResultDriver::Enqueue(const Ref<const ScriptedAsyncPayload<>>& payload) {
  // An answer for another channel is dropped here, so Drive needn't look at channels.
  if (payload->Channel && payload->Channel != channel_) return;
  const std::scoped_lock lock(mutex_);
  payloads_.push_back(payload);
}

void PromiseResultDriver::Drive(BasePromise& promise) {
  Ref<const ScriptedAsyncPayload<>> oldest;
  {
    const std::scoped_lock lock(mutex_);
    if (!payloads_.empty()) {
      oldest = std::move(payloads_.front());
      payloads_.pop_front();
    }
  }
  if (!oldest) return promise.ReportFail(MakeFailure<ArgumentException>("No response set up"));
  oldest->ApplyTo(promise);
}

}  // namespace Veltro
