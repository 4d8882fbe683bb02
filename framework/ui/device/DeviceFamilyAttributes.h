#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "lumen/scene/Component.h"
#include "lumen/scene/Values.h"

namespace Veltro {

// Something that all devices of a family have in common.
class IDeviceFamilyAttribute {
 public:
  virtual ~IDeviceFamilyAttribute() = default;
  virtual bool DoesMatch() const = 0;  // this device
};

enum class DeviceFamilyPlatform : std::int32_t { Unknown, Ipad, Iphone, Ios, Android, Amazon, All };
BOOST_DESCRIBE_ENUM(DeviceFamilyPlatform, Unknown, Ipad, Iphone, Ios, Android, Amazon, All)

class PlatformAttribute : public Lumen::Component, public IDeviceFamilyAttribute {
 public:
  DeviceFamilyPlatform Platform = DeviceFamilyPlatform::Unknown;

  bool DoesMatch() const override;
};

// In pixels. The range doesn't include its maximum, and goes before the exact size.
class ScreenSizeAttribute : public Lumen::Component, public IDeviceFamilyAttribute {
 public:
  bool UseScreenWidthRange = false;
  std::int32_t ScreenWidthMin = 0;
  std::int32_t ScreenWidthMax = 0;
  bool UseExactScreenSize = false;
  std::int32_t ExactScreenWidth = 0;
  std::int32_t ExactScreenHeight = 0;

  bool DoesMatch() const override;
};

class AspectRatioAttribute : public Lumen::Component, public IDeviceFamilyAttribute {
 public:
  Lumen::Vector2 AspectRatioRange;  // of width to height, without its maximum

  bool DoesMatch() const override;
};

}  // namespace Veltro
