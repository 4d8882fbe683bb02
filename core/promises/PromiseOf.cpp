/*
 * Ties a promise to a tween's end; the listener is added before the tween starts.
 */
#include "core/promises/PromiseOf.h"

#include "lumen/motion/Tween.h"

namespace Veltro {

Ref<Promise<>> PromiseOf(const Ref<Lumen::Tween>& tween) {
  const auto end = MakeRef<Promise<>>();
  tween->Then([end] { end->Dispatch(); })->Start();
  return end;
}

}  // namespace Veltro
