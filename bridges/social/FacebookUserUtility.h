#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Veltro {

class FacebookUserUtility {
 public:
  // At most so many characters of the name; three dots at the end stand for the rest.
  static std::string GetDisplayName(std::string_view fullName, std::int32_t characterLimit);
};

}  // namespace Veltro
