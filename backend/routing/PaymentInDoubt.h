#pragma once

#include "backend/routing/DataRouterService.h"
#include "core/promises/Follow.h"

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

// What a call costs or brings is booked only where the answer names the player who has it. Else it has
// failed: a game's next start finishes the round, and the next session lists the win again.
template <class T>
Ref<Promise<Ref<T>>> Booked(const Ref<Promise<Ref<T>>>& call) {
  return Following<Ref<T>>(call, [](const Ref<T>& answer) {
    if (!answer->User) throw Exception("The answer names no player");
    return answer;
  });
}

}  // namespace Veltro
