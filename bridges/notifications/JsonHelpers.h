#pragma once

#include <string_view>
#include <utility>

#include "bridges/notifications/Notifications.h"

// Read the plug-in's messages. Each throws a JsonException for a text that is no JSON.
namespace Veltro::JsonHelpers {

// The provider and its name for this device. What can't be read is FCM, without a name.
std::pair<Notifications::Provider, std::string> CreateRegistrationInfoFromJson(std::string_view json);

Ref<Notifications::INotificationData> CreateNotificationFromJson(
    std::string_view json);  // none if it is no object

// Empty: no plug-in sends a list yet.
List<Ref<Notifications::INotificationData>> CreateNotificationListFromJson(std::string_view json);

}  // namespace Veltro::JsonHelpers
