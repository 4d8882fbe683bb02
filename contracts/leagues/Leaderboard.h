#pragma once

#include "contracts/leagues/ParticipantStatus.h"

namespace Veltro {

// A club in the round of its league.
struct Participant : IJsonReadable {
  std::int32_t ParticipantId = 0;
  std::int64_t Points = 0;

  void Read(const JsonValue& json) override;
};
using IParticipant = const Participant;

namespace LeaguesClient {

// The round that the player's club takes part in.
struct Leaderboard : IJsonReadable {
  Ref<IParticipantStatus> ParticipantStatus;
  std::int32_t PromotedCount = 0;
  std::int32_t DemotedCount = 0;
  List<Ref<IParticipant>> Participants;

  void Read(const JsonValue& json) override;
};
using ILeaderboard = const Leaderboard;

}  // namespace LeaguesClient
}  // namespace Veltro
