#pragma once

#include <optional>

#include "base/Event.h"
#include "bridges/notifications/Notifications.h"

namespace Veltro {

class NotificationSettings;
using INotificationSettings = const NotificationSettings;

// The plug-in for pushes and reminders. What it refuses or fails at costs a line in the log.
class INotificationsBridge {
 public:
  virtual ~INotificationsBridge() = default;

  Event<std::string, std::string> Registered;  // by which provider, and the token
  Event<List<Ref<Notifications::INotificationData>>> ReceivedNotifications;  // those that are shown
  Event<Ref<Notifications::INotificationData>> NotificationClicked;
  Event<Notifications::ErrorLevel, std::string> MessageLogged;

  bool Enabled = false;
  bool UseBigAsk = false;  // asks the player for all rights at once, where the system has such a question

  // Also enables and initialises a device that has registered before.
  virtual void SetSettings(Ref<INotificationSettings> settings) = 0;
  virtual bool Initialize() = 0;

  // The system's number. Where it has none the handler is never called.
  virtual void GetAuthorisationStatus(const Listener<std::int32_t>& handler) = 0;
  virtual void CreateNotificationChannel(const std::string& id, const std::string& name,
                                         const std::string& description, std::int32_t colour,
                                         Notifications::ImportanceLevel importance, bool badges) = 0;
  virtual void SetRemoteNotificationChannel(const std::string& id) = 0;
  // The id, or none when it isn't scheduled.
  virtual std::optional<std::int32_t> TryScheduleLocalNotification(
      const std::string& channelId, const Text& title, const Text& text, const Ref<const TextMap>& userData,
      const Text& profile, std::int32_t secondsDelay, bool restoreOnReboot) = 0;
  virtual void CancelLocalNotification(std::int32_t id) = 0;
  virtual void CancelAllLocalNotifications() = 0;
  virtual void HideAllDeliveredNotifications() = 0;

  virtual Text RawDeviceToken() const = 0;  // none before it is registered
};

}  // namespace Veltro
