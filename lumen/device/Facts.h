#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>
#include <string_view>

#include "base/Event.h"
#include "base/Text.h"

namespace Lumen {

BOOST_DEFINE_FIXED_ENUM_CLASS(BatteryStatus, std::int32_t, Unknown, Charging, Discharging, NotCharging, Full)

// What is known about the device. What it doesn't tell is empty.
class Facts {
 public:
  static const std::string& OperatingSystem();  // with its version
  static const std::string& DeviceModel();
  static void SetDeviceModel(std::string model);  // for tests
  static const std::string& DeviceName();
  static const std::string& UniqueId();  // of device and user; stays the same
  static const std::string& Processor();
  static std::int32_t ProcessorFrequency();  // in megahertz; -1: it isn't told
  static std::int32_t Memory();              // in megabytes
  static std::string Address();              // the first one that its own name leads to

  // From 0 to 1; -1: there is none, or it can't be read. The system is asked once a second.
  static float BatteryLevel();
  static BatteryStatus BatteryState();
  static void SetBattery(float level, BatteryStatus state);  // for tests

  // All that developers ask about device, screen and app, as text under a label: "Max Texture Size", "Safe
  // Area", "Target Framerate". What the machine can't tell is "-1", "False" or empty; an unknown label
  // throws.
  static std::string Find(std::string_view label);

  // Under which id advertisers know the device, whether they may use it, or what went wrong. False where the
  // system has no such question: then nobody answers.
  static bool RequestAdvertisingIdentifier(const Veltro::Listener<Veltro::Text, bool, Veltro::Text>&) {
    return false;
  }
};

}  // namespace Lumen
