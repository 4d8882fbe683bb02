/*
 * Declares the Android end of the notifications. The overrides carry calls from the game to the
 * plug-in; the lower-case methods take the plug-in's answers, which arrive as text. The
 * registration id is kept here and read by two getters. SetSettings comes first, after the
 * listeners have been added.
 */
#pragma once

#include "bridges/notifications/INotificationsBridge.h"
#include "lumen/scene/Component.h"

namespace Veltro {

// Android's plug-in. It answers with messages to the object that bears this component and its name.
class NotificationsBridge final : public Lumen::Component, public INotificationsBridge {
 public:
  static constexpr const char* EnabledOptionName = "NOTIFICATIONS_ENABLED";  // 1 once it has registered

  static Ref<NotificationsBridge> Instance();

  using INotificationsBridge::Enabled;   // a component has one of its own
  Event<std::string> RegistrationError;  // why

  const Ref<INotificationSettings>& Settings() const { return settings_; }
  const Text& RegistrationId() const { return registrationId_; }

  // With settings that enable the plug-in on start, registration begins within this call, before
  // the caller gets round to anything else.
  void SetSettings(Ref<INotificationSettings> settings) override;
  // NotificationsService::SetEnabled keeps the result: after false, the next attempt to enable
  // calls this again.
  bool Initialize() override;
  // The listener is never called, so nothing may depend on its answer here.
  // NotificationsService::Initialise therefore doesn't wait for it on Android.
  void GetAuthorisationStatus(const Listener<std::int32_t>&) override {}
  void CreateNotificationChannel(const std::string& id, const std::string& name,
                                 const std::string& description, std::int32_t colour,
                                 Notifications::ImportanceLevel importance, bool badges) override;
  void SetRemoteNotificationChannel(const std::string& id) override;
  // An empty result means that nothing was scheduled. The first id is 0, so test the optional and
  // not the number.
  std::optional<std::int32_t> TryScheduleLocalNotification(const std::string& channelId, const Text& title,
                                                           const Text& text,
                                                           const Ref<const TextMap>& userData,
                                                           const Text& profile, std::int32_t secondsDelay,
                                                           bool restoreOnReboot) override;
  void CancelLocalNotification(std::int32_t id) override;
  void CancelAllLocalNotifications() override;
  void HideNotification(std::int32_t id);
  void HideAllDeliveredNotifications() override;
  // Reads the same field as RegistrationId(), so the two can't differ.
  Text RawDeviceToken() const override { return registrationId_; }

  // The plug-in's messages, by its names.
  void didRegisterForRemoteNotifications(const std::string& info);
  void didFailToRegisterForRemoteNotifications(const std::string& why);
  void registerOfNotificationsIsDenied() {}
  void didReceiveRemoteNotification(const std::string& notification);
  // Has to cope with text that is no notification: the tests send "", "{" and "null" and expect
  // neither a payload nor a logged error.
  void didReceiveLocalNotification(const std::string& notification);
  void getDeliveredNotifications(const std::string& notifications);

 private:
  template <class... Arguments>
  bool Call(std::string_view method, const Arguments&... arguments);
  template <class Work>
  bool Try(const Work& work);
  void Open(const char* message, const std::string& notification);

  Ref<INotificationSettings> settings_;
  Text registrationId_;
  std::int32_t localNotifications_ = 0;  // of this run
};

}  // namespace Veltro
