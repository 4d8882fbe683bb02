/*
 * Connects the app with the Java notifications plug-in in both directions. Requests go out through
 * Call, which turns a failure into a warning on MessageLogged. Messages come in as text through
 * the methods with lower-case names, are mostly read by JsonHelpers, and leave as events.
 * SetSettings has to come before Initialize, which also wants Enabled to be true, as scheduling
 * does.
 */
#include "bridges/notifications/NotificationsBridge.h"

#include "base/Classes.h"
#include "base/Redact.h"
#include "bridges/notifications/JsonHelpers.h"
#include "bridges/notifications/NotificationSettings.h"
#include "core/threads/VeltroSingleton.h"
#include "lumen/device/Java.h"
#include "lumen/device/Preferences.h"

namespace Veltro {

// A description carries its members' names, so renaming one of these methods also changes the name
// by which it can be looked up.
DESCRIBE(NotificationsBridge, (Lumen::Component),
         (didRegisterForRemoteNotifications, didFailToRegisterForRemoteNotifications,
          registerOfNotificationsIsDenied, didReceiveRemoteNotification, didReceiveLocalNotification,
          getDeliveredNotifications))

using Lumen::Java;
using Lumen::Preferences;
using Notifications::ErrorLevel;

namespace {

constexpr const char* Plugin = "com.kelvane.android.NotificationsApi";

}  // namespace

Ref<NotificationsBridge> NotificationsBridge::Instance() {
  return VeltroSingleton::GetMonoBehaviourSingletonObject<NotificationsBridge>(true)
      ->Shared<NotificationsBridge>();
}

// The player can do without anything that fails here.
template <class Work>
bool NotificationsBridge::Try(const Work& work) {
  // Only exceptions derived from std::exception stop here. Work may raise an event, so what a
  // listener throws out of Raise ends as a warning as well.
  try {
    work();
    return true;
  } catch (const std::exception& exception) {
    MessageLogged.Raise(ErrorLevel::Warning, exception.what());
    return false;
  }
}

template <class... Arguments>
bool NotificationsBridge::Call(std::string_view method, const Arguments&... arguments) {
  // False means that the call threw. What the Java method itself returns isn't looked at.
  return Try([&] { Java::CallStatic(Plugin, method, arguments...); });
}

void NotificationsBridge::SetSettings(Ref<INotificationSettings> settings) {
  settings_ = std::move(settings);
  const bool isEnabled = settings_ && settings_->EnableOnStart;
  // A stored choice outranks the settings: 1 starts notifications even if EnableOnStart is false,
  // and 0 keeps them off even if it is true. With nothing stored EnableOnStart decides, and absent
  // settings count as false.
  if (Preferences::GetInteger(EnabledOptionName).value_or(isEnabled) == 0) return;
  MessageLogged.Raise(ErrorLevel::Debug, "Forcing notifications enable on start");
  Enabled = true;
  Initialize();
}

bool NotificationsBridge::Initialize() {
  // Settings are checked first, because the code below reads them without asking again.
  const char* problem = !settings_ ? "NotificationSettings not set"
                        : !Enabled ? "Attempting to initialise Notifications Plugin while disabled"
                                   : nullptr;
  if (problem) {
    MessageLogged.Raise(ErrorLevel::Warning, problem);
    return false;
  }
  MessageLogged.Raise(ErrorLevel::Info, "Initialising Notifications Plugin");
  if (!Call("initialize", settings_->InitialPushNotificationId,
            static_cast<std::int32_t>(settings_->NotificationVisiblityLevel),
            settings_->RestoreNotificationsOnRebootByDefault)) {
    return false;
  }
  // The plug-in is initialised by now, so false here means only that no registration for pushes
  // was tried.
  if (!settings_->RegisterForGoogleNotifications) {
    MessageLogged.Raise(ErrorLevel::Info,
                        "Attempting to initialise Notifications Plugin with no platforms enabled");
    return false;
  }
  // The choice is stored only after the registration call went through, and makes SetSettings
  // start notifications next time. A stored 1 isn't written again.
  if (Call("registerForNotifications") && Preferences::GetInteger(EnabledOptionName) != 1) {
    Preferences::SetInteger(EnabledOptionName, 1);
    // A failed save costs a warning but doesn't change the result.
    Try(&Preferences::Save);
  }
  // Also reached when the registration call failed. The token comes later, through
  // didRegisterForRemoteNotifications.
  return true;
}

void NotificationsBridge::CreateNotificationChannel(const std::string& id, const std::string& name,
                                                    const std::string& description, std::int32_t colour,
                                                    Notifications::ImportanceLevel importance, bool badges) {
  // Importance goes over as its number, for example High as 4, so the order of the enum has to
  // match the plug-in.
  Call("createNotificationChannel", id, name, description, colour, static_cast<std::int32_t>(importance),
       badges);
}

void NotificationsBridge::SetRemoteNotificationChannel(const std::string& id) {
  Call("setRemoteNotificationChannel", id);
}

std::optional<std::int32_t> NotificationsBridge::TryScheduleLocalNotification(
    const std::string& channelId, const Text& title, const Text& text, const Ref<const TextMap>& userData,
    const Text& profile, std::int32_t secondsDelay, bool restoreOnReboot) {
  if (!Enabled) {
    MessageLogged.Raise(ErrorLevel::Debug,
                        "Trying to schedule a local notification when NotificationsBridge is disabled");
    return {};
  }
  // The number is used up even if scheduling fails, so a later reminder doesn't get it again.
  const std::int32_t id = localNotifications_++;
  const bool isScheduled = Try([&] {
    // Absent user data become an empty map. A reminder returns after a reboot only if both the
    // caller and the settings want it. The settings are read only when the caller does, and have
    // to be set by then.
    Java::CallStatic(Plugin, "scheduleLocalNotification", secondsDelay, channelId, title, text, id, profile,
                     Java::NewMap(userData ? *userData : TextMap()),
                     restoreOnReboot && settings_->RestoreNotificationsOnRebootByDefault);
  });
  return isScheduled ? std::optional(id) : std::nullopt;
}

// None of these four asks for Enabled, so reminders from earlier can still be cancelled while
// notifications are off. The result of Call is dropped, and a failure shows only in the log.
void NotificationsBridge::CancelLocalNotification(std::int32_t id) { Call("cancelLocalNotification", id); }
void NotificationsBridge::CancelAllLocalNotifications() { Call("cancelAllLocalNotifications"); }
void NotificationsBridge::HideNotification(std::int32_t id) { Call("hideNotification", id); }
void NotificationsBridge::HideAllDeliveredNotifications() { Call("hideAllDeliveredNotifications"); }

void NotificationsBridge::didRegisterForRemoteNotifications(const std::string& info) {
  Try([&] {
    // Fields that can't be read still lead to Registered, as FCM with an empty id. Text that is no
    // JSON ends in a warning instead.
    const auto [provider, id] = JsonHelpers::CreateRegistrationInfoFromJson(info);
    // Comes before the token is stored and given to listeners, who might log it.
    KeepSecret(id);
    registrationId_ = id;
    const std::string name = ToText(provider);
    // Names the provider, such as ADM for 2, but leaves the token out.
    MessageLogged.Raise(ErrorLevel::Debug, "NotificationsBridge didRegister provider=" + name);
    Registered.Raise(name, id);
  });
}

void NotificationsBridge::didFailToRegisterForRemoteNotifications(const std::string& why) {
  MessageLogged.Raise(ErrorLevel::Warning, "NotificationsBridge registration error = " + why);
  RegistrationError.Raise(why);
}

void NotificationsBridge::didReceiveRemoteNotification(const std::string& notification) {
  Open("didReceiveRemoteNotification", notification);
}
void NotificationsBridge::didReceiveLocalNotification(const std::string& notification) {
  Open("didReceiveLocalNotification", notification);
}

// Local and remote notifications share this path, and only the name in the log tells them apart.
void NotificationsBridge::Open(const char* message, const std::string& notification) {
  MessageLogged.Raise(ErrorLevel::Debug,
                      Format("{0} json = {1}", message, notification.empty() ? "null" : notification));
  // An empty message is logged as null and goes no further.
  if (notification.empty()) return;
  Try([&] {
    // JSON that is no object gives a null reference here, and no event is raised.
    if (const auto opened = JsonHelpers::CreateNotificationFromJson(notification)) {
      NotificationClicked.Raise(opened);
    }
  });
}

void NotificationsBridge::getDeliveredNotifications(const std::string& notifications) {
  if (notifications.empty()) return;
  // Valid JSON raises the event with an empty list, since the reader returns no entries. Broken
  // JSON raises a warning in its place.
  Try([&] { ReceivedNotifications.Raise(JsonHelpers::CreateNotificationListFromJson(notifications)); });
}

}  // namespace Veltro
