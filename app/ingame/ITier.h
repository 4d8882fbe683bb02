#pragma once

#include "contracts/jackpots/JackpotTemplate.h"

namespace Veltro::Jackpots {

// One of the amounts that a jackpot can pay.
class ITier {
 public:
  virtual ~ITier() = default;

  virtual JackpotTemplateType Type() const = 0;
};

}  // namespace Veltro::Jackpots
