#pragma once

#include <boost/describe/enum.hpp>
#include <boost/describe/enum_to_string.hpp>
#include <cstdint>
#include <string>

namespace Veltro {

// Devices on which screens are laid out alike.
enum class DeviceFamily : std::int32_t { Unknown, Tablet, WideTablet, Phone, AndroidWidePhone, IphoneX };
BOOST_DESCRIBE_ENUM(DeviceFamily, Unknown, Tablet, WideTablet, Phone, AndroidWidePhone, IphoneX)
inline std::string ToText(DeviceFamily family) { return boost::describe::enum_to_string(family, ""); }

}  // namespace Veltro
