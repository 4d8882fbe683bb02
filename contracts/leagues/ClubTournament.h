/*
 * Models two answers about a club's tournament, the leaderboard and the payouts, both built on
 * ClubTournamentInstance. Every record here can be read and written. The namespace
 * TournamentsClient is closed and reopened because the types depend on each other in turn: the
 * instance needs LeaderboardItem, and LeaderboardResponse needs the instance.
 */
#pragma once

#include "contracts/registry/Writing.h"

// The tournament of the members of a club.
namespace Veltro {

namespace TournamentsClient {

// A member of the club.
struct LeaderboardItem : WritableRecord {
  // Optional fields keep a value that wasn't sent apart from a real 0.
  std::optional<std::int32_t> UserId;
  std::optional<std::int32_t> UserRank;
  std::optional<std::int64_t> UserPoints;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeaderboardItem = const LeaderboardItem;

}  // namespace TournamentsClient

// What all answers say of it.
struct ClubTournamentInstance : WritableRecord {
  std::optional<std::int64_t> PotAmount;
  std::optional<std::int32_t> PlayersCount;
  // The user's own rank, which stands beside the leaderboard and isn't looked up in it.
  std::optional<std::int32_t> UserRank;
  std::optional<std::int64_t> UserPoints;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

struct LeaderboardResponseInstance : ClubTournamentInstance {
  List<Ref<TournamentsClient::ILeaderboardItem>> Leaderboard;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeaderboardResponseInstance = const LeaderboardResponseInstance;

namespace TournamentsClient {

// LeaguesClient has a LeaderboardResponse too, with other contents, so the namespace matters
// wherever both are in sight.
struct LeaderboardResponse : WritableRecord {
  Ref<ILeaderboardResponseInstance> Instance;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeaderboardResponse = const LeaderboardResponse;

// What each of the next UsersCount members wins, beginning with the first: both prizes together.
struct PayoutTier : WritableRecord {
  std::int32_t TierNumber = 0;
  Text TierName;
  // A count, not a last rank. Tiers with counts 1, 2 and 5 cover rank 1, ranks 2 to 3 and ranks 4
  // to 8, so finding a member's tier means adding up the counts in order.
  std::int32_t UsersCount = 0;
  std::int64_t FixedPrize = 0;
  // A double, unlike FixedPrize, so the sum of both can have a fraction.
  double VariablePrize = 0;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IPayoutTier = const PayoutTier;

}  // namespace TournamentsClient

struct PayoutResponseInstance : ClubTournamentInstance {
  List<Ref<TournamentsClient::IPayoutTier>> PayoutTiers;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IPayoutResponseInstance = const PayoutResponseInstance;

// Lies in Veltro itself, while its counterpart LeaderboardResponse lies in TournamentsClient.
struct PayoutResponse : WritableRecord {
  Ref<IPayoutResponseInstance> Instance;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IPayoutResponse = const PayoutResponse;

}  // namespace Veltro
