#pragma once

#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {

// Asks an Android device once for everything. What it can't be asked throws a Lumen::JavaException.
class DeviceDataProvider final : public IDeviceDataProvider {
 public:
  DeviceDataProvider();

  Text DeviceId() const override { return facts_.Get("device_id"); }
  Text ThirdDeviceId() const { return facts_.Get("device_id_three"); }
  Text AndroidId() const { return facts_.Get("android_id"); }
  Text DeviceIdfv() const override { return {}; }
  Text DeviceOs() const override { return facts_.Get("device_os"); }
  Text DeviceOsVersion() const { return facts_.Get("device_os_version"); }
  Text DeviceHighLevel() const override { return facts_.Get("device_high_level"); }
  Text ApiLevel() const { return facts_.Get("api_level"); }
  Text SystemLanguage() const { return facts_.Get("system_language"); }

  Text Board() const { return facts_.Get("board"); }
  Text Brand() const { return facts_.Get("brand"); }
  Text CpuAbi() const { return facts_.Get("cpu_abi"); }
  Text Device() const { return facts_.Get("device"); }
  Text Manufacturer() const { return facts_.Get("manufacturer"); }
  Text Product() const { return facts_.Get("product"); }

  Text ScreenSize() const { return facts_.Get("screen_size"); }
  std::int32_t ScreenWidth() const override { return screenWidth_; }
  std::int32_t ScreenHeight() const override { return screenHeight_; }
  float AspectRatio() const override {
    return static_cast<float>(screenWidth_) / static_cast<float>(screenHeight_);
  }

  const TextMap& ToDictionary() const override { return facts_; }
  Text GetLegacyToken(std::string_view environment) const override;

 private:
  std::int32_t screenWidth_ = 0;
  std::int32_t screenHeight_ = 0;
  TextMap facts_;
  mutable Text legacyToken_;  // once it was asked for
};

}  // namespace Veltro
