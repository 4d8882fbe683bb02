#pragma once

#include "core/promises/Follow.h"
#include "core/promises/PromiseOf.h"

namespace Veltro::Payments {

// Begins a second piece of work with what the first has brought. The promise follows it, or fails with the
// first.
//
//   Bind(Register(product), [self = Lumen::Handle(this)](const Ref<IRegisterIntentResponse>& intent) {
//     return self->Buy(intent);
//   });
template <class... From, class Function>
auto Bind(const Ref<Promise<From...>>& first, Function begin) {
  using Second = std::invoke_result_t<Function&, Passed<From>...>;
  const Second outcome = MakeRef<typename Second::element_type>();
  first->Then([outcome, begin](Passed<From>... values) mutable {
    Follow(PromiseOf([&] { return begin(values...); }), outcome);
  });
  FailLike(first, outcome);
  return outcome;
}

}  // namespace Veltro::Payments
