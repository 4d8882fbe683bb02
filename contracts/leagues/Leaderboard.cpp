/*
 * Converts the leaderboard of a league round from JSON and back, from LeaderboardResponse through
 * Leaderboard down to each Participant. Read and Write name the same keys in the same order and
 * have to change together.
 */
#include "contracts/leagues/Leaderboard.h"

namespace Veltro {

void Participant::Read(const JsonValue& json) {
  Required(json, "participant_id", ParticipantId);
  Required(json, "points", Points);
  NonNull(json, "name", Name);
  NonNull(json, "avatar_id", AvatarId);
}

void Participant::Write(JsonWriter& json) const {
  json.Key("participant_id").Value(ParticipantId);
  json.Key("points").Value(Points);
  // Name and avatar may be missing, so they go through WriteOptional, while the id and the points
  // are always written.
  WriteOptional(json, "name", Name);
  WriteOptional(json, "avatar_id", AvatarId);
}

namespace LeaguesClient {

void Leaderboard::Read(const JsonValue& json) {
  Nested<Veltro::ParticipantStatus>(json, "participant_status", ParticipantStatus, Absent::AlsoNull);
  Required(json, "promoted_count", PromotedCount);
  Required(json, "demoted_count", DemotedCount);
  // Nothing sorts the participants, so their order by rank is the one in the JSON, and Write
  // passes it on.
  EachItem<Participant>(json, "participants", Participants, Absent::AlsoNull);
}

void Leaderboard::Write(JsonWriter& json) const {
  WriteOptional(json, "participant_status", ParticipantStatus);
  json.Key("promoted_count").Value(PromotedCount);
  json.Key("demoted_count").Value(DemotedCount);
  WriteOptional(json, "participants", Participants);
}

void LeaderboardResponse::Read(const JsonValue& json) {
  // Qualified because the member Leaderboard hides the type.
  Nested<LeaguesClient::Leaderboard>(json, "leaderboard", Leaderboard, Absent::AlsoNull);
}

void LeaderboardResponse::Write(JsonWriter& json) const { WriteOptional(json, "leaderboard", Leaderboard); }

}  // namespace LeaguesClient
}  // namespace Veltro
