#pragma once

#include <cstdint>

#include "base/Event.h"
#include "base/TextMap.h"

namespace Veltro {

struct NotificationsSettings;
using INotificationsSettings = const NotificationsSettings;

// Pushes, and reminders that the device shows while the app is closed.
class INotificationsService {
 public:
  virtual ~INotificationsService() = default;

  Event<std::string, std::string> Registered;  // for pushes: by which provider, and the token

  virtual Text RawDeviceToken() const = 0;  // none before that
  // With the first session's settings, which may be absent. Only then the backend hears of pushes.
  virtual void Initialise(Ref<INotificationsSettings> settings) = 0;
  // The id to cancel it by, or none when it isn't scheduled. Texts by key aren't used yet.
  virtual std::optional<std::int32_t> TryScheduleNotification(const Text& title, const Text& text,
                                                              const Ref<const TextMap>& userData,
                                                              const Text& profile, std::int32_t secondsDelay,
                                                              const Text& localisedTitleKey,
                                                              const Text& localisedTextKey) = 0;
  virtual void CancelNotification(std::int32_t id) = 0;
};

}  // namespace Veltro
