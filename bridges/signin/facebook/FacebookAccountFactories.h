#pragma once

#include "bridges/signin/ISocialAccountNativeBridge.h"

namespace Veltro {
namespace Android {

class FacebookAccountFactory final : public ISocialAccountObjectFactory {
 public:
  static constexpr std::string_view FacebookOAuthException = "OAuthException";
  static constexpr std::string_view FacebookNativePluginException = "NativePluginException";

  Ref<INativeSocialAccount> CreateAccount(const Text& json) const override;
  Ref<ISocialAccountNativeError> CreateError(const Text& json) const override;
  Ref<ISocialAccountStatus> CreateAccountStatus(const Text& json) const override;
};

}  // namespace Android

namespace Ios {

class FacebookAccountFactory final : public ISocialAccountObjectFactory {
 public:
  static constexpr std::string_view FacebookCoreErrorDomain = "com.facebook.sdk.core";
  static constexpr std::string_view FacebookLoginErrorDomain = "com.facebook.sdk.login";
  static constexpr std::string_view KelvaneErrorDomain = "com.kelvane.facebook";
  static constexpr std::string_view FacebookErrorCodeKey =
      "com.facebook.sdk:FBSDKGraphRequestErrorGraphErrorCodeKey";
  static constexpr std::string_view FacebookErrorSubCodeKey =
      "com.facebook.sdk:FBSDKGraphRequestErrorGraphErrorSubcodeKey";
  static constexpr std::string_view FacebookGraphRequestErrorJsonKey =
      "com.facebook.sdk:FBSDKGraphRequestErrorParsedJSONResponseKey";

  Ref<INativeSocialAccount> CreateAccount(const Text& json) const override;
  Ref<ISocialAccountNativeError> CreateError(const Text& json) const override;
  Ref<ISocialAccountStatus> CreateAccountStatus(const Text& json) const override;
};

}  // namespace Ios
}  // namespace Veltro
