/*
 * Keeps the player's drip packages and subscriptions in step with the backend's lists and times
 * their dates and rewards. InventoryService passes each published list to InventoryManager, whose
 * Take updates, adds and removes items by id. Each item then restarts only those timers whose
 * values have changed. A change of user empties the manager.
 */
#include "app/economy/rewards/Inventory.h"

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"

namespace Veltro {

// The timers' actions refer to events that are members of the item, so none may run after it is
// gone.
Inventory::Item::~Item() {
  StopTimer(dateTimer_);
  StopTimer(nextRewardTimer_);
}

void Inventory::Item::Schedule(DateTime date, Event<>& dateReached,
                               std::optional<TimeSpan> timeToNextReward) {
  // Both values are stored before any event is raised, since a delay of zero raises one at once.
  const bool hasNewDate = std::exchange(date_, date) != date;
  const bool hasNewTime = std::exchange(timeToNextReward_, timeToNextReward) != timeToNextReward;
  if (hasNewDate) ScheduleDate(dateReached);
  if (timeToNextReward && hasNewTime) CallIn(nextRewardTimer_, *timeToNextReward, NextRewardReached);
}

// Whole days from now on. A date that has passed changes nothing.
void Inventory::Item::ScheduleDate(Event<>& dateReached) {
  // Counts from date to date, without the time of day: at 15:00 on the 10th, a date on the 12th at
  // 09:00 gives two days, and the timer ends on the 12th at 15:00. For today the difference is
  // zero and the event is raised directly.
  const TimeSpan days = date_->Date() - time_->Now().Date();
  if (days >= TimeSpan{}) CallIn(dateTimer_, days, dateReached);
}

void Inventory::Item::CallIn(Ref<IDeferredCall>& timer, TimeSpan delay, Event<>& event) {
  StopTimer(timer);
  if (delay == TimeSpan{}) return event.Raise();
  timer = calls_->Execute(delay, [&event] { event.Raise(); });
}

void Inventory::DripPackage::Update(const Ref<Veltro::IDripPackage>& record) {
  // Stored first, so listeners of the events below already see the new record.
  record_ = record;
  Schedule(record->ExpiryDate, Expired, record->TimeToNextReward);
  Updated.Raise();
}

void Inventory::Subscription::Update(const Ref<DataContracts::ISubscription>& record) {
  record_ = record;
  Schedule(record->NextBillingDate, NextBillingDateReached, record->TimeToNextReward);
  Updated.Raise();
}

void InventoryManager::Update(const List<Ref<IDripPackage>>& records) {
  Take(records, &DripPackage::UserRecurringRewardId, dripPackages_, DripPackagesAdded, DripPackagesRemoved);
}

void InventoryManager::Update(const List<Ref<DataContracts::ISubscription>>& records) {
  Take(records, &DataContracts::Subscription::UserSubscriptionId, subscriptions_, SubscriptionsAdded,
       SubscriptionsRemoved);
}

// Starts by taking every known item for stale and clears those that a record mentions. With items
// 1 and 2 and records 1 and 3, item 1 is updated, 3 is added and 2 is removed.
template <class T, class Record>
void InventoryManager::Take(const List<Ref<const Record>>& records, std::int32_t Record::*id, Items<T>& items,
                            const Event<List<Ref<T>>>& added, const Event<List<Ref<T>>>& removed) {
  // A null list says nothing and changes nothing, whereas an empty one removes every item.
  if (!records) return;
  Items<T> stale = items;
  std::vector<Ref<T>> fresh;
  bool hasAny = false;
  for (const auto& record : *records) {
    if (!record) continue;
    hasAny = true;
    Ref<T>& item = items[(*record).*id];
    if (!item) fresh.push_back(item = MakeRef<T>(time_, calls_));
    // A listener may clear the manager during the update, which would destroy the item and leave
    // the reference into the map dangling.
    const Ref<T> updated = item;  // whatever its listeners do
    updated->Update(record);
    stale.erase((*record).*id);
  }
  std::vector<Ref<T>> gone;
  for (const auto& [key, item] : stale) {
    items.erase(key);
    gone.push_back(item);
  }
  // Raised after the map is complete, so listeners find the final set. A list without records
  // raises only the removal.
  if (hasAny) Updated.Raise();
  if (!fresh.empty()) added.Raise(MakeList(std::move(fresh)));
  if (!gone.empty()) removed.Raise(MakeList(std::move(gone)));
}

// Raises no removal events; items that nobody else holds end here, and their timers with them.
void InventoryManager::Clear() {
  subscriptions_.clear();
  dripPackages_.clear();
}

InventoryService::InventoryService(Ref<InventoryManager> model, const Ref<IDataRouterService>& router,
                                   const Ref<IUserService>& user)
    : model_(std::move(model)) {
  router->Subscribe<Sequence<IDripPackage>>(
      this, [this](const List<Ref<IDripPackage>>& packages) { model_->Update(packages); });
  router->Subscribe<Sequence<DataContracts::ISubscription>>(
      this, [this](const List<Ref<DataContracts::ISubscription>>& subscriptions) {
        model_->Update(subscriptions);
      });
  user->UserChanged.Add(this, [this](const Ref<IPlayer>&) { model_->Clear(); });
}

}  // namespace Veltro
