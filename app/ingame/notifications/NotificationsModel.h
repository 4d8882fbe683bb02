#pragma once

#include <typeindex>
#include <unordered_map>

#include "app/ingame/INotificationsModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct Player;

// Up to four notifications of each queue wait, and the latest of the unique ones. What waits survives a
// restart of the app, but not a change of player.
class NotificationsModel final : public Model, public virtual INotificationsModel {
 public:
  void Initialize() override;

  bool IsEnabled() const override { return isEnabled_; }
  void SetIsEnabled(bool enabled) override;
  void Queue(const Ref<const INotification>& notification) override;
  void DispatchPending() override;
  void UnsubscribeAll() override;
  void AddPolicy(const Ref<INotificationPolicy>& policy) override;
  void RemovePolicy(const Ref<INotificationPolicy>& policy) override;

 private:
  Ref<NotificationCallback>& Callback(const std::type_info& type) override { return callbacks_[type]; }
  Ref<INotificationPolicy> FindPolicy(std::optional<PolicyTypes> type) const;
  void Publish(const INotification& notification) const;
  void OnUserChanged(const Ref<const Player>&);

  std::vector<Ref<INotificationPolicy>> policies_;
  std::unordered_map<std::type_index, Ref<NotificationCallback>> callbacks_;
  bool isEnabled_ = false;
};

}  // namespace Veltro
