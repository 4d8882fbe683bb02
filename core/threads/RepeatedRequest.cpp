/*
 * Runs a request and, when it fails, schedules the next attempt after a pause, with at most one
 * waiting.
 */
#include "core/threads/RepeatedRequest.h"

#include "core/threads/DeferredCall.h"

namespace Veltro {

RepeatedRequest::~RepeatedRequest() { StopTimer(next_); }

void RepeatedRequest::Ask() {
  StopTimer(next_);
  ask_()->Fail(this, [this](const Failure&) {
    StopTimer(next_);
    next_ = SystemDeferredCall::Make(pause_, Listener<>(this, &RepeatedRequest::Ask));
  });
}

}  // namespace Veltro
