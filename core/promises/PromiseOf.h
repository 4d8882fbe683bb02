#pragma once

#include "core/promises/Promise.h"

namespace Veltro {

// What a call promises. One that throws instead has failed.
template <class Call>
auto PromiseOf(const Call& call) -> decltype(call()) {
  try {
    return call();
  } catch (...) {
    const decltype(call()) failed = MakeRef<typename decltype(call())::element_type>();
    failed->ReportFail(CurrentFailure());
    return failed;
  }
}

}  // namespace Veltro
