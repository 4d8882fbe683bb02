#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "base/Exception.h"
#include "base/Format.h"
#include "base/Redact.h"
#include "base/Text.h"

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
BOOST_DESCRIBE_ENUM(NativeErrorType, Unknown, Cancelled, SignInCurrentlyInProgress, SignInFailed,
                    SignInRequired, InvalidAccount, NoNetwork, Timeout, InternalError, Unsupported,
                    NotHandled)

// What went wrong at the provider of an account. A Ref of it is the Failure that promises pass on, so
// whoever wants to know its type asks for it.
class SocialAccountError final : public Exception {
 public:
  SocialAccountError(Text message, std::int32_t code, NativeErrorType type, std::string json,
                     Failure inner = {})
      : Exception(std::move(message), std::move(inner)), Code(code), Type(type), Json(Redact(json)) {}

  // What reading a provider's answer has thrown.
  static Ref<const SocialAccountError> From(const Failure& thrown) {
    if (const auto error = dynamic_pointer_cast<const SocialAccountError>(thrown)) return error;
    return MakeRef<const SocialAccountError>(thrown->what(), 0, NativeErrorType::InternalError, "", thrown);
  }

  const std::int32_t Code;  // the platform's, 0 when there is none
  const NativeErrorType Type;
  const std::string Json;  // as the provider told it, without secrets; empty where it told nothing
};
using ISocialAccountNativeError = const SocialAccountError;

// For log and analytics.
inline std::string ToText(ISocialAccountNativeError& error) {
  return error.Json.empty() ? Format("{0} ({1})", error.what(), error.Code) : error.Json;
}

}  // namespace Veltro
