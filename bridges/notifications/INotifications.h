#pragma once

#include <optional>

#include "base/Event.h"
#include "bridges/notifications/Notifications.h"

namespace Veltro {

// A kind of notification, which the player can silence by itself.
struct NotificationChannel {
  // Throws without an id, name or description.
  NotificationChannel(Text id, Text name, Text description, std::int32_t colour,
                      Notifications::ImportanceLevel importance, bool badges);

  std::string Id;
  std::string Name;
  std::string Description;
  std::int32_t Colour;  // ARGB
  Notifications::ImportanceLevel Importance;
  bool Badges;
};

// One that the player has opened. Its data are there even if it came without.
struct NotificationData : Notifications::ReceivedNotification {
  static const Ref<const TextMap> Empty;

  explicit NotificationData(const ReceivedNotification& received) : ReceivedNotification(received) {
    if (!UserData) UserData = Empty;
  }
};
using INotificationData = const NotificationData;

// Pushes and reminders, whatever the platform.
class INotifications {
 public:
  virtual ~INotifications() = default;

  Event<std::string, std::string> Registered;  // by which provider, and the token
  Event<Ref<INotificationData>> NotificationClicked;

  virtual bool Enabled() const = 0;
  virtual void SetEnabled(bool enabled) = 0;
  virtual bool UseBigAsk() const = 0;
  virtual void SetUseBigAsk(bool use) = 0;
  virtual bool Initialize() = 0;
  virtual Text RegistrationId() const = 0;
  virtual void GetAuthorisationStatus(const Listener<std::int32_t>& handler) = 0;  // may never answer
  virtual void CreateNotificationChannel(const NotificationChannel& channel) = 0;
  virtual void SetRemoteNotificationChannel(const std::string& id) = 0;
  // The id, or none when it isn't scheduled.
  virtual std::optional<std::int32_t> ScheduleNotification(const std::string& channelId, const Text& title,
                                                           const Text& text,
                                                           const Ref<const TextMap>& userData,
                                                           const Text& profile,
                                                           std::int32_t secondsDelay) = 0;
  virtual void CancelNotification(std::int32_t id) = 0;
  virtual void CancelAllNotifications() = 0;
  virtual Text RawDeviceToken() const = 0;
};

}  // namespace Veltro
