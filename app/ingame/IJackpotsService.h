/*
 * Gives read access to a user's jackpot wins as one collection.
 */
#pragma once

#include "base/Ref.h"

namespace Veltro {

class IJackpotWinCollection;

class IJackpotsService {
 public:
  virtual ~IJackpotsService() = default;

  virtual Ref<IJackpotWinCollection> UserWins() const = 0;
};

}  // namespace Veltro
