#pragma once

#include <functional>

#include "bridges/notifications/INotifications.h"
#include "bridges/notifications/INotificationsService.h"

namespace Veltro {

class ITime;
struct AbTest;
using IAbTest = const AbTest;

// Tells the backend where pushes reach the player and which one was opened, and keeps reminders out of the
// hours in which nobody wants them.
class NotificationsService final : public Tracked, public INotificationsService {
 public:
  static const NotificationChannel DefaultLocalChannel;
  static const NotificationChannel DefaultPushChannel;

  using PayloadSender = std::function<void(Ref<TextMap>)>;

  // The second sender gets the data of opened notifications, for which the backend may give something.
  NotificationsService(PayloadSender sendMobilePayload, PayloadSender sendOpened, Ref<INotifications> client,
                       Ref<ITime> clock, bool isAndroid);

  void SetEnabled(bool enabled);
  void SetUseBigAsk(bool use);
  void SetSettings(Ref<INotificationsSettings> settings) { settings_ = std::move(settings); }
  void TakeAbTests(const List<Ref<IAbTest>>& tests);
  void ReportToken();   // to be called for each further player
  void ReportStatus();  // of what the player allows, where the system tells it

  std::string RegistrationId() const { return client_->RegistrationId().value_or(""); }
  void CancelAllNotifications() { client_->CancelAllNotifications(); }

  Text RawDeviceToken() const override { return client_->RawDeviceToken(); }
  void Initialise(Ref<INotificationsSettings> settings) override;
  std::optional<std::int32_t> TryScheduleNotification(const Text& title, const Text& text,
                                                      const Ref<const TextMap>& userData, const Text& profile,
                                                      std::int32_t secondsDelay,
                                                      const Text& localisedTitleKey,
                                                      const Text& localisedTextKey) override;
  void CancelNotification(std::int32_t id) override { client_->CancelNotification(id); }

 private:
  void OnRegistered(const std::string& provider, const std::string& id);
  void OnNotificationClicked(const Ref<INotificationData>& notification);

  const PayloadSender sendMobilePayload_;
  const PayloadSender sendOpened_;
  const Ref<INotifications> client_;
  const Ref<ITime> clock_;
  const bool isAndroid_;
  Ref<INotificationsSettings> settings_;
  bool isBackendInitialised_ = false;
  bool isEnabled_ = false;
  Ref<const TextMap> pendingPayload_;  // of a notification that was opened before there was a session
};

}  // namespace Veltro
