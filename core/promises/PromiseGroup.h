#pragma once

#include <vector>

#include "core/promises/Promise.h"

namespace Veltro {

// Waits for several promises. It is fulfilled with them once all of them are, and fails with the first that
// fails. Its progress is their average. A member that never ends keeps the group with all other members.
class PromiseGroup final : public Promise<List<Ref<BasePromise>>> {
 public:
  // Without members it is fulfilled at once.
  static Ref<PromiseGroup> Make(std::vector<Ref<BasePromise>> promises);
};

namespace PromiseExtension {

// The same as a plain promise. Without members it stays pending.
Ref<Promise<List<Ref<BasePromise>>>> All(const List<Ref<BasePromise>>& promises);

}  // namespace PromiseExtension
}  // namespace Veltro
