#pragma once

#include "backend/transport/HttpResponse.h"
#include "core/promises/Promise.h"
#include "core/threads/IScheduler.h"
#include "platform/device/network/IReachability.h"

namespace Veltro {

// Decides whether the backend can be reached: it is when an address of its own answers "OK". While it isn't,
// the question is repeated about once a second. There is one for the whole process, on the main thread.
class PingConnectivity : public Tracked {
 public:
  static PingConnectivity& Instance();

  Ref<IScheduler> Scheduler;  // has to be set before the first use
  std::string PingUrl;
  float BackoffPeriod = 1;  // in seconds, from the start of one ping to that of the next

  Event<NetworkReachabilityState> OnReachabilityStatusDidChange;
  Event<NetworkReachabilityState> OnReachabilityStatusHasVerified;  // by every ping

  void NetworkIsDown();  // asks until the backend answers
  void Shutdown();
  Ref<Promise<Ref<TextResponse>>> Ping();

  NetworkReachabilityState NetworkReachableStatus() const { return networkReachableStatus_; }
  void SetNetworkReachableStatus(NetworkReachabilityState status);
  bool IsNetworkReachable() const { return networkReachableStatus_ == NetworkReachabilityState::Reachable; }

 private:
  Lumen::Routine CheckReachability();

  bool keepRunning_ = false;
  NetworkReachabilityState networkReachableStatus_ = NetworkReachabilityState::Unknown;
};

}  // namespace Veltro
