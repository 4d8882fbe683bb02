#include <ifaddrs.h>
#include <net/if.h>

#include "sandbox/device/AndroidClass.h"

namespace Veltro {
namespace {

using Value = Lumen::Java::Value;

// Whether a network interface is up, apart from the one that leads back to the machine itself.
bool IsConnected() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return false;
  bool found = false;
  for (const ifaddrs* one = all; one && !found; one = one->ifa_next) {
    found = one->ifa_addr && (one->ifa_flags & IFF_UP) && !(one->ifa_flags & IFF_LOOPBACK);
  }
  freeifaddrs(all);
  return found;
}

// Every connection is WiFi.
const AndroidClass connectivity("com.kelvane.android.Connectivity",
                                {{"isConnected", [](auto) -> Value { return IsConnected(); }},
                                 {"isConnectedFast", [](auto) -> Value { return IsConnected(); }},
                                 {"isConnectedWifi", [](auto) -> Value { return IsConnected(); }},
                                 {"isConnectedMobile", [](auto) -> Value { return false; }},
                                 {"ConnectionType",
                                  [](auto) -> Value { return IsConnected() ? Text("WiFi") : Text(); }}});

}  // namespace
}  // namespace Veltro
