#pragma once

#include "core/promises/Promise.h"

namespace Lumen {
class Tween;
}

namespace Veltro {

// What a call promises. One that throws instead, or promises nothing, has failed.
template <class Call>
auto PromiseOf(const Call& call) -> decltype(call()) {
  try {
    auto promise = call();
    if (!promise) ThrowNullReference();
    return promise;
  } catch (...) {
    const decltype(call()) failed = MakeRef<typename decltype(call())::element_type>();
    failed->ReportFail(CurrentFailure());
    return failed;
  }
}

// Starts the tween and promises its end. One that is stopped or loses its owner never ends, and only the
// tween keeps the promise.
Ref<Promise<>> PromiseOf(const Ref<Lumen::Tween>& tween);

}  // namespace Veltro
