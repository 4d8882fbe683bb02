#pragma once

#include <mutex>
#include <vector>

#include "app/liveops/campaigns/ICrmItem.h"
#include "contracts/campaigns/CrmDeliveryMethod.h"

namespace Veltro {

// Offers that end once the player has bought something.
class CrmOfferConsumerExtension {
 public:
  void WaitForConsumption(const Ref<ICrmItem>& item);  // in place of an earlier one with the same offer
  void CancelWaiting(CrmDeliveryType type) { TakeWaiting(type); }
  // Closes those of that type. The promise is that of the last one, or none when there was none.
  Ref<Promise<>> ConsumeOffer(CrmDeliveryType type);

 private:
  std::vector<Ref<ICrmItem>> TakeWaiting(CrmDeliveryType type);

  std::mutex mutex_;  // free while offers are closed, since their listeners come back here
  std::vector<Ref<ICrmItem>> waiting_;
};

}  // namespace Veltro
