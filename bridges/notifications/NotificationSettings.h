#pragma once

#include <vector>

#include "bridges/notifications/Notifications.h"
#include "lumen/assets/Asset.h"

namespace Veltro {

// How a build uses notifications. Designers decide; the backend has settings of its own.
class NotificationSettings final : public Lumen::Asset {
 public:
  struct NotificationProfile {
    std::string ProfileName;
    std::string IosSound;
    std::string AndroidIcon;
    std::string AndroidLargeIcon;
    std::string AndroidIcon5Plus;
    std::string AndroidSound;
  };

  std::int32_t InitialPushNotificationId = 10000;
  bool RegisterForGoogleNotifications = false;
  bool RegisterForIosNotifications = false;
  bool RegisterForAmazonNotifications = false;
  std::vector<NotificationProfile> Profiles;
  Notifications::VisiblityLevel NotificationVisiblityLevel =
      Notifications::VisiblityLevel::OnlyWhenBackgrounded;
  bool RestoreNotificationsOnRebootByDefault = true;
  bool EnableOnStart = false;  // else new players alone are asked
  bool EnableRichNotifications = false;

  // Throws when the build was packaged without them.
  static const Ref<const NotificationSettings>& Instance();
};
using INotificationSettings = const NotificationSettings;

}  // namespace Veltro
