#pragma once

#include "platform/device/network/IReachability.h"

namespace Veltro {

// A device on WiFi that writes down when it is told that the network is gone.
class TestReachability final : public IReachability {
 public:
  bool IsDown = false;

  Event<NetworkReachabilityState>& OnReachabilityStatusDidChange() override { return event_; }
  Event<NetworkReachabilityState>& OnReachabilityStatusHasVerified() override { return event_; }
  void NetworkIsDown() override { IsDown = true; }
  void SetUrl(std::string) override {}
  NetworkReachabilityState InternetReachableStatus() const override { return {}; }
  bool IsConnectionSlow() const override { return false; }
  Text NetworkType() const override { return "WiFi"; }
  void InitiatePing() override {}

 private:
  Event<NetworkReachabilityState> event_;
};

}  // namespace Veltro
