#pragma once

#include "framework/errors/Error.h"

namespace Veltro {

class ClubsError final : public Error {
 public:
  using Error::Error;
  Ref<Error> Clone() const override { return CloneAs<ClubsError>(); }

  // The player's club couldn't be loaded.
  static inline const Ref<const Error> UserKickedOutOfClub = MakeRef<ClubsError>("ERROR_OUT_OF_CLUB");
};

}  // namespace Veltro
