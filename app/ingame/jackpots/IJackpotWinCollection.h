#pragma once

#include "app/ingame/jackpots/IJackpotWins.h"

namespace Veltro {

class IJackpotWinCollection : public IJackpotWins {
 public:
  virtual void ConsumeWin(const Ref<IJackpotWin>& win) = 0;  // one that isn't there changes nothing
};

}  // namespace Veltro
