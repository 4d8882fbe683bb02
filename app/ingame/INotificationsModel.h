#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <typeinfo>

#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// How notifications wait for their turn: "unique" ones replace each other, the others queue up.
enum class PolicyTypes : std::int32_t { Unique, Unique1, Unique2, Queued, Queued1, Queued2 };
BOOST_DESCRIBE_ENUM(PolicyTypes, Unique, Unique1, Unique2, Queued, Queued1, Queued2)

// A card that tells the player something for a moment. Its class chooses what it looks like.
class INotification {
 public:
  virtual ~INotification() = default;

  virtual std::optional<PolicyTypes> PolicyType() const = 0;
};

// Keeps the notifications of its type until they are handed out.
class INotificationPolicy {
 public:
  using Notifications = std::vector<Ref<const INotification>>;

  virtual ~INotificationPolicy() = default;

  virtual void AddNotification(const Ref<const INotification>& notification) = 0;
  virtual void GetNotifications(Notifications& list) const = 0;  // appends them, the oldest first
  virtual void ClearNotifications() = 0;
  virtual PolicyTypes Type() const = 0;
};

// The handlers of one class of notifications.
class NotificationCallback {
 public:
  virtual ~NotificationCallback() = default;

  // Calls one of them with a notification of that class.
  virtual void Publish(const INotification& notification, const AnyListener& handler) const = 0;

  EventListeners Handlers;
};

template <std::derived_from<INotification> T>
class NotificationCallbackOf final : public NotificationCallback {
 public:
  void Publish(const INotification& notification, const AnyListener& handler) const override {
    handler.Call<const T&>(static_cast<const T&>(notification));
  }
};

// Brings notifications from whoever has news to the areas that show them:
//
//   notifications->Queue(MakeRef<const CoinsAwardedNotification>(500));
//   notifications->Subscribe<CoinsAwardedNotification>({this, &AwardsView::ShowCoins});
//
// They wait while the model is switched off, and while nobody has subscribed to anything. What is handed out
// then and finds no handler of exactly its class is dropped.
class INotificationsModel : public virtual IModel {
 public:
  Event<> Enabled;
  Event<> Disabled;

  virtual bool IsEnabled() const = 0;
  virtual void SetIsEnabled(bool enabled) = 0;

  virtual void Queue(const Ref<const INotification>& notification) = 0;
  virtual void DispatchPending() = 0;  // for who has subscribed while something waited

  template <class T>
  void Subscribe(Listener<const T&> handler) {
    Ref<NotificationCallback>& callback = Callback(typeid(T));
    if (!callback) callback = MakeRef<NotificationCallbackOf<T>>();
    callback->Handlers.Add(std::move(handler));
  }
  template <class T>
  void Unsubscribe(const Listener<const T&>& handler) {
    if (const Ref<NotificationCallback>& callback = Callback(typeid(T))) callback->Handlers.Remove(handler);
  }
  virtual void UnsubscribeAll() = 0;  // takes the policies away, too

  virtual void AddPolicy(const Ref<INotificationPolicy>& policy) = 0;  // one of each type
  virtual void RemovePolicy(const Ref<INotificationPolicy>& policy) = 0;

 protected:
  virtual Ref<NotificationCallback>& Callback(const std::type_info& type) = 0;  // none at first
};

}  // namespace Veltro
