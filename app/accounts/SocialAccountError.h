/*
 * Carries a provider's failure as one exception with a kind, a readable message and the provider's
 * JSON. The kind can be turned into its name for texts and logs.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <boost/describe/enum_to_string.hpp>
#include <cstdint>

#include "base/Exception.h"

namespace Veltro {

enum class NativeErrorType : std::int32_t {
  Unknown,
  Cancelled,
  SignInCurrentlyInProgress,
  SignInFailed,
  SignInRequired,
  InvalidAccount,
  NoNetwork,
  Timeout,
  InternalError,
  Unsupported,
  NotHandled
};
// Must list the same names as the enum: a value left out here still compiles, but ToText then
// gives "" for it.
BOOST_DESCRIBE_ENUM(NativeErrorType, Unknown, Cancelled, SignInCurrentlyInProgress, SignInFailed,
                    SignInRequired, InvalidAccount, NoNetwork, Timeout, InternalError, Unsupported,
                    NotHandled)
inline std::string ToText(NativeErrorType type) { return boost::describe::enum_to_string(type, ""); }

// What went wrong at the provider of an account.
class SocialAccountError : public Exception {
 public:
  SocialAccountError(NativeErrorType type, std::string json, std::string message)
      : Exception(std::move(message)), Type(type), Json(std::move(json)) {}

  // Both fields are const, so an error can't change once it is made.
  const NativeErrorType Type;
  const std::string Json;  // as the provider told it
};
using ISocialAccountNativeError = const SocialAccountError;

}  // namespace Veltro
