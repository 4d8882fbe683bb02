#include "core/threads/RepeatedRequest.h"

#include "core/threads/DeferredCall.h"

namespace Veltro {

RepeatedRequest::~RepeatedRequest() { StopWaiting(); }

void RepeatedRequest::Ask() {
  StopWaiting();
  ask_()->Fail(this, [this](const Failure&) {
    StopWaiting();
    next_ = SystemDeferredCall::Make(pause_, Listener<>(this, &RepeatedRequest::Ask));
  });
}

void RepeatedRequest::StopWaiting() {
  if (const auto next = std::exchange(next_, nullptr)) next->Abort();
}

}  // namespace Veltro
