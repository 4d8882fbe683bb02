#pragma once

#include "bridges/signin/SocialAccountParser.h"

namespace Veltro::SocialAccount {

// What Facebook's codes mean.
class FacebookError {
 public:
  static constexpr Parser::KnownError FacebookErrorCodeMap[] = {
      {1, NativeErrorType::Unknown},           {2, NativeErrorType::InternalError},
      {4, NativeErrorType::InternalError},     {10, NativeErrorType::InternalError},
      {17, NativeErrorType::InternalError},    {102, NativeErrorType::SignInRequired},
      {190, NativeErrorType::SignInRequired},  {200, NativeErrorType::InternalError},
      {341, NativeErrorType::InternalError},   {506, NativeErrorType::InternalError},
      {2500, NativeErrorType::SignInRequired}, {1609005, NativeErrorType::InternalError},
  };
  static constexpr std::int32_t FacebookOAuthErrorSubCodes[] = {458, 459, 460, 463, 464, 467, 492};

  static NativeErrorType ParseNativePluginError(std::int32_t code) {
    constexpr Parser::KnownError known[] = {{0, NativeErrorType::Cancelled},
                                            {9999, NativeErrorType::SignInRequired}};
    return Parser::FindErrorType(known, code);
  }
  // Of its network; 0 where there is none.
  static NativeErrorType ParseGraphError(std::int32_t code, std::int32_t subCode) {
    if (std::ranges::find(FacebookOAuthErrorSubCodes, subCode) != std::end(FacebookOAuthErrorSubCodes)) {
      return NativeErrorType::SignInRequired;
    }
    if (code >= 200 && code < 300) return NativeErrorType::InternalError;
    return Parser::FindErrorType(FacebookErrorCodeMap, code);
  }
};

}  // namespace Veltro::SocialAccount
