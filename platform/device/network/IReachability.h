#pragma once

#include <cstdint>

#include "base/Event.h"
#include "base/Text.h"

namespace Veltro {

enum class NetworkReachabilityState : std::int32_t {
  Reachable,     // the last ping was answered as it should
  NotReachable,  // it wasn't
  Unknown        // there was none yet
};

// Whether the backend can be reached, and over what kind of network.
class IReachability {
 public:
  virtual ~IReachability() = default;

  virtual Event<NetworkReachabilityState>& OnReachabilityStatusDidChange() = 0;
  virtual Event<NetworkReachabilityState>& OnReachabilityStatusHasVerified() = 0;  // by every ping

  virtual void NetworkIsDown() = 0;  // asks until the backend answers
  virtual void SetUrl(std::string url) = 0;
  virtual NetworkReachabilityState InternetReachableStatus() const = 0;
  virtual bool IsConnectionSlow() const = 0;
  virtual Text NetworkType() const = 0;  // "WiFi", "4G" and the like
  virtual void InitiatePing() = 0;
};

}  // namespace Veltro
