/*
 * Holds notifications back until the model is enabled and somebody listens, then hands them out
 * policy by policy. Queue() gives a notification to the policy of its type and tries to dispatch
 * at once. DispatchPending() empties the policies, and Publish() calls the handlers for the exact
 * class. So a notification needs a policy to wait in and a listener to be shown.
 */
#include "app/ingame/notifications/NotificationsModel.h"

#include <algorithm>

#include "app/ingame/notifications/NotificationPolicies.h"
#include "backend/routing/IUserService.h"
#include "base/TypeName.h"
#include "core/log/Log.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void NotificationsModel::Initialize() {
  constexpr std::uint32_t limit = 4;
  // The order of these calls is the order of delivery between the policies, whatever was queued
  // first.
  AddPolicy(MakeRef<QueuedNotificationPolicy>(limit));
  AddPolicy(MakeRef<QueuedNotificationPolicy>(limit, PolicyTypes::Queued1));
  AddPolicy(MakeRef<UniqueNotificationPolicy>());
  VeltroContext()->User()->UserChanged.Add(this, &NotificationsModel::OnUserChanged);
}

void NotificationsModel::OnUserChanged(const Ref<IPlayer>&) {
  for (const auto& policy : policies_) policy->ClearNotifications();
}

void NotificationsModel::SetIsEnabled(bool enabled) {
  if (isEnabled_ == enabled) return;
  // Set before the event is raised, so that its handlers see the new state. What waits goes out
  // after them.
  isEnabled_ = enabled;
  (enabled ? Enabled : Disabled).Raise();
  DispatchPending();
}

void NotificationsModel::Queue(const Ref<const INotification>& notification) {
  const auto type = notification->PolicyType();
  if (const auto policy = FindPolicy(type)) {
    policy->AddNotification(notification);
  } else {
    Log::Warn(this, "Warning: Attempted to add notification to {0} however policy is not added.",
              type ? ToText(*type) : "");
  }
  DispatchPending();
}

void NotificationsModel::DispatchPending() {
  // A listener to one class is enough to let everything out. What has no listener of its own is
  // then dropped in Publish().
  const bool isAnybodyThere = std::ranges::any_of(
      callbacks_, [](const auto& entry) { return entry.second && entry.second->Handlers.Count() > 0; });
  if (!isEnabled_ || !isAnybodyThere) return;

  // Handlers may queue more, and so come here again.
  INotificationPolicy::Notifications pending;
  for (const auto& policy : policies_) {
    policy->GetNotifications(pending);
    // Emptied before the first handler runs, or a nested call would publish the same ones again.
    policy->ClearNotifications();
  }
  for (const auto& notification : pending) Publish(*notification);
}

void NotificationsModel::Publish(const INotification& notification) const {
  // Looks for the dynamic class, so a listener to a base class isn't called.
  const auto found = callbacks_.find(typeid(notification));
  if (found == callbacks_.end() || !found->second) return;
  const auto callback = found->second;  // a handler may unsubscribe all
  const auto handlers = callback->Handlers.Now();
  if (!handlers) return;
  for (const AnyListener& handler : *handlers) {
    try {
      callback->Publish(notification, handler);
    } catch (...) {
      Log::Warn(this, "{0} was not shown: {1}", TypeName(typeid(notification)), CurrentFailure());
    }
  }
}

void NotificationsModel::UnsubscribeAll() {
  // Without policies, Queue() only warns until AddPolicy() is called again.
  policies_.clear();
  callbacks_.clear();
}

void NotificationsModel::AddPolicy(const Ref<INotificationPolicy>& policy) {
  if (FindPolicy(policy->Type())) {
    Log::Warn(this, "Warning: Policy of type {0} is already added!", policy->Type());
  } else {
    policies_.push_back(policy);
  }
}

void NotificationsModel::RemovePolicy(const Ref<INotificationPolicy>& policy) {
  // Goes by type, so another instance will do. If there is none, null matches no entry.
  if (std::erase(policies_, FindPolicy(policy->Type())) == 0) {
    Log::Warn(this, "Warning: Policy of type {0} is not added!", policy->Type());
  }
}

Ref<INotificationPolicy> NotificationsModel::FindPolicy(std::optional<PolicyTypes> type) const {
  const auto found = std::ranges::find(policies_, type, &INotificationPolicy::Type);
  return found == policies_.end() ? nullptr : *found;
}

}  // namespace Veltro
