/*
 * Translates the live-operations server's JSON into records and back. Reading starts at
 * CurrentEvent and goes down through ModelEvent to each event with its balance and progress, while
 * the two push settings hang directly below the top. A member that is absent or null leaves its
 * field unset, and an unset field is left out when writing, so a record read from {} writes {}.
 * Keys are written in the order of the calls here, not in the order in which they came.
 */
#include "app/liveops/events/CurrentEvent.h"

namespace Veltro::LiveOps {

// NonNull takes null for absent: from an amount of 5 and a max_limit of null only the amount is
// set and later written.
void Balance::Read(const JsonValue& json) {
  NonNull(json, "enabled", Enabled);
  NonNull(json, "name", Name);
  NonNull(json, "amount", Amount);
  NonNull(json, "max_limit", MaxLimit);
  NonNull(json, "image_url", ImageUrl);
  NonNull(json, "image_width", ImageWidth);
  NonNull(json, "image_height", ImageHeight);
}
void Balance::Write(JsonWriter& json) const {
  WriteOptional(json, "enabled", Enabled);
  WriteOptional(json, "name", Name);
  WriteOptional(json, "amount", Amount);
  WriteOptional(json, "max_limit", MaxLimit);
  WriteOptional(json, "image_url", ImageUrl);
  WriteOptional(json, "image_width", ImageWidth);
  WriteOptional(json, "image_height", ImageHeight);
}

void Progress::Read(const JsonValue& json) {
  NonNull(json, "enabled", Enabled);
  NonNull(json, "percent", Percent);
  NonNull(json, "image_url", ImageUrl);
  NonNull(json, "reset_on_completion", ResetOnCompletion);
}
void Progress::Write(JsonWriter& json) const {
  WriteOptional(json, "enabled", Enabled);
  WriteOptional(json, "percent", Percent);
  WriteOptional(json, "image_url", ImageUrl);
  WriteOptional(json, "reset_on_completion", ResetOnCompletion);
}

void ActiveEvents::Read(const JsonValue& json) {
  NonNull(json, "id", Id);
  NonNull(json, "internal_name", InternalName);
  // A name that the converter does not know throws, and the exception leaves the outermost Read:
  // one event with the status paused spoils the whole answer, even if the others are fine.
  NonNull(json, "status", Status, StatusEnumConverter);
  NonNull(json, "progress_percentage", ProgressPercentage);
  NonNull(json, "completed_amount", CompletedAmount);
  NonNull(json, "overall_amount", OverallAmount);
  NonNull(json, "first_open", FirstOpen);
  NonNull(json, "event_instance", EventInstance);
  NonNull(json, "event_button_url", EventButtonUrl);
  NonNull(json, "event_button_width", EventButtonWidth);
  NonNull(json, "event_button_height", EventButtonHeight);
  NonNull(json, "event_notification_url", EventNotificationUrl);
  NonNull(json, "event_notification_width", EventNotificationWidth);
  NonNull(json, "event_notification_height", EventNotificationHeight);
  // Counts in Unix seconds, so 0 is 1970-01-01 and a real date; null leaves EndDate unset.
  if (const auto end = FindMember(json, "end_date", Absent::AlsoNull)) EndDate = end->AsUnixTime();
  NonNull(json, "uncollected_rewards", UncollectedRewards);
  EachItemBy(json, "tags", Tags, &JsonValue::AsText, Absent::AlsoNull);
  NonNull(json, "unseen_collectibles", UnseenCollectibles);
  NonNull(json, "event_reward_url", EventRewardUrl);
  NonNull(json, "event_reward_height", EventRewardHeight);
  NonNull(json, "event_reward_width", EventRewardWidth);
  // The type needs its namespace because the member Balance hides it inside this struct; the same
  // goes for Progress, and for ActiveEvents in ModelEvent.
  Nested<LiveOps::Balance>(json, "balance", Balance, Absent::AlsoNull);
  Nested<LiveOps::Progress>(json, "progress", Progress, Absent::AlsoNull);
}
void ActiveEvents::Write(JsonWriter& json) const {
  WriteOptional(json, "id", Id);
  WriteOptional(json, "internal_name", InternalName);
  WriteOptional(json, "status", Status, StatusEnumConverter);
  WriteOptional(json, "progress_percentage", ProgressPercentage);
  WriteOptional(json, "completed_amount", CompletedAmount);
  WriteOptional(json, "overall_amount", OverallAmount);
  WriteOptional(json, "first_open", FirstOpen);
  WriteOptional(json, "event_instance", EventInstance);
  WriteOptional(json, "event_button_url", EventButtonUrl);
  WriteOptional(json, "event_button_width", EventButtonWidth);
  WriteOptional(json, "event_button_height", EventButtonHeight);
  WriteOptional(json, "event_notification_url", EventNotificationUrl);
  WriteOptional(json, "event_notification_width", EventNotificationWidth);
  WriteOptional(json, "event_notification_height", EventNotificationHeight);
  // Ticks count 100 nanoseconds from the year 1, so a date read from 0 is written as
  // 621355968000000000. Read would take that for seconds, so this text must not be fed back to it.
  if (EndDate) json.Key("end_date").Value(EndDate->Ticks());
  WriteOptional(json, "uncollected_rewards", UncollectedRewards);
  // A null list writes no key, whereas an empty one, being set, writes [].
  if (Tags) {
    json.Key("tags").BeginArray();
    for (const Text& tag : *Tags) json.Value(tag);
    json.EndArray();
  }
  WriteOptional(json, "unseen_collectibles", UnseenCollectibles);
  WriteOptional(json, "event_reward_url", EventRewardUrl);
  WriteOptional(json, "event_reward_height", EventRewardHeight);
  WriteOptional(json, "event_reward_width", EventRewardWidth);
  WriteOptional(json, "balance", Balance);
  WriteOptional(json, "progress", Progress);
}

void ModelEvent::Read(const JsonValue& json) {
  EachItem<LiveOps::ActiveEvents>(json, "active_events", ActiveEvents, Absent::AlsoNull);
}
void ModelEvent::Write(JsonWriter& json) const { WriteOptional(json, "active_events", ActiveEvents); }

void PushSettings::Read(const JsonValue& json) {
  NonNull(json, "url", Url);
  // This key is in camel case, unlike the others here, and Write must spell it the same way.
  NonNull(json, "secureUrl", SecureUrl);
  NonNull(json, "channel", Channel);
}
void PushSettings::Write(JsonWriter& json) const {
  WriteOptional(json, "url", Url);
  WriteOptional(json, "secureUrl", SecureUrl);
  WriteOptional(json, "channel", Channel);
}

void CurrentEvent::Read(const JsonValue& json) {
  // An empty object gives a record with nothing set, while null gives none:
  // {"events":{},"ws_channel":null} is written back as {"events":{}}.
  Nested<ModelEvent>(json, "events", Events, Absent::AlsoNull);
  Nested<PushSettings>(json, "faye", Faye, Absent::AlsoNull);
  Nested<PushSettings>(json, "ws_channel", WsChannel, Absent::AlsoNull);
}
void CurrentEvent::Write(JsonWriter& json) const {
  WriteOptional(json, "events", Events);
  WriteOptional(json, "faye", Faye);
  WriteOptional(json, "ws_channel", WsChannel);
}

}  // namespace Veltro::LiveOps
