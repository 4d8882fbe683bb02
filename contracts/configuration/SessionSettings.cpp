/*
 * Fills the records that a session starts with, with one Read for each struct and one JSON member
 * for each field. The choice of helper sets how strict a field is: Required for what the record
 * can't do without, Optional, NonNull or Flag for the rest. Lists are read item by item, either as
 * texts or as nested records that have a Read of their own.
 */
#include "contracts/configuration/SessionSettings.h"

#include <cmath>

namespace Veltro {

void TutorialConfiguration::Read(const JsonValue& json) {
  Optional(json, "show", Show);
  NonNull(json, "game_configuration", GameConfiguration);
}

void DataContracts::Notification::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "title", Title);
  Required(json, "body", Body);
  Required(json, "run_at", RunAt);
  Required(json, "vibrate", Vibrate);
  Required(json, "play_sound", PlaySound);
  Required(json, "sound_name", SoundName);
  Required(json, "promotion_code", PromotionCode);
  Required(json, "notification_ref", NotificationRef);
  Required(json, "delay", Delay);
}

void ZendeskMobileApi::Read(const JsonValue& json) {
  Optional(json, "application_id", ApplicationId);
  Optional(json, "client_id", ClientId);
  Optional(json, "url", Url);
  // With Absent::Empties a missing list becomes an empty one. Without it the field would stay
  // unset, as the header gives it no starting value.
  EachItemBy(json, "ticket_tags", TicketTags, &JsonValue::AsText, Absent::Empties);
  EachItemBy(json, "article_filters", ArticleFilters, &JsonValue::AsText, Absent::Empties);
}

void AssetsConfiguration::Read(const JsonValue& json) {
  Optional(json, "lumen_asset_bundles_root", AssetBundleRoot);
  Optional(json, "override_asset_bundle", OverrideAssetBundle);
}

void FacebookApiConfiguration::Read(const JsonValue& json) {
  Required(json, "friends_per_page", FriendsPerPage);
  Required(json, "fb_api_version", FbApiVersion);
  // The permissions use Absent::Fails, not Absent::Empties as the ticket tags do, in line with the
  // two Required members above.
  EachItemBy(json, "permissions_to_request", PermissionsToRequest, &JsonValue::AsText, Absent::Fails);
}

void GoogleServicesConfiguration::Read(const JsonValue& json) {
  Optional(json, "fcm_project_id", FcmProjectNumber);
}

void DisplayAdSettings::Read(const JsonValue& json) {
  // Some JSON names differ from the fields: "app_key" fills ApiKey and "placement_name" fills
  // Identifier.
  Optional(json, "app_key", ApiKey);
  Optional(json, "placement_name", Identifier);
  Flag(json, "displayad_enabled", Enabled);
  if (const auto seconds = json.Find("cooldown_period")) {
    // The period comes in seconds and is rounded to whole milliseconds: 1.23456 becomes 1234.56,
    // then 1235, and ends as 1.235 seconds. Without the member CoolDown keeps its value.
    CoolDown = ToTimeSpan(std::round(seconds->AsDouble() * 1000) / 1000);
  }
}

void FeedbackCategoryListItem::Read(const JsonValue& json) { Required(json, "value", Value); }

void FeedbackCategory::Read(const JsonValue& json) {
  Required(json, "category", Category);
  Required(json, "type", Type);
  EachItem<FeedbackCategoryListItem>(json, "list", Choices);
}

void FeedbackFormConfig::Read(const JsonValue& json) {
  EachItem<FeedbackCategory>(json, "categories", Categories, Absent::Fails);
}

void RunningTextFeed::Read(const JsonValue& json) {
  Optional(json, "description", Description);
  Optional(json, "animation", Animation);
}

void Tip::Read(const JsonValue& json) {
  Required(json, "name", Name);
  Required(json, "desc", Description);
}

}  // namespace Veltro
