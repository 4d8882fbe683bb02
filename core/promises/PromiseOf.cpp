#include "core/promises/PromiseOf.h"

#include "core/promises/DisposablePromise.h"
#include "lumen/motion/Tween.h"

namespace Veltro {

Ref<Promise<>> PromiseOf(const Ref<Lumen::Tween>& tween) {
  const auto end = DisposablePromise<>::Make();
  tween->Then([end] { end->Dispatch(); })->Start();
  return end;
}

}  // namespace Veltro
