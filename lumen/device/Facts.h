#pragma once

#include <cstdint>
#include <string>

#include "base/Event.h"
#include "base/Text.h"

namespace Lumen {

// What is known about the device. What it doesn't tell is empty.
class Facts {
 public:
  static const std::string& OperatingSystem();  // with its version
  static const std::string& DeviceModel();
  static void SetDeviceModel(std::string model);  // for tests
  static const std::string& DeviceName();
  static const std::string& UniqueId();  // of device and user; stays the same
  static const std::string& Processor();
  static std::int32_t Memory();  // in megabytes

  // Under which id advertisers know the device, whether they may use it, or what went wrong. False where the
  // system has no such question: then nobody answers.
  static bool RequestAdvertisingIdentifier(const Veltro::Listener<Veltro::Text, bool, Veltro::Text>&) {
    return false;
  }
};

}  // namespace Lumen
