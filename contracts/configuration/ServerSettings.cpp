/*
 * Fills the settings of single features from the members of a JSON object, with one Read for each
 * struct. The timeout and Teak settings ask for their members with Required, while the other
 * records make do without them. The hours of the notification blackout pass through TimeOfDay,
 * which throws on text that it can't use.
 */
#include "contracts/configuration/ServerSettings.h"

#include "base/Format.h"

namespace Veltro {
namespace {

// "2230" is half past ten in the evening.
TimeSpan TimeOfDay(const JsonValue& json) {
  const Text text = json.AsText();
  // The digits are put behind a made-up date, so "2230" is parsed as "00010101T2230", and
  // TimeOfDay() then drops the date again. The length check turns away "930" and "22:30" before
  // parsing, and a null text ends in the same exception.
  const auto time = text && text->size() == 4 ? DateTime::Parse("00010101T" + *text) : std::nullopt;
  if (!time) throw FormatException(Format("No time of day: {0}", text));
  return time->TimeOfDay();
}

}  // namespace

void LeaguesSettings::Read(const JsonValue& json) {
  Optional(json, "leagues_url", LeaguesUrl);
  Optional(json, "leaderboard_url", LeaderboardUrl);
  Optional(json, "participant_status_url", ParticipantStatusUrl);
  Duration(json, "update_interval_lobby", UpdateIntervalLobby);
  Duration(json, "update_interval_game", UpdateIntervalGame);
}

void LiveOpsConfiguration::Read(const JsonValue& json) {
  Optional(json, "liveops_server_url", LiveOpsServerURL);
  Optional(json, "liveops_show_url", LiveOpsShowURL);
}

void PlayerProfileConfiguration::Read(const JsonValue& json) {
  Optional(json, "name_max_char", PlayerNameMaxChar);
  Optional(json, "get_player_profile_url", GetPlayerProfileUrl);
  Optional(json, "set_profile_badge_url", SetPlayerProfilBadgeUrl);
  Optional(json, "set_profile_name_url", SetPlayerProfileNameUrl);
}

void TimeoutConfiguration::Read(const JsonValue& json) {
  Required(json, "max_game_load_time", MaxGameLoadTime);
  Required(json, "max_response_time", MaxResponseTime);
  Required(json, "high_responses_limit", HighResponsesLimit);
}

void TeakConfiguration::Read(const JsonValue& json) {
  Required(json, "teak_enabled", TeakEnabled);
  Required(json, "teak_secret", TeakSecret);
}

void NotificationsSettings::Read(const JsonValue& json) {
  // Start and end are read independently, and one that isn't found keeps its value. Their order
  // isn't checked, because 2230 to 0800 is a valid span.
  if (const auto start = json.Find("blackout_start_time")) BlackoutStartTime = TimeOfDay(*start);
  if (const auto end = json.Find("blackout_end_time")) BlackoutEndTime = TimeOfDay(*end);
}

void ReportingReason::Read(const JsonValue& json) {
  Optional(json, "id", Id);
  Optional(json, "reason", Reason);
}

}  // namespace Veltro
