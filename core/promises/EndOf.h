#pragma once

#include "core/promises/Promise.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

// Fulfilled when the other has ended, well or badly.
inline Ref<Promise<>> EndOf(const Ref<Promise<>>& promise) {
  const auto end = MakeRef<Promise<>>();
  promise->Finally([end] { end->Dispatch(); });
  return end;
}

// Or so long from now at the latest. The other goes on then.
inline Ref<Promise<>> EndOf(const Ref<Promise<>>& promise, TimeSpan patience) {
  const auto end = EndOf(promise);
  GenericDeferredCall::Execute(patience, [end] { end->Dispatch(); });
  return end;
}

}  // namespace Veltro
