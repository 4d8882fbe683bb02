/*
 * Pings an address from a coroutine, one ping after another, until the status says reachable or
 * the loop is stopped. NetworkIsDown starts the loop, the callbacks of Ping write the status, and
 * the loop reads it between pings.
 */
#include "backend/transport/PingConnectivity.h"

#include "backend/transport/UrlVariables.h"
#include "backend/transport/WebConnection.h"
#include "base/Clock.h"
#include "base/ProcessState.h"

namespace Veltro {
namespace {

std::unique_ptr<PingConnectivity> instance;

const ProcessState freshPingConnectivity([] { instance = nullptr; });

}  // namespace

PingConnectivity& PingConnectivity::Instance() {
  if (!instance) instance = std::make_unique<PingConnectivity>();
  return *instance;
}

void PingConnectivity::NetworkIsDown() {
  if (keepRunning_) return;
  if (!Scheduler) throw ArgumentException("The scheduler needs to be set!");
  // Set before the routine is submitted, as its loop ends at once while this is false.
  keepRunning_ = true;
  Scheduler->SubmitCoroutine(CheckReachability());
}

void PingConnectivity::Shutdown() { keepRunning_ = false; }

Lumen::Routine PingConnectivity::CheckReachability() {
  while (keepRunning_) {
    const TimeSpan start = Clock::Current().Steady();
    const auto ping = Ping();
    while (ping->State() == PromiseState::Pending) co_yield Lumen::NextFrame{};
    // The period counts from the start of the ping: after one of 0.3 seconds, 0.7 of 1 are left to
    // wait, after one of 2 seconds none.
    while (Clock::Current().Steady() - start < TimeSpan::FromSeconds(BackoffPeriod))
      co_yield Lumen::NextFrame{};
    if (IsNetworkReachable()) keepRunning_ = false;
  }
}

Ref<Promise<Ref<TextResponse>>> PingConnectivity::Ping() {
  return WebConnection::Get(MakeRef<HttpFormDataRequest>(), PingUrl, true, Scheduler)
      ->Then(this,
             [this](const Ref<TextResponse>& response) {
               // Case counts, and the text may stand anywhere: "It is OK" passes, "ok" doesn't,
               // nor does an absent body.
               const bool isOk = response->Data.value_or("").find("OK") != std::string::npos;
               SetNetworkReachableStatus(isOk ? NetworkReachabilityState::Reachable
                                              : NetworkReachabilityState::NotReachable);
             })
      ->Fail(this,
             [this](const Failure&) { SetNetworkReachableStatus(NetworkReachabilityState::NotReachable); });
}

void PingConnectivity::SetNetworkReachableStatus(NetworkReachabilityState status) {
  // Stored before the events are raised, so that their handlers already read the new status.
  const NetworkReachabilityState before = std::exchange(networkReachableStatus_, status);
  OnReachabilityStatusHasVerified.Raise(status);
  if (status != before) OnReachabilityStatusDidChange.Raise(status);
}

}  // namespace Veltro
