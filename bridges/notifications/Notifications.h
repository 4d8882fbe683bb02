#pragma once

#include <cstdint>
#include <string>

#include "base/TextMap.h"

// What the notifications plug-in tells.
namespace Veltro::Notifications {

enum class Provider : std::int32_t { iOS, FCM, ADM };

// One that the player has opened.
struct ReceivedNotification {
  std::string Title;
  std::string Text;
  std::int32_t Id = -1;
  Ref<const TextMap> UserData;  // none when it came without
  std::string Profile;
};
using INotificationData = const ReceivedNotification;

}  // namespace Veltro::Notifications
