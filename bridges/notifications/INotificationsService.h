#pragma once

#include <cstdint>

#include "base/Event.h"
#include "base/TextMap.h"

namespace Veltro {

// Reminders that the device shows while the app is closed.
class INotificationsService {
 public:
  virtual ~INotificationsService() = default;
  // The id to cancel it by, or none when it isn't scheduled. Texts by key go before those given.
  virtual std::optional<std::int32_t> TryScheduleNotification(const Text& title, const Text& text,
                                                              const Ref<const TextMap>& userData,
                                                              const Text& profile, std::int32_t secondsDelay,
                                                              const Text& localisedTitleKey,
                                                              const Text& localisedTextKey) = 0;
  virtual void CancelNotification(std::int32_t id) = 0;
};

}  // namespace Veltro
