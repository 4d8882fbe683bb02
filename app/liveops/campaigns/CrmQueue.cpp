/*
 * Lets campaigns wait in order and shows one at a time. ShowNext picks the first item that is due
 * and has listeners, and is called whenever the way may be free: on an arrival, on enabling, after
 * a suspension and by the timer. The chosen item stays in current_ until Remove, Suspend or Clear
 * frees it, and after Remove a pause of the interval comes first. A single timer serves both that
 * pause and the wait for the next due time.
 */
#include "app/liveops/campaigns/CrmQueue.h"

#include <algorithm>

#include "app/liveops/campaigns/CrmItem.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

std::int32_t LimitOf(const Campaigns::CrmConfiguration& configuration) {
  if (configuration.QueueLimit >= 1) return configuration.QueueLimit;
  throw ArgumentException("Crm queue limit should be greater than zero.");
}

std::int32_t IntervalOf(const Campaigns::CrmConfiguration& configuration) {
  if (configuration.Interval >= 0) return configuration.Interval;
  throw ArgumentException("Crm queue interval time should not be less than zero.");
}

}  // namespace

CrmQueue::CrmQueue(const Campaigns::CrmConfiguration& configuration, Ref<const ITime> time)
    : limit_(static_cast<std::size_t>(LimitOf(configuration))),
      interval_(TimeSpan::FromSeconds(IntervalOf(configuration))),
      deferredCall_(configuration.DeferredCall),
      time_(std::move(time)),
      isEnabled_(configuration.IsEnabled) {}

void CrmQueue::Add(const Ref<CrmItem>& item) {
  Log::Debug(this, "Queueing crm, offer ID: {0}", item->OfferId());
  const auto goesBefore = [](const Ref<CrmItem>& a, const Ref<CrmItem>& b) { return a->GoesBefore(*b); };
  // Goes behind items of equal rank, so those keep the order of their arrival.
  queue_.insert(std::ranges::upper_bound(queue_, item, goesBefore), item);
  Items stale;
  if (queue_.size() > limit_) stale = TakeStaleItems(time_->Now());
  if (queue_.size() > limit_) queue_.resize(limit_);
  for (const auto& old : stale) old->Expire();
  ShowNext();
}

void CrmQueue::Remove(const Ref<CrmItem>& item) {
  std::erase(queue_, item);
  if (current_ != item) return;
  current_ = nullptr;
  isPausing_ = true;
  TryAgainAfter(interval_);
}

void CrmQueue::Suspend(const Ref<CrmItem>& item) {
  if (current_ != item) return;
  current_ = nullptr;
  ShowNext();
}

std::vector<Ref<CrmItem>> CrmQueue::Clear() {
  Items all = std::exchange(queue_, {});
  const auto current = std::exchange(current_, nullptr);
  // ShowNext leaves the current item in the queue, so it is added only if it is missing there and
  // never returned twice.
  if (current && std::ranges::find(all, current) == all.end()) all.push_back(current);
  return all;
}

void CrmQueue::SetIsEnabled(bool isEnabled) {
  isEnabled_ = isEnabled;
  if (isEnabled) ShowNext();
}

void CrmQueue::ShowNext() {
  if (current_ || isPausing_) return;
  const DateTime now = time_->Now();
  const Items stale = TakeStaleItems(now);

  std::optional<DateTime> soonest;
  for (const auto& item : queue_) {
    const DateTime due = item->ScheduledDeliveryTime();
    if (due > now) {
      soonest = std::min(soonest.value_or(due), due);
    } else if (item->HasListeners()) {
      if (isEnabled_) current_ = item;
      // No timer is needed once an item can be shown: Remove or SetIsEnabled will lead to another
      // look.
      soonest.reset();
      break;
    }
  }
  // Kept aside because Expire may come back to the queue and change current_.
  const auto next = current_;
  if (soonest) TryAgainAfter(*soonest - now);

  for (const auto& item : stale) item->Expire();
  if (next) next->Show();
}

CrmQueue::Items CrmQueue::TakeStaleItems(DateTime now) {
  Items stale;
  std::erase_if(queue_, [&](const Ref<CrmItem>& item) {
    // The current item has already been chosen for showing, so its deadline no longer counts.
    const bool isStale = item != current_ && item->DeliveryDeadline() < now;
    if (isStale) stale.push_back(item);
    return isStale;
  });
  return stale;
}

void CrmQueue::TryAgainAfter(TimeSpan wait) {
  StopTimer(timer_);
  const auto tryAgain = [this] {
    isPausing_ = false;
    ShowNext();
  };
  timer_ = deferredCall_->Execute(wait, Listener<>(this, tryAgain));
}

}  // namespace Veltro
