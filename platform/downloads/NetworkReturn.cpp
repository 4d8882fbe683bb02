/*
 * Holds back the next attempt of a download while the network is gone. Await calls the
 * continuation at once for other failures; for a lost network it hands a coroutine to the
 * scheduler of the pinger, which asks IsThere once a frame.
 */
#include "platform/downloads/NetworkReturn.h"

#include "backend/transport/PingConnectivity.h"
#include "base/Clock.h"
#include "platform/downloads/DownloadException.h"

namespace Veltro {
namespace {

constexpr TimeSpan LongestWait = TimeSpan::FromMinutes(1);

Lumen::Routine BeginWithNetwork(std::function<void()> next) {
  const NetworkReturn network(true);
  while (!network.IsThere()) co_yield Lumen::NextFrame{};
  next();
}

}  // namespace

NetworkReturn::NetworkReturn(bool hasLostNetwork)
    : start_(Clock::Current().Steady()), isVerified_(!hasLostNetwork) {
  PingConnectivity::Instance().OnReachabilityStatusHasVerified.Add(
      this, [this](NetworkReachabilityState) { isVerified_ = true; });
}

// Reachability counts only once it has been verified after the loss, because the pinger may still
// report the state from before. After LongestWait the answer is yes in any case.
bool NetworkReturn::IsThere() const {
  PingConnectivity& network = PingConnectivity::Instance();
  if (!isVerified_) network.NetworkIsDown();
  return (isVerified_ && network.IsNetworkReachable()) || Clock::Current().Steady() - start_ >= LongestWait;
}

bool NetworkReturn::IsLost(const Failure& why) {
  const auto error = dynamic_pointer_cast<const DownloadException>(why);
  // A failure with status 404, or one of another type, is no lost network.
  return error && error->HttpStatusCode == 0;
}

void NetworkReturn::Await(const Failure& why, std::function<void()> next) {
  if (!IsLost(why)) return next();
  PingConnectivity::Instance().Scheduler->SubmitCoroutine(BeginWithNetwork(std::move(next)));
}

}  // namespace Veltro
