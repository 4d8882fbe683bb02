#include "contracts/leagues/Leaderboard.h"

namespace Veltro {

void Participant::Read(const JsonValue& json) {
  Required(json, "participant_id", ParticipantId);
  Required(json, "points", Points);
}

void LeaguesClient::Leaderboard::Read(const JsonValue& json) {
  Nested<Veltro::ParticipantStatus>(json, "participant_status", ParticipantStatus, Absent::AlsoNull);
  Required(json, "promoted_count", PromotedCount);
  Required(json, "demoted_count", DemotedCount);
  EachItem<Participant>(json, "participants", Participants, Absent::AlsoNull);
}

}  // namespace Veltro
