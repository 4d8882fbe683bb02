#pragma once

#include "backend/transport/ConnectionSpeedMonitor.h"
#include "backend/transport/PingConnectivity.h"
#include "platform/device/network/AndroidNetworking.h"

namespace Veltro {

// All that is known of the connection: what the device says, and what pings and requests have found.
class NetworkConnectivity : public AndroidNetworking {
 public:
  static const std::string& Url() { return Ping().PingUrl; }
  static void SetUrl(std::string url) { Ping().PingUrl = std::move(url); }
  static float BackOffPeriod() { return Ping().BackoffPeriod; }
  static void SetBackOffPeriod(float seconds) { Ping().BackoffPeriod = seconds; }
  static void InitiatePing() { Ping().NetworkIsDown(); }
  static NetworkReachabilityState InternetReachableStatus() { return Ping().NetworkReachableStatus(); }
  static bool IsInternetReachable() { return Ping().IsNetworkReachable(); }

  static std::int32_t SlowResponseSeconds() { return Speed().SlowResponseSeconds; }
  static void SetSlowResponseSeconds(std::int32_t seconds) { Speed().SlowResponseSeconds = seconds; }
  static bool IsConnectionSlow() { return Speed().IsSlow; }
  static bool IsConnectionFast() { return IsFastConnection(); }

  static Text NetworkType();  // "WiFi", or the generation of the mobile network

 private:
  static PingConnectivity& Ping() { return PingConnectivity::Instance(); }
  static ConnectionSpeedMonitor& Speed() { return ConnectionSpeedMonitor::Instance(); }
};

}  // namespace Veltro
