#pragma once

#include "base/Text.h"

namespace Veltro {

// What Android knows of the device's connection. A call that fails throws a Lumen::JavaException.
class AndroidNetworking {
 public:
  static bool IsFastConnection();
  static bool IsWiFi();
  static bool IsMobileData();
  static bool IsConnected();
  static Text ConnectionType();  // "WiFi", or the kind of mobile network
};

}  // namespace Veltro
