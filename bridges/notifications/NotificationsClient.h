/*
 * Gives the game one interface to whatever bridge the platform has. Calls are forwarded inline and
 * keep no state here, apart from the registration id; reports come back through the private
 * handlers, which raise the events.
 */
#pragma once

#include "bridges/notifications/INotifications.h"
#include "bridges/notifications/INotificationsBridge.h"

namespace Veltro {

// Speaks with the platform's plug-in, and writes its messages to the log.
class NotificationsClient : public Tracked, public INotifications {
 public:
  explicit NotificationsClient(Ref<INotificationSettings> settings);

  Event<List<Ref<INotificationData>>> ReceivedNotification;  // those that are shown

  // The flag lives in the bridge alone, so there is no second copy to keep in step.
  bool Enabled() const override { return bridge_->Enabled; }
  void SetEnabled(bool enabled) override { bridge_->Enabled = enabled; }
  bool UseBigAsk() const override { return bridge_->UseBigAsk; }
  void SetUseBigAsk(bool use) override { bridge_->UseBigAsk = use; }
  bool Initialize() override { return bridge_->Initialize(); }
  Text RegistrationId() const override { return registrationId_; }
  // Left open to overriding: a test derives from this class to give an answer, since the Android
  // bridge gives none.
  void GetAuthorisationStatus(const Listener<std::int32_t>& handler) override {
    bridge_->GetAuthorisationStatus(handler);
  }
  void CreateNotificationChannel(const NotificationChannel& channel) override;
  void SetRemoteNotificationChannel(const std::string& id) override {
    bridge_->SetRemoteNotificationChannel(id);
  }
  std::optional<std::int32_t> ScheduleNotification(const std::string& channelId, const Text& title,
                                                   const Text& text, const Ref<const TextMap>& userData,
                                                   const Text& profile, std::int32_t secondsDelay) override {
    // The last argument is restoreOnReboot. It is fixed here, so callers of ScheduleNotification
    // can't ask for a reminder without it.
    return bridge_->TryScheduleLocalNotification(channelId, title, text, userData, profile, secondsDelay,
                                                 true);
  }
  void CancelNotification(std::int32_t id) override { bridge_->CancelLocalNotification(id); }
  void CancelAllNotifications() override { bridge_->CancelAllLocalNotifications(); }
  void HideAllNotifications() { bridge_->HideAllDeliveredNotifications(); }
  Text RawDeviceToken() const override { return bridge_->RawDeviceToken(); }

 private:
  void OnSendRegistrationId(const std::string& provider, const std::string& id);
  void OnNotificationsReceived(const List<Ref<Notifications::INotificationData>>& notifications);
  void OnNotificationClicked(const Ref<Notifications::INotificationData>& notification);
  void OnMessageLogged(Notifications::ErrorLevel level, const std::string& message);

  // Never exchanged, since the handlers are added to this very object in the constructor and
  // nowhere else.
  const Ref<INotificationsBridge> bridge_;
  // The client's own copy, without a value until the bridge reports a registration.
  // RawDeviceToken() asks the bridge instead.
  Text registrationId_;
};

}  // namespace Veltro
