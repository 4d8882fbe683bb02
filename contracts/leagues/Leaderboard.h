#pragma once

#include "contracts/leagues/ParticipantStatus.h"

namespace Veltro {

// A club in the round of its league.
struct Participant : WritableRecord {
  std::int32_t ParticipantId = 0;
  std::int64_t Points = 0;
  Text Name;
  Text AvatarId;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IParticipant = const Participant;

namespace LeaguesClient {

// The round that the player's club takes part in.
struct Leaderboard : WritableRecord {
  Ref<IParticipantStatus> ParticipantStatus;
  std::int32_t PromotedCount = 0;
  std::int32_t DemotedCount = 0;
  List<Ref<IParticipant>> Participants;  // in the order of rank

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeaderboard = const Leaderboard;

struct LeaderboardResponse : WritableRecord {
  Ref<LeaguesClient::ILeaderboard> Leaderboard;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeaderboardResponse = const LeaderboardResponse;

}  // namespace LeaguesClient
}  // namespace Veltro
