/*
 * Remembers offers until a purchase closes them or a cancellation forgets them; both first take
 * the offers of that type out of the list under the lock, and let go of it before anything is
 * closed.
 */
#include "app/liveops/campaigns/CrmOfferConsumerExtension.h"

#include "app/liveops/campaigns/CrmItem.h"

namespace Veltro {

void CrmOfferConsumerExtension::WaitForConsumption(const Ref<ICrmItem>& item) {
  const Text offerId = item->OfferId();
  if (offerId.value_or("").empty()) return;
  const std::scoped_lock lock(mutex_);
  std::erase_if(waiting_, [&](const Ref<ICrmItem>& other) { return other->OfferId() == offerId; });
  waiting_.push_back(item);
}

Ref<Promise<>> CrmOfferConsumerExtension::ConsumeOffer(CrmDeliveryType type) {
  Ref<Promise<>> last;
  for (const auto& offer : TakeWaiting(type)) {
    if (const auto item = dynamic_pointer_cast<CrmItem>(offer)) last = item->ForcedClosed();
  }
  return last;
}

std::vector<Ref<ICrmItem>> CrmOfferConsumerExtension::TakeWaiting(CrmDeliveryType type) {
  const std::scoped_lock lock(mutex_);
  // Keeps the order within both parts, so offers close in the order they came and the last one
  // gives the promise.
  const auto others = std::ranges::stable_partition(
      waiting_, [type](const Ref<ICrmItem>& item) { return item->DeliveryMethod()->Type != type; });
  std::vector<Ref<ICrmItem>> taken(others.begin(), others.end());
  waiting_.erase(others.begin(), others.end());
  return taken;
}

}  // namespace Veltro
