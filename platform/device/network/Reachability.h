/*
 * Offers the static NetworkConnectivity and the shared pinger behind an interface that can be
 * replaced. It has no state of its own: an address set through one instance holds for all, and
 * listeners added through one hear the pings of the others.
 */
#pragma once

#include "platform/device/network/IReachability.h"
#include "platform/device/network/NetworkConnectivity.h"

namespace Veltro {

// The process's own pinger and connection, for whoever gets them handed in.
class Reachability final : public IReachability {
 public:
  using StateEvent = Event<NetworkReachabilityState>;

  StateEvent& OnReachabilityStatusDidChange() override { return ping_.OnReachabilityStatusDidChange; }
  StateEvent& OnReachabilityStatusHasVerified() override { return ping_.OnReachabilityStatusHasVerified; }

  void NetworkIsDown() override { ping_.NetworkIsDown(); }
  void SetUrl(std::string url) override { NetworkConnectivity::SetUrl(std::move(url)); }
  NetworkReachabilityState InternetReachableStatus() const override {
    return NetworkConnectivity::InternetReachableStatus();
  }
  bool IsConnectionSlow() const override { return NetworkConnectivity::IsConnectionSlow(); }
  Text NetworkType() const override { return NetworkConnectivity::NetworkType(); }
  // Ends in the pinger's NetworkIsDown(), just as the method of that name above does.
  void InitiatePing() override { NetworkConnectivity::InitiatePing(); }

 private:
  // Not owned. The events handed out above live in the pinger, so they outlast this object.
  PingConnectivity& ping_ = PingConnectivity::Instance();
};

}  // namespace Veltro
