#pragma once

#include <cstdint>

#include "base/TextMap.h"

namespace Veltro {

// Facts about the device that the backend and the analytics want. What it doesn't tell is absent.
class IDeviceDataProvider {
 public:
  virtual ~IDeviceDataProvider() = default;

  virtual Text DeviceId() const = 0;
  virtual Text DeviceHighLevel() const = 0;  // the model
  virtual Text DeviceOs() const = 0;
  virtual Text DeviceIdfv() const = 0;
  virtual std::int32_t ScreenWidth() const = 0;
  virtual std::int32_t ScreenHeight() const = 0;
  virtual float AspectRatio() const = 0;
  virtual const TextMap& ToDictionary() const = 0;
  // The token that an older generation of the app has left behind.
  virtual Text GetLegacyToken(std::string_view environment) const = 0;
};

}  // namespace Veltro
