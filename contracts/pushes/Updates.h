/*
 * Small records for updates about club members, tournament ranks, missions, league status and the
 * thermometer. Each is filled by one call of Read, and the types they refer to are only declared
 * here. Whoever looks inside a mission objective, a status or a config has to include its header.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

struct MissionObjectiveMembers;
struct ParticipantStatus;
struct ThermometerConfig;

// Pushes of clubs, of their leagues and of the thermometer.

struct ChatPrivilegeUpdate : IJsonReadable {
  std::int32_t UserId = 0;  // of the member who may or may not write
  bool IsChatAllowed = false;

  void Read(const JsonValue& json) override;
};
using IChatPrivilegeUpdate = const ChatPrivilegeUpdate;

struct IntraGroupTournamentUpdate : IJsonReadable {
  std::int32_t UserId = 0;
  std::int32_t Rank = 0;
  std::int64_t Points = 0;

  void Read(const JsonValue& json) override;
};
using IIntraGroupTournamentUpdate = const IntraGroupTournamentUpdate;

struct MissionProgressUpdate : IJsonReadable {
  std::int32_t ClubId = 0;
  // Starts as an empty list, not null, so it can be gone through even in a record that was never
  // read.
  List<Ref<const MissionObjectiveMembers>> MissionObjectives = EmptyList();

  void Read(const JsonValue& json) override;
};
using IMissionProgressUpdate = const MissionProgressUpdate;

struct ParticipantStatusUpdate : IJsonReadable {
  // The type is qualified because the field has the same name. Null when the backend sends a null
  // status.
  Ref<const Veltro::ParticipantStatus> ParticipantStatus;

  void Read(const JsonValue& json) override;
};
using IParticipantStatusUpdate = const ParticipantStatusUpdate;

struct UserRemovedFromClubUpdate : IJsonReadable {
  // A plain number under "club", not a nested record.
  std::int32_t Club = 0;

  void Read(const JsonValue& json) override;
};
using IUserRemovedFromClubUpdate = const UserRemovedFromClubUpdate;

struct ThermometerUpdate : IJsonReadable {
  std::int32_t CurrentValue = 0;
  // Null only until Read succeeds, since an update without a config is rejected.
  Ref<const ThermometerConfig> Config;

  void Read(const JsonValue& json) override;
};
using IThermometerUpdate = const ThermometerUpdate;

struct ThermometerPrizeUpdate : IJsonReadable {
  std::int64_t CollectId = 0;
  // Kept as the number that was sent, with no conversion to a DateTime.
  std::int64_t ExpirationTime = 0;

  void Read(const JsonValue& json) override;
};
using IThermometerPrizeUpdate = const ThermometerPrizeUpdate;

}  // namespace Veltro
