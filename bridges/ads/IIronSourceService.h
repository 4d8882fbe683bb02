#pragma once

#include "base/Event.h"
#include "contracts/store/Payments.h"

namespace Veltro {

// Shows adverts that the player is paid for.
class IIronSourceService {
 public:
  virtual ~IIronSourceService() = default;

  Event<List<Ref<IPaymentTransaction>>> CompletedAdReward;

  virtual void SetConsent(bool consent) = 0;  // to adverts that are chosen for the player
};

}  // namespace Veltro
