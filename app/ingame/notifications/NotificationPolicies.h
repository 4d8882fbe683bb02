/*
 * Two interchangeable stores for waiting notifications: a bounded queue and a single slot. Reading
 * appends to the caller's list and leaves the store as it is, so the same notifications are handed
 * out again until ClearNotifications runs.
 */
#pragma once

#include <deque>

#include "app/ingame/INotificationsModel.h"

namespace Veltro {

// Lets so many wait; the oldest ones make room.
class QueuedNotificationPolicy final : public INotificationPolicy {
 public:
  explicit QueuedNotificationPolicy(std::uint32_t limit, PolicyTypes type = PolicyTypes::Queued);

  void AddNotification(const Ref<const INotification>& notification) override;
  void GetNotifications(Notifications& list) const override;
  void ClearNotifications() override { notifications_.clear(); }
  PolicyTypes Type() const override { return type_; }

 private:
  std::deque<Ref<const INotification>> notifications_;
  std::uint32_t limit_;
  PolicyTypes type_;
};

// Keeps only the latest.
class UniqueNotificationPolicy final : public INotificationPolicy {
 public:
  // The type is just reported by Type() and doesn't change how the notification is kept.
  explicit UniqueNotificationPolicy(PolicyTypes type = PolicyTypes::Unique) : type_(type) {}

  void AddNotification(const Ref<const INotification>& notification) override {
    notification_ = notification;
  }
  void GetNotifications(Notifications& list) const override {
    // An empty slot adds nothing, so the list gets no null from here.
    if (notification_) list.push_back(notification_);
  }
  void ClearNotifications() override { notification_ = nullptr; }
  PolicyTypes Type() const override { return type_; }

 private:
  Ref<const INotification> notification_;
  PolicyTypes type_;
};

}  // namespace Veltro
