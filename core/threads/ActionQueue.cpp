/*
 * A first-in, first-out queue of actions in which one mutex guards every access.
 */
#include "core/threads/ActionQueue.h"

#include <utility>

namespace Veltro {

void ActionQueue::Add(std::function<void()> action) {
  const std::scoped_lock lock(mutex_);
  waiting_.push_back(std::move(action));
}

std::function<void()> ActionQueue::Take() {
  const std::scoped_lock lock(mutex_);
  if (waiting_.empty()) return {};
  auto action = std::move(waiting_.front());
  waiting_.pop_front();
  return action;
}

std::size_t ActionQueue::Size() const {
  const std::scoped_lock lock(mutex_);
  return waiting_.size();
}

// Empties the queue through Take, so an action is destroyed after the lock is released, not under
// it.
void ActionQueue::Clear() {
  while (Take()) continue;
}

}  // namespace Veltro
