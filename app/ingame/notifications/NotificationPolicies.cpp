/*
 * Keeps notifications in the order they arrive and drops the oldest once the limit is exceeded.
 */
#include "app/ingame/notifications/NotificationPolicies.h"

#include <limits>

#include "core/log/Log.h"

namespace Veltro {

QueuedNotificationPolicy::QueuedNotificationPolicy(std::uint32_t limit, PolicyTypes type)
    : limit_(limit), type_(type) {
  if (limit_ > 0) return;
  Log::Warn(this, "Warning: NotificationLimit cannot be 0, changing to MaxValue!");
  // With a limit of 0, AddNotification would drop a notification right after pushing it.
  limit_ = std::numeric_limits<std::uint32_t>::max();
}

void QueuedNotificationPolicy::AddNotification(const Ref<const INotification>& notification) {
  notifications_.push_back(notification);
  if (notifications_.size() > limit_) notifications_.pop_front();
}

void QueuedNotificationPolicy::GetNotifications(Notifications& list) const {
  list.insert(list.end(), notifications_.begin(), notifications_.end());
}

}  // namespace Veltro
