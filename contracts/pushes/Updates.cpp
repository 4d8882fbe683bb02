/*
 * Reads the updates of clubs, leagues and the thermometer. The members read here are required: an
 * absent one throws and rejects the whole update, so a record that was read has no field left at
 * its default by omission.
 */
#include "contracts/pushes/Updates.h"

#include "contracts/leagues/ParticipantStatus.h"
#include "contracts/missions/MissionObjective.h"
#include "contracts/thermometer/ThermometerConfig.h"

namespace Veltro {

void ChatPrivilegeUpdate::Read(const JsonValue& json) {
  Required(json, "account_id", UserId);
  Required(json, "is_chat_allowed", IsChatAllowed);
}

void IntraGroupTournamentUpdate::Read(const JsonValue& json) {
  Required(json, "user_id", UserId);
  Required(json, "user_rank", Rank);
  Required(json, "user_points", Points);
}

void MissionProgressUpdate::Read(const JsonValue& json) {
  Required(json, "club_id", ClubId);
  // Null items aren't skipped but handed on to be read like the others.
  EachItem<PlwMissionObjective>(json, "objectives", MissionObjectives, Absent::Fails);
}

void ParticipantStatusUpdate::Read(const JsonValue& json) {
  // The update has the same shape as the response, so it is read as one and only the status is
  // kept.
  ParticipantStatus = ToObject<ParticipantStatusResponse>(json)->ParticipantStatus;
}

void UserRemovedFromClubUpdate::Read(const JsonValue& json) { Required(json, "club", Club); }

void ThermometerUpdate::Read(const JsonValue& json) {
  Required(json, "current_value", CurrentValue);
  // Fails without a config, whereas Nested would by default leave it null.
  Nested<ThermometerConfig>(json, "thermometer_config", Config, Absent::Fails);
}

void ThermometerPrizeUpdate::Read(const JsonValue& json) {
  Required(json, "collect_id", CollectId);
  Required(json, "expiration_time", ExpirationTime);
}

}  // namespace Veltro
