#pragma once

#include "base/Event.h"

namespace Veltro {

// Whether the internet can be reached. It is false until the first ping has been answered.
class INetworkReachability {
 public:
  virtual ~INetworkReachability() = default;

  Event<bool> ReachabilityChanged;
  Event<bool> ReachabilityHasVerified;  // by every ping

  virtual bool IsInternetReachable() const = 0;
};

}  // namespace Veltro
