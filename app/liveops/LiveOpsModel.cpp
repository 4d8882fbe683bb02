/*
 * Keeps the queue of waiting items and announces the oldest. Queueing subscribes to the item's
 * trigger, and triggering or clearing ends that subscription, so an item that has left no longer
 * reaches the queue.
 */
#include "app/liveops/LiveOpsModel.h"

#include <algorithm>
#include <stdexcept>

#include "lumen/scene/Frames.h"
#include "platform/device/facts/DeviceOwner.h"

namespace Veltro {

void LiveOpsModel::Initialize() {
  DeviceOwner::Changed.Add(this, [this](const auto&...) { Clear(); });
}

Ref<ILiveOpsItem> LiveOpsModel::GetPendingItem() const {
  if (pendingItems_.empty()) throw std::out_of_range("No live-ops item is pending");
  return pendingItems_.front();
}

void LiveOpsModel::QueueItem(const Ref<ILiveOpsItem>& item) {
  item->OnTriggered.Add(this, &LiveOpsModel::WhenTriggered);
  pendingItems_.push_back(item);
  // Announces just when the queue was empty before; later items wait for a trigger.
  if (pendingItems_.size() == 1) PendingItem.Raise();
}

void LiveOpsModel::WhenTriggered(const Ref<ILiveOpsItem>& item) {
  item->OnTriggered.Remove(this, &LiveOpsModel::WhenTriggered);
  const auto found = std::ranges::find(pendingItems_, item);
  if (found != pendingItems_.end()) pendingItems_.erase(found);
  // Also raised when an item further back has left, so the same oldest item can be announced
  // twice.
  if (HasPendingItem()) PendingItem.Raise();
}

std::vector<Ref<ILiveOpsItem>> LiveOpsModel::Clear() {
  auto items = std::exchange(pendingItems_, {});
  for (const auto& item : items) item->OnTriggered.Remove(this, &LiveOpsModel::WhenTriggered);
  return items;
}

void PallowLiveOpsModel::Reset() {
  // The queue is emptied before the first Closed, so an item queued again by that call stays in
  // the new queue. Attempt keeps a failing item from stopping the rest.
  for (const auto& item : Clear()) {
    if (item->State() == LiveOpsItemState::Shown) continue;
    Lumen::Frames::Attempt(this, [&] { item->Closed(CrmAction::Primary); });
  }
}

}  // namespace Veltro
