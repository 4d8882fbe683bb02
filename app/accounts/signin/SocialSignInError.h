/*
 * Gives failed sign-ins and failed migrations an error type of their own, with one shared constant
 * for each.
 */
#pragma once

#include "framework/errors/Error.h"

namespace Veltro {

class SocialSignInError final : public Error {
 public:
  using Error::Error;
  // Keeps the copy a SocialSignInError, where copying through the base would lose the type.
  Ref<Error> Clone() const override { return CloneAs<SocialSignInError>(); }

  static inline const Ref<const Error> SocialSignInFailed =
      MakeRef<SocialSignInError>("ERROR_SOCIAL_SIGN_IN_FAILED");
  static inline const Ref<const Error> SocialSignInMigrationFailed =
      MakeRef<SocialSignInError>("ERROR_SOCIAL_SIGN_IN_MIGRATION_FAILED");
};

}  // namespace Veltro
