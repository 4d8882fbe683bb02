#pragma once

#include "base/Ref.h"

namespace Veltro {

class IVeltroContext;
class LiveOpsService;

namespace Infrastructure {
class ILumenLifecycle;
}

// Makes the service of the live events out of those that the context has.
struct LiveOpsFactory {
  static Ref<LiveOpsService> Create(const IVeltroContext& context,
                                    const Ref<Infrastructure::ILumenLifecycle>& lifecycle);
};

}  // namespace Veltro
