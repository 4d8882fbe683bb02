#pragma once

#include "app/popups/BaseHandler.h"
#include "contracts/bonuses/UnscheduledBonus.h"

namespace Veltro {

// What the club's home lists.
using AbstractHandler = BaseHandler;

// The bonus for taking part has just been collected.
class ClubParticipationHandler final : public BaseHandlerOf<Ref<IClubParticipationBonus>> {
 public:
  using BaseHandlerOf::BaseHandlerOf;
  bool Handle() override;
};

}  // namespace Veltro
