#pragma once

#include "platform/device/network/INetworkReachability.h"

namespace Veltro {

// The internet comes and goes as the test says.
class TestNetwork final : public INetworkReachability {
 public:
  explicit TestNetwork(bool isReachable = true) : isReachable_(isReachable) {}

  bool IsInternetReachable() const override { return isReachable_; }
  void Set(bool isReachable) {
    isReachable_ = isReachable;
    ReachabilityChanged.Raise(isReachable);
  }

 private:
  bool isReachable_;
};

}  // namespace Veltro
