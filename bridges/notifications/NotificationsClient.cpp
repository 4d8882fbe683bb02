/*
 * Passes on what the bridge reports, turned from the types of the Notifications namespace into
 * Veltro's own. The constructor subscribes to four events of the bridge and then hands over the
 * settings; from then on the handlers convert, keep the registration id and raise the client's
 * events.
 */
#include "bridges/notifications/NotificationsClient.h"

#include "bridges/notifications/NotificationsBridge.h"
#include "core/log/Log.h"
#include "core/utilities/Given.h"

namespace Veltro {

// Given turns each Text, which may lack a value, into the plain string that the bridge's
// CreateNotificationChannel takes.
NotificationChannel::NotificationChannel(Text id, Text name, Text description, std::int32_t colour,
                                         Notifications::ImportanceLevel importance, bool badges)
    : Id(Given(std::move(id), "id")),
      Name(Given(std::move(name), "name")),
      Description(Given(std::move(description), "description")),
      Colour(colour),
      Importance(importance),
      Badges(badges) {}

// One map for all who have no data; it is const, so no holder can add to it.
const Ref<const TextMap> NotificationData::Empty = MakeRef<const TextMap>();

// The bridge may answer as soon as it has its settings.
NotificationsClient::NotificationsClient(Ref<INotificationSettings> settings)
    : bridge_(NotificationsBridge::Instance()) {
  bridge_->Registered.Add(this, &NotificationsClient::OnSendRegistrationId);
  bridge_->ReceivedNotifications.Add(this, &NotificationsClient::OnNotificationsReceived);
  bridge_->NotificationClicked.Add(this, &NotificationsClient::OnNotificationClicked);
  bridge_->MessageLogged.Add(this, &NotificationsClient::OnMessageLogged);
  // Stays last: an id reported during this call would otherwise find no handler, and
  // RegistrationId() would stay without a value.
  bridge_->SetSettings(std::move(settings));
}

void NotificationsClient::CreateNotificationChannel(const NotificationChannel& channel) {
  bridge_->CreateNotificationChannel(channel.Id, channel.Name, channel.Description, channel.Colour,
                                     channel.Importance, channel.Badges);
}

void NotificationsClient::OnSendRegistrationId(const std::string& provider, const std::string& id) {
  // Stored before the event is raised, because NotificationsService::OnRegistered reads the id
  // back from here and ignores its arguments.
  registrationId_ = id;
  Registered.Raise(provider, id);
}

void NotificationsClient::OnNotificationsReceived(
    const List<Ref<Notifications::INotificationData>>& notifications) {
  std::vector<Ref<INotificationData>> received;
  // Neither the list nor an entry may be null. The order is kept, and an empty list is raised as
  // well.
  for (const auto& one : *notifications) received.push_back(MakeRef<INotificationData>(*one));
  ReceivedNotification.Raise(MakeList(std::move(received)));
}

void NotificationsClient::OnNotificationClicked(const Ref<Notifications::INotificationData>& notification) {
  Log::Debug(this, "OnNotificationClicked");
  NotificationClicked.Raise(MakeRef<INotificationData>(*notification));
}

// Everybody can play without notifications, so nothing here is an error.
void NotificationsClient::OnMessageLogged(Notifications::ErrorLevel level, const std::string& message) {
  using enum Notifications::ErrorLevel;
  // Levels other than Debug and Info end as Warn, however grave they are.
  const LogLevel known = level == Debug ? LogLevel::Debug : level == Info ? LogLevel::Info : LogLevel::Warn;
  Log::LogWithLevel(known, this, "{0}", message);
}

}  // namespace Veltro
