#pragma once

#include <cstdint>

#include "base/Exception.h"

namespace Veltro {

namespace Facebook {
enum class FacebookError : std::int32_t { Unknown, UserCanceled, OAuthError, PasswordChanged };
}

class FacebookException : public Exception {
 public:
  FacebookException(Facebook::FacebookError error, std::string message)
      : Exception(std::move(message)), Error(error) {}

  const Facebook::FacebookError Error;
};

}  // namespace Veltro
