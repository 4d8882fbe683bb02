/*
 * Declares the periodic check of the connection, which keeps the last state it was told of and
 * answers IsInternetReachable() from that, without a ping.
 */
#pragma once

#include "core/threads/IDeferredCall.h"
#include "platform/device/network/INetworkReachability.h"
#include "platform/device/network/IReachability.h"

namespace Veltro {

class IDataRouterService;

// Asks the backend every ten seconds. The address comes with the server's configuration.
class NetworkReachability final : public Tracked, public INetworkReachability {
 public:
  NetworkReachability(const Ref<IDataRouterService>& router, Ref<IDeferredCallFactory> deferredCalls,
                      Ref<IReachability> reachability);
  ~NetworkReachability() override;

  bool IsInternetReachable() const override { return state_ == NetworkReachabilityState::Reachable; }

 private:
  void Ping();
  void WhenStatusChanged();

  const Ref<IDeferredCallFactory> deferredCalls_;
  const Ref<IReachability> reachability_;
  // Differs from both results of a ping, so the first one counts as a change whichever it is.
  NetworkReachabilityState state_ = NetworkReachabilityState::Unknown;
  // The one call that is waiting; each ping replaces it.
  Ref<IDeferredCall> nextPing_;
};

}  // namespace Veltro
