#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "contracts/accounts/FacebookUser.h"

namespace Veltro {

class FacebookUserUtility {
 public:
  // At most so many characters of the name; three dots at the end stand for the rest.
  static std::string GetDisplayName(std::string_view fullName, std::int32_t characterLimit);
  // The first name within the limit, and the initial of the last one; empty when one of them is missing.
  static std::string GetDisplayName(std::string_view firstName, std::string_view lastName,
                                    std::int32_t characterLimit);
  static std::string GetDisplayName(IFacebookUser& user, std::int32_t characterLimit);
};

}  // namespace Veltro
