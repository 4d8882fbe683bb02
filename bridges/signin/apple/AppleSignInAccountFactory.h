#pragma once

#include "bridges/signin/ISocialAccountNativeBridge.h"

namespace Veltro {

class AppleSignInAccountFactory final : public ISocialAccountObjectFactory {
 public:
  static constexpr std::string_view UserIdentifierKey = "user";
  static constexpr std::string_view isSignedInKey = "isSignedIn";
  static constexpr std::string_view AuthorizationErrorDomain =
      "com.apple.AuthenticationServices.AuthorizationError";
  static constexpr std::string_view SignInErrorDomain = "com.kelvane.signinwithapple";

  Ref<INativeSocialAccount> CreateAccount(const Text& json) const override;
  Ref<ISocialAccountNativeError> CreateError(const Text& json) const override;
  Ref<ISocialAccountStatus> CreateAccountStatus(const Text& json) const override;
  // Why the plug-in can't be initialised.
  Ref<ISocialAccountNativeError> CreateInitError(const Text& json) const;
};

}  // namespace Veltro
