/*
 * Holds the one shared, constant error that the preloader shows when the session is refused
 * because the account's token isn't accepted.
 */
#pragma once

#include "framework/errors/Error.h"

namespace Veltro {

// Of the start of the app.
class ApplicationPreloaderError final : public Error {
 public:
  using Error::Error;
  Ref<Error> Clone() const override { return CloneAs<ApplicationPreloaderError>(); }

  static inline const Ref<const Error> StartupUnableToLocateAccountError =
      MakeRef<ApplicationPreloaderError>("ERROR_APPLICATION_STARTUP_UNABLE_TO_LOCATE_ACCOUNT");
};

}  // namespace Veltro
