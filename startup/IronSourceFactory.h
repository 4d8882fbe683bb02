#pragma once

#include "base/Ref.h"

namespace Veltro {

class IInternalContext;
class IronSourceService;

// Makes the service for adverts, on top of the network's plug-in. It hears of each session, of who plays, and
// of what the backend has paid.
struct IronSourceFactory {
  static Ref<IronSourceService> Create(const IInternalContext& context);
};

}  // namespace Veltro
