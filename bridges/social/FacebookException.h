/*
 * Describes a failure of the social network by an error kind and two flags, so that handlers
 * needn't read the message.
 */
#pragma once

#include <cstdint>

#include "base/Exception.h"

namespace Veltro {

namespace Facebook {
enum class FacebookError : std::int32_t { Unknown, UserCanceled, OAuthError, PasswordChanged };
}

class FacebookException : public Exception {
 public:
  // The flags aren't derived from the error: passing OAuthError alone leaves IsOAuthException
  // false.
  FacebookException(Facebook::FacebookError error, std::string message, bool isOAuthException = false,
                    bool isUserNotSignedInError = false)
      : Exception(std::move(message)),
        Error(error),
        IsOAuthException(isOAuthException),
        IsUserNotSignedInError(isUserNotSignedInError) {}

  const Facebook::FacebookError Error;
  const bool IsOAuthException;  // the network takes back what it had granted
  const bool IsUserNotSignedInError;
};

}  // namespace Veltro
