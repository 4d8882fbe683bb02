/*
 * Declares the timed items a player owns, the manager that holds them by id and the service that
 * feeds it. Records flow from the router through the manager into the items, and each level tells
 * of changes by its own events. An item and its timers live as long as someone holds the item,
 * which may be longer than the manager keeps it.
 */
#pragma once

#include <map>

#include "base/Event.h"
#include "contracts/rewards/RecurringReward.h"
#include "core/threads/IDeferredCall.h"
#include "core/utilities/Time.h"

namespace Veltro {

class IDataRouterService;
class IUserService;

namespace Inventory {

// Something that the player has bought and that pays again and again until a date.
class Item : public Tracked {
 public:
  Item(Ref<ITime> time, Ref<IDeferredCallFactory> calls) : time_(std::move(time)), calls_(std::move(calls)) {}
  // Stops both timers.
  ~Item();

  Event<> Updated;
  // Raised when the time told by the record has run out, or during the update if that time is
  // zero.
  Event<> NextRewardReached;

 protected:
  // Times only what has changed.
  void Schedule(DateTime date, Event<>& dateReached, std::optional<TimeSpan> timeToNextReward);

 private:
  void ScheduleDate(Event<>& dateReached);
  // Replaces the timer, so at most one runs for each of the two events.
  void CallIn(Ref<IDeferredCall>& timer, TimeSpan delay, Event<>& event);

  const Ref<ITime> time_;
  const Ref<IDeferredCallFactory> calls_;
  // Empty until the first record, so the first date always counts as new.
  std::optional<DateTime> date_;
  // Compared as a span, not as a moment: if the next record again says three hours, the running
  // timer isn't restarted.
  std::optional<TimeSpan> timeToNextReward_;
  Ref<IDeferredCall> dateTimer_;
  Ref<IDeferredCall> nextRewardTimer_;
};

class DripPackage final : public Item {
 public:
  using Item::Item;
  // Can be raised from within Update, ahead of Updated, when the expiry date is today.
  Event<> Expired;

  // Needs a record, so it may be called only after the first Update.
  std::int32_t UserRecurringRewardId() const { return record_->UserRecurringRewardId; }
  void Update(const Ref<Veltro::IDripPackage>& record);

 private:
  Ref<Veltro::IDripPackage> record_;
};
using IDripPackage = DripPackage;

class Subscription final : public Item {
 public:
  using Item::Item;
  // Follows the same rule as a package's expiry, counted in whole days.
  Event<> NextBillingDateReached;

  std::int32_t UserSubscriptionId() const { return record_->UserSubscriptionId; }
  void Update(const Ref<DataContracts::ISubscription>& record);

 private:
  Ref<DataContracts::ISubscription> record_;
};
using ISubscription = Subscription;

}  // namespace Inventory

// What the player has of both kinds. Each list of records is complete: what it lacks is gone.
class InventoryManager {
 public:
  InventoryManager(Ref<ITime> time, Ref<IDeferredCallFactory> calls)
      : time_(std::move(time)), calls_(std::move(calls)) {}

  Event<> Updated;
  // Each is raised once per list with all items concerned, and not at all when there are none.
  Event<List<Ref<Inventory::IDripPackage>>> DripPackagesAdded, DripPackagesRemoved;
  Event<List<Ref<Inventory::ISubscription>>> SubscriptionsAdded, SubscriptionsRemoved;

  void Update(const List<Ref<IDripPackage>>& records);
  void Update(const List<Ref<DataContracts::ISubscription>>& records);
  void Clear();

 private:
  template <class T>
  using Items = std::map<std::int32_t, Ref<T>>;

  // The member pointer says which field of the record is its id, so one method serves both kinds.
  template <class T, class Record>
  void Take(const List<Ref<const Record>>& records, std::int32_t Record::*id, Items<T>& items,
            const Event<List<Ref<T>>>& added, const Event<List<Ref<T>>>& removed);

  const Ref<ITime> time_;
  const Ref<IDeferredCallFactory> calls_;
  // Kept apart because the ids of the two kinds may coincide.
  Items<Inventory::Subscription> subscriptions_;
  Items<Inventory::DripPackage> dripPackages_;
};

class IInventoryService {
 public:
  virtual ~IInventoryService() = default;
};

// Brings the backend's lists to the manager.
class InventoryService final : public Tracked, public IInventoryService {
 public:
  InventoryService(Ref<InventoryManager> model, const Ref<IDataRouterService>& router,
                   const Ref<IUserService>& user);

 private:
  // Shared, so others can listen to the same manager that the service fills.
  const Ref<InventoryManager> model_;
};

}  // namespace Veltro
