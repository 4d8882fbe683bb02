/*
 * Takes campaigns in, keeps the listeners for each kind and moment, and passes items on to them.
 * OnConfiguration has to run before campaigns are added, since the store exists only from then on,
 * while listeners may come earlier. Show and Remove keep the cache in step with what listeners
 * hear. They and Clear go through Guard, so that one failure doesn't stop the rest.
 */
#include "app/liveops/campaigns/CrmManager.h"

#include <algorithm>

#include "app/liveops/campaigns/CrmItem.h"
#include "app/liveops/campaigns/CrmItemFactory.h"
#include "core/log/Log.h"
#include "core/utilities/Given.h"

namespace Veltro {

CrmManager::CrmManager(Ref<const ITime> time, Ref<ICrmCache> crmCache)
    : time_(Given(std::move(time), "time")), crmCache_(Given(std::move(crmCache), "crmCache")) {}

void CrmManager::OnConfiguration(const Campaigns::CrmConfiguration& configuration) {
  if (!configuration.DeferredCall) throw ArgumentException("Crm deferred call can't be null.");
  // The store's constructor throws on a bad limit or interval. Being built first, it then leaves
  // the manager as it was.
  store_ = MakeRef<CrmStore>(configuration, time_);
  configuration_ = configuration;
  for (const auto& entry : crmCache_->Crms()) {
    const auto& crm = entry->Item1();
    const auto& expiry = crm->ExpiryInPerUser;
    // A banner with 3600 seconds that was shown 20 minutes ago comes back with 40 left; one from
    // two hours ago doesn't.
    if (!expiry || entry->Item2() + TimeSpan::FromSeconds(*expiry) < Now()) continue;
    CrmItemFactory::Create(crm, shared_from_this(), false, entry->Item2());
  }
}

void CrmManager::SetIsEnabled(bool isEnabled) {
  for (ICrmCollection* items : Store().All()) items->SetIsEnabled(isEnabled);
}

void CrmManager::Add(const Ref<ICrm>& crm, bool isTopPriority) {
  if (crm) CrmItemFactory::Create(crm, shared_from_this(), isTopPriority, ShownTimeOf(crm));
}

DateTime CrmManager::NextArrival() {
  // Two campaigns at the same instant get that time and one tick more, so their order can be told.
  return latestArrival_ = std::max(Now(), latestArrival_ + TimeSpan::FromTicks(1));
}

std::optional<DateTime> CrmManager::ShownTimeOf(const Ref<ICrm>& crm) const {
  if (!crmCache_->Exists(crm->OfferId)) return std::nullopt;
  return crmCache_->Get(crm->OfferId)->Item2();
}

void CrmManager::AddListener(CrmMoment moment, const CrmKind& kind, CrmListener listener) {
  listeners_[{moment, kind}].Add(std::move(listener));
  // Only Ready listeners let an item be shown, so only they call for another look at the waiting
  // ones.
  if (moment != CrmMoment::Ready || !IsConfigured()) return;
  for (ICrmCollection* items : Store().All()) items->CheckItemsWithoutListeners();
}

void CrmManager::RemoveListener(CrmMoment moment, const CrmKind& kind, const CrmListener& listener) {
  listeners_[{moment, kind}].Remove(listener);
}

bool CrmManager::HasListenersFor(const CrmKind& kind) const {
  const auto found = listeners_.find({CrmMoment::Ready, kind});
  return found != listeners_.end() && found->second.HasListeners();
}

bool CrmManager::Show(const Ref<CrmItem>& item) {
  const Ref<ICrm>& crm = item->Crm();
  if (item->ShouldCache()) {
    // Stored before the listeners run, as one of them may close the item at once, and storing it
    // later would bring it back into the cache. An earlier time is kept, so a new showing doesn't
    // extend the offer.
    Guard([&] { crmCache_->Store(crm, ShownTimeOf(crm).value_or(item->DueTime())); });
  }
  return Guard([&] {
    listeners_[{CrmMoment::Ready, item->Kind()}].Raise(item);
    listeners_[{CrmMoment::HandedOver, item->Kind()}].Raise(item);
  });
}

void CrmManager::Remove(const Ref<CrmItem>& item) {
  if (item->ShouldCache()) Guard([&] { crmCache_->Remove(item->Crm()); });
  Guard([&] { listeners_[{CrmMoment::Removing, item->Kind()}].Raise(item); });
}

void CrmManager::Clear() {
  Guard([&] { crmCache_->Clear(); });
  if (!IsConfigured()) return;
  for (ICrmCollection* items : Store().All()) {
    for (const auto& item : items->Clear()) {
      // By the time the listeners hear of it, the item is disposed of and its collection empty.
      item->Dispose();
      Guard([&] { listeners_[{CrmMoment::Removing, item->Kind()}].Raise(item); });
    }
  }
}

template <class Call>
bool CrmManager::Guard(const Call& call) const {
  try {
    call();
    return true;
  } catch (...) {
    const Failure why = CurrentFailure();
    Log::Warn(this, "A campaign could not be handed on: {0}", why);
    InvocationError.Raise(why);
    return false;
  }
}

}  // namespace Veltro
