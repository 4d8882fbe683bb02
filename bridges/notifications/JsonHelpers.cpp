/*
 * Turns the plug-in's JSON into registration data and notifications. Each function parses first
 * and lets broken JSON throw, then deals with absent fields in its own way.
 */
#include "bridges/notifications/JsonHelpers.h"

#include "base/Json.h"

namespace Veltro {

using Notifications::Provider;

std::pair<Provider, std::string> JsonHelpers::CreateRegistrationInfoFromJson(std::string_view json) {
  // Stays outside the try block, so that only missing or mistyped fields lead to the fallback
  // below.
  const auto message = KeptJson::Parse(json);
  try {
    const auto provider = static_cast<Provider>((*message)["provider"].AsInt());
    return {provider, (*message)["registration_id"].AsString()};
  } catch (const JsonException&) {
    // Both values are given up together: provider 2 without a registration_id gives FCM, not ADM.
    return {Provider::FCM, ""};
  }
}

Ref<Notifications::INotificationData> JsonHelpers::CreateNotificationFromJson(std::string_view json) {
  const auto message = KeptJson::Parse(json);
  if (!message->IsObject()) return nullptr;
  const auto notification = MakeRef<Notifications::ReceivedNotification>();
  // Without an id the default of -1 stays.
  if (const auto id = message->Find("id")) notification->Id = id->AsInt();
  notification->Title = message->TextOf("title");
  notification->Text = message->TextOf("text");
  notification->Profile = message->TextOf("notification_profile");
  // Data of another kind than an object are passed over, and UserData stays null.
  if (const auto data = message->Find("user_data"); data && data->IsObject()) {
    const auto texts = MakeRef<TextMap>();
    for (const auto& [name, value] : data->EachMember()) texts->Set(name, value.AsText());
    notification->UserData = texts;
  }
  return notification;
}

List<Ref<Notifications::INotificationData>> JsonHelpers::CreateNotificationListFromJson(
    std::string_view json) {
  // Parsed only for the exception that broken JSON throws.
  KeptJson::Parse(json);
  return EmptyList();
}

}  // namespace Veltro
