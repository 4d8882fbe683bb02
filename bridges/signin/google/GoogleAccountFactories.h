/*
 * Declares for each mobile platform the factory that turns the JSON text of a sign-in plug-in into
 * an account, an error or a status object.
 */
#pragma once

#include "bridges/signin/ISocialAccountNativeBridge.h"

namespace Veltro {
namespace Android {

class GoogleAccountFactory final : public ISocialAccountObjectFactory {
 public:
  Ref<INativeSocialAccount> CreateAccount(const Text& json) const override;
  Ref<ISocialAccountNativeError> CreateError(const Text& json) const override;
  Ref<ISocialAccountStatus> CreateAccountStatus(const Text& json) const override;
};

}  // namespace Android

namespace Ios {

struct GoogleAccount : NativeSocialAccount {
  // Starts as false, so a new account counts as signed out until the flag is set.
  bool IsSignedIn = false;  // the plug-in still knows the account when its sign-in has ended
};

class GoogleAccountFactory final : public ISocialAccountObjectFactory {
 public:
  // Const, like its two neighbours, and the class adds no fields, so a result depends on nothing
  // kept from an earlier call.
  Ref<INativeSocialAccount> CreateAccount(const Text& json) const override;
  Ref<ISocialAccountNativeError> CreateError(const Text& json) const override;
  Ref<ISocialAccountStatus> CreateAccountStatus(const Text& json) const override;
};

}  // namespace Ios
}  // namespace Veltro
