#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <string>

#include "base/TextMap.h"

// What the app and the notifications plug-in tell each other. Numbers are the plug-in's.
namespace Veltro::Notifications {

enum class Provider : std::int32_t { iOS, FCM, ADM };
BOOST_DESCRIBE_ENUM(Provider, iOS, FCM, ADM)

enum class ErrorLevel : std::int32_t { Debug, Info, Warning, Error };

// How much a channel may disturb the player.
enum class ImportanceLevel : std::int32_t { None, Min, Low, Default, High };

// When a notification is shown.
enum class VisiblityLevel : std::int32_t { OnlyWhenBackgrounded, Always };
BOOST_DESCRIBE_ENUM(VisiblityLevel, OnlyWhenBackgrounded, Always)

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
