/*
 * Shows campaigns as soon as they are due, and keeps those that can't be shown yet. The full list
 * holds what was added, and two waiting lists hold what found the collection disabled or nobody
 * listening. Enabling the collection, or checking for listeners, empties a waiting list and calls
 * Show again, and an item that still can't be sent comes back through Suspend. Banners also limit
 * how many of a class wait while disabled.
 */
#include "app/liveops/campaigns/CrmImmediateCollections.h"

#include <algorithm>
#include <typeinfo>

#include "app/liveops/campaigns/CrmItem.h"

namespace Veltro {
namespace {

// Compares the dynamic class of the delivery methods, not their Type field.
Ref<CrmItem> FindLike(const std::vector<Ref<CrmItem>>& items, const Ref<CrmItem>& banner) {
  const auto classOf = [](const Ref<CrmItem>& item) -> const std::type_info& {
    return typeid(*item->DeliveryMethod());
  };
  const auto found =
      std::ranges::find_if(items, [&](const Ref<CrmItem>& item) { return classOf(item) == classOf(banner); });
  return found == items.end() ? nullptr : *found;
}

}  // namespace

CrmImmediateCollection::CrmImmediateCollection(const Campaigns::CrmConfiguration& configuration,
                                               Ref<const ITime> time)
    : deferredCall_(configuration.DeferredCall),
      time_(std::move(time)),
      isEnabled_(configuration.IsEnabled) {}

void CrmImmediateCollection::Add(const Ref<CrmItem>& item) {
  // Comes first because Expire below closes the item, which removes it from this collection. Added
  // afterwards, an expired item would stay in the list.
  items_.push_back(item);
  const ICrm& crm = *item->Crm();
  if (crm.Delay < 1) return ShowIfEnabled(item);

  // With a delay of 60, an expiry of 60 is over before the start and one of 61 is not. A missing
  // expiry or one of 0 sets no end.
  const auto endsBeforeItsStart = [&](std::optional<std::int32_t> expiry) {
    return expiry.value_or(0) != 0 && *expiry <= crm.Delay;
  };
  if (endsBeforeItsStart(crm.Expiration) || endsBeforeItsStart(crm.ExpiryInPerUser)) return item->Expire();
  // Such a timer can run for days, so it holds nobody.
  const auto show = [this, late = item->weak_from_this()] {
    if (const Ref<CrmItem> due = late.lock()) ShowIfEnabled(due);
  };
  deferredCall_->Execute(TimeSpan::FromSeconds(crm.Delay), Listener<>(this, show));
}

void CrmImmediateCollection::ShowIfEnabled(const Ref<CrmItem>& item) {
  if (!isEnabled_) {
    SuspendFromAdd(item);
  } else if (item->HasListeners()) {
    item->Show();
  } else {
    itemsWithoutListeners_.push_back(item);
  }
}

void CrmImmediateCollection::Remove(const Ref<CrmItem>& item) {
  // An item can be in the full list and in a waiting list at once. The reference must not point
  // into these vectors, since erasing moves their elements while they are compared with it.
  for (Items* items : {&items_, &suspended_, &itemsWithoutListeners_}) std::erase(*items, item);
}

void CrmImmediateCollection::Discard(const Ref<CrmItem>& item) {
  item->Dispose();
  Remove(item);
}

void CrmImmediateCollection::Suspend(const Ref<CrmItem>& item) {
  (isEnabled_ ? itemsWithoutListeners_ : suspended_).push_back(item);
}

void CrmImmediateCollection::CheckItemsWithoutListeners() {
  // The list is emptied before the loop, because Show can put an item back into it through Suspend
  // and would otherwise change the vector being walked.
  for (const auto& item : std::exchange(itemsWithoutListeners_, {})) item->Show();
}

std::vector<Ref<CrmItem>> CrmImmediateCollection::Clear() {
  suspended_.clear();
  itemsWithoutListeners_.clear();
  // The items are handed over as they are, without being closed.
  return std::exchange(items_, {});
}

void CrmImmediateCollection::SetIsEnabled(bool isEnabled) {
  // Set before the loop, as Show asks the collection again and would suspend every item anew. An
  // item whose deadline is exactly now is still shown.
  isEnabled_ = isEnabled;
  if (!isEnabled) return;
  const DateTime now = Now();
  for (const auto& item : std::exchange(suspended_, {})) {
    item->DeliveryDeadline() < now ? item->Expire() : item->Show();
  }
}

// Of those that have never been shown the newest stays.
void CrmBannersCollection::SuspendFromAdd(const Ref<CrmItem>& item) {
  // A banner that has just come in replaces the one waiting. The base version of Suspend is called
  // by name, as the override below decides the other way round.
  if (const auto older = FindLike(Suspended(), item)) Discard(older);
  CrmImmediateCollection::Suspend(item);
}

void CrmBannersCollection::Suspend(const Ref<CrmItem>& item) {
  // Reached from a banner that was on its way out when the collection was disabled: here the one
  // already waiting stays and the arriving one goes. While enabled, the banner only lacks a
  // listener, and there is no limit per class.
  if (!IsEnabled() && FindLike(Suspended(), item)) return Discard(item);
  CrmImmediateCollection::Suspend(item);
}

Ref<CrmItem> CrmBannersCollection::Find(CrmDeliveryType type) const {
  const auto found = std::ranges::find_if(All(), [&](const Ref<CrmItem>& item) {
    return item->DeliveryMethod()->Type == type && item->ScheduledDeliveryTime() <= Now();
  });
  return found == All().end() ? nullptr : *found;
}

Ref<CrmItem> CrmTilesCollection::TryGetFirstItemLikeOfferId(const Text& text) const {
  if (!text) return nullptr;
  const auto found = std::ranges::find_if(All(), [&](const Ref<CrmItem>& item) {
    // A missing offer id is searched as an empty text.
    return item->Crm()->Delay < 1 && item->OfferId().value_or("").find(*text) != std::string::npos;
  });
  return found == All().end() ? nullptr : *found;
}

}  // namespace Veltro
