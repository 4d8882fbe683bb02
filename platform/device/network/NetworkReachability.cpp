/*
 * Pings in a loop of deferred calls and passes the results on as two events. Each ping schedules
 * the next one, from the constructor until the destructor stops the timer. Answers come back
 * through the events of reachability_, not from the ping call itself.
 */
#include "platform/device/network/NetworkReachability.h"

#include "backend/routing/DataRouterService.h"
#include "contracts/session/ServerConfiguration.h"

namespace Veltro {

NetworkReachability::NetworkReachability(const Ref<IDataRouterService>& router,
                                         Ref<IDeferredCallFactory> deferredCalls,
                                         Ref<IReachability> reachability)
    : deferredCalls_(std::move(deferredCalls)), reachability_(std::move(reachability)) {
  router->Subscribe<IConfiguration>(this, [this](const Ref<IConfiguration>& configuration) {
    // A configuration without an address leaves the current one in use.
    if (configuration->PingUrl) reachability_->SetUrl(*configuration->PingUrl);
  });
  reachability_->OnReachabilityStatusDidChange().Add(
      this, [this](NetworkReachabilityState) { WhenStatusChanged(); });
  reachability_->OnReachabilityStatusHasVerified().Add(this, [this](NetworkReachabilityState state) {
    ReachabilityHasVerified.Raise(state == NetworkReachabilityState::Reachable);
  });
  // Last, so that the listeners are in place before the first answer.
  Ping();
}

NetworkReachability::~NetworkReachability() { StopTimer(nextPing_); }

void NetworkReachability::Ping() {
  reachability_->InitiatePing();
  nextPing_ =
      deferredCalls_->Execute(TimeSpan::FromSeconds(10), Listener<>(this, &NetworkReachability::Ping));
}

void NetworkReachability::WhenStatusChanged() {
  const NetworkReachabilityState state = reachability_->InternetReachableStatus();
  // state_ is replaced before the event goes out, so listeners already read the new value. Going
  // from Unknown to NotReachable raises it too, with false, although IsInternetReachable() was
  // false before.
  if (std::exchange(state_, state) != state) ReachabilityChanged.Raise(IsInternetReachable());
}

}  // namespace Veltro
