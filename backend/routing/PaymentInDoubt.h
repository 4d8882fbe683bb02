#pragma once

#include "backend/routing/DataRouterService.h"

namespace Veltro {

// Published when a call that pays has failed, or its answer doesn't say what the player has now: the backend
// may have booked something that nobody here knows of.
struct PaymentInDoubt {};

//   return Paying(router_, client_->CollectRewards(ids));
template <class Call>
Ref<Call> Paying(const Ref<IDataRouterService>& router, const Ref<Call>& call) {
  const auto tell = [router] { router->Publish<PaymentInDoubt>(MakeRef<const PaymentInDoubt>()); };
  call->Then([tell](const auto& answer) {
        if constexpr (requires { answer->User; }) {
          if (!answer->User) tell();
        }
      })
      ->Fail([tell](const Failure&) { tell(); });
  return call;
}

}  // namespace Veltro
