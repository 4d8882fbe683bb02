/*
 * Times each request and calls the connection slow when one outlasts the limit; a success makes it
 * normal again.
 */
#include "backend/transport/ConnectionSpeedMonitor.h"

#include "backend/transport/PingConnectivity.h"
#include "base/ProcessState.h"

namespace Veltro {
namespace {

ConnectionSpeedMonitor monitor;

// Assigns into the same object, so references from Instance stay valid.
const ProcessState freshConnectionSpeedMonitor([] { monitor = {}; });

}  // namespace

ConnectionSpeedMonitor& ConnectionSpeedMonitor::Instance() { return monitor; }

Ref<IDeferredCall> ConnectionSpeedMonitor::StartSpeedCheck() {
  if (SlowResponseSeconds < 1) return nullptr;
  return GenericDeferredCall::Execute(TimeSpan::FromSeconds(SlowResponseSeconds), [this] {
    // A backend that is down isn't slow.
    if (PingConnectivity::Instance().IsNetworkReachable()) ReportSlow();
  });
}

void ConnectionSpeedMonitor::StopSpeedCheck(const Ref<IDeferredCall>& check, bool succeeded) {
  if (check) check->Abort();
  // A failed request says nothing about speed and leaves the state alone.
  if (succeeded) ReportNormal();
}

}  // namespace Veltro
