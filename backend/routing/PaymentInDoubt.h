#pragma once

#include "backend/routing/DataRouterService.h"

namespace Veltro {

// Published when a call that pays has failed: the backend may have booked it, and only the answer was lost.
struct PaymentInDoubt {};

//   return Paying(router_, client_->CollectRewards(ids));
template <class Call>
Ref<Call> Paying(const Ref<IDataRouterService>& router, const Ref<Call>& call) {
  call->Fail([router](const Failure&) { router->Publish<PaymentInDoubt>(MakeRef<const PaymentInDoubt>()); });
  return call;
}

}  // namespace Veltro
