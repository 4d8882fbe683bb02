#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>

namespace Veltro {

// The client platform, as the backend names it.
enum class Platform : std::int32_t { Unknown, IPad, IPhone, Android, Amazon, Invalid };

// The backend that a build talks to.
BOOST_DEFINE_FIXED_ENUM_CLASS(EnvironmentType, std::int32_t, Staging, Uat, Production, Invalid)

// The texts that travel. Invalid has none and throws.
namespace PlatformExtensions {
const std::string& AsString(Platform platform);
}
namespace EnvironmentTypeExtensions {
const std::string& AsString(EnvironmentType environment);
}

}  // namespace Veltro
