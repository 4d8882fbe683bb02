/*
 * Loads the settings asset when it is first asked for and keeps it for later calls. The
 * descriptions above the cache name the fields of the asset and of its profiles.
 */
#include "bridges/notifications/NotificationSettings.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "base/ProcessState.h"
#include "lumen/assets/Resources.h"

namespace Veltro {

BOOST_DESCRIBE_STRUCT(NotificationSettings::NotificationProfile, (),
                      (ProfileName, IosSound, AndroidIcon, AndroidLargeIcon, AndroidIcon5Plus, AndroidSound))
DESCRIBE(NotificationSettings, (Lumen::Asset),
         (InitialPushNotificationId, RegisterForGoogleNotifications, RegisterForIosNotifications,
          RegisterForAmazonNotifications, Profiles, NotificationVisiblityLevel,
          RestoreNotificationsOnRebootByDefault, EnableOnStart, EnableRichNotifications))

namespace {

Ref<INotificationSettings> notificationSettings;

// Drops the cached asset, so that the next Instance() loads it again.
const ProcessState freshNotificationSettings([] { notificationSettings = nullptr; });

}  // namespace

// Returns a reference to the cached variable itself. A caller that keeps the settings beyond a
// reset needs a copy of the Ref.
const Ref<INotificationSettings>& NotificationSettings::Instance() {
  constexpr const char* asset = "NotificationSettings";
  if (!notificationSettings) notificationSettings = Lumen::Resources::Load<NotificationSettings>(asset);
  // A failed load leaves the cache null, so each later call tries again before it throws.
  if (!notificationSettings) {
    throw InvalidOperationException(
        Format("Could not find resource: {0}. Please create scriptable object", asset));
  }
  return notificationSettings;
}

}  // namespace Veltro
