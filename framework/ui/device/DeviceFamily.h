#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

namespace Veltro {

// Devices on which screens are laid out alike.
enum class DeviceFamily : std::int32_t { Unknown, Tablet, WideTablet, Phone, AndroidWidePhone, IphoneX };
BOOST_DESCRIBE_ENUM(DeviceFamily, Unknown, Tablet, WideTablet, Phone, AndroidWidePhone, IphoneX)

}  // namespace Veltro
