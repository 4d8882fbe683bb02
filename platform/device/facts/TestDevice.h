#pragma once

#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {

// A device that tells what a test wants.
struct TestDevice final : IDeviceDataProvider {
  explicit TestDevice(Text model = {}, float ratio = 1) : Model(std::move(model)), Ratio(ratio) {}

  Text DeviceId() const override { return Id; }
  Text DeviceHighLevel() const override { return Model; }
  Text DeviceOs() const override { return {}; }
  Text DeviceIdfv() const override { return Idfv; }
  std::int32_t ScreenWidth() const override { return Width; }
  std::int32_t ScreenHeight() const override { return Height; }
  float AspectRatio() const override { return Ratio; }
  const TextMap& ToDictionary() const override { return Facts; }
  Text GetLegacyToken(std::string_view) const override { return LegacyToken; }

  Text Model;
  float Ratio;
  Text Id;
  Text Idfv;
  std::int32_t Width = 0;
  std::int32_t Height = 0;
  TextMap Facts;
  Text LegacyToken;
};

}  // namespace Veltro
