/*
 * Holds the records of a league as plain data, from League down through the season, its round and
 * the tiers to the awards. Each record is filled by its Read and turned back into JSON by its
 * Write. Parents hold their parts through the I-aliases, which are the same types made const, so
 * whoever follows a Ref or a List can look but not change. An empty std::optional, Ref or List
 * means that the JSON gave no value, which is kept apart from 0 or an empty list.
 */
#pragma once

#include "contracts/leagues/ParticipantStatus.h"
#include "contracts/rewards/Award.h"
#include "contracts/rewards/UncollectedReward.h"

// The league of the player's club, and all that belongs to it. Times are in seconds since 1970.
namespace Veltro {

namespace LastRoundResultTypes {

// Same order and numbers as the enum in ParticipantStatusTypes, but other JSON words: promoted
// here, promotion there. The converters can't be swapped, as neither knows the other's words for 0
// and 2.
enum class PromotionStatusEnum : std::int32_t { PROMOTED, NEUTRAL, DEMOTED };

inline constexpr Converter PromotionStatusEnumConverter(
    NamesOf<PromotionStatusEnum>({{PromotionStatusEnum::PROMOTED, "promoted"},
                                  {PromotionStatusEnum::NEUTRAL, "neutral"},
                                  {PromotionStatusEnum::DEMOTED, "demoted"}}));

}  // namespace LastRoundResultTypes

struct Tier : WritableRecord {
  std::int64_t Id = 0;
  Text Name;
  std::optional<std::int64_t> MinimumBet;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ITier = const Tier;

namespace LeaguesClient {

struct Division : WritableRecord {
  Text Name;
  List<Ref<ITier>> Tiers;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IDivision = const Division;

}  // namespace LeaguesClient

struct Round : WritableRecord {
  std::int64_t Number = 0;
  std::int64_t StartTime = 0;
  std::int64_t EndTime = 0;
  std::optional<std::int64_t> NextRoundStartTime;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IRound = const Round;

struct RoundAward : WritableRecord {
  std::int64_t TierId = 0;
  // Entries can be null, since an award that can't be read still keeps its place.
  List<Ref<IAward>> Awards;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IRoundAward = const RoundAward;

// For the clubs from one place to another.
struct RankAward : WritableRecord {
  std::int32_t FromRank = 0;
  // Empty when no end was given, so test it before comparing a rank: FromRank 4 with no ToRank
  // sets no upper bound here.
  std::optional<std::int32_t> ToRank;
  List<Ref<IAward>> Awards;  // null where one couldn't be read

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IRankAward = const RankAward;

// Pairs a tier with ranges of ranks, each with its own awards, where RoundAward gives a tier one
// list whatever the rank.
struct RoundRankAward : WritableRecord {
  std::int64_t TierId = 0;
  List<Ref<IRankAward>> RankRewards;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IRoundRankAward = const RoundRankAward;

namespace LeaguesClient {

struct Season : WritableRecord {
  Text Name;
  std::int64_t EndTime = 0;
  std::int64_t QualifyingLevel = 0;
  Text LobbyComponentName;
  // Declared through IRound, as the member takes the name of the type and would hide it within
  // Season.
  Ref<IRound> Round;
  List<Ref<IRoundAward>> RoundEndAwards;
  List<Ref<IRoundRankAward>> RoundEndRankAwards;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ISeason = const Season;

}  // namespace LeaguesClient

struct NextSeasonInfo : WritableRecord {
  Text LobbyComponentName;
  std::int64_t StartTime = 0;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using INextSeasonInfo = const NextSeasonInfo;

// A club's way through the tiers.
struct OverallParticipationStatus : WritableRecord {
  std::int64_t CurrentTierId = 0;
  std::optional<std::int64_t> PreviousTierId;
  std::int64_t BestTierId = 0;
  std::int64_t CurrentTierUpdateTime = 0;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IOverallParticipationStatus = const OverallParticipationStatus;

struct LastRoundResult : WritableRecord {
  Text SeasonName;
  std::int64_t RoundNumber = 0;
  Text TierName;
  std::int64_t TierId = 0;
  std::int64_t Points = 0;
  std::int64_t Rank = 0;
  // Starts at 0, which is PROMOTED, not NEUTRAL. Read sets it from the JSON, but a record made by
  // hand must set it itself.
  LastRoundResultTypes::PromotionStatusEnum PromotionStatus{};

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILastRoundResult = const LastRoundResult;

// The player's own, in the tournament within the club.
struct IntraGroupLastRoundResult : WritableRecord {
  std::optional<std::int64_t> Points;
  std::optional<std::int64_t> Rank;
  std::optional<std::int64_t> PlayersCount;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IIntraGroupLastRoundResult = const IntraGroupLastRoundResult;

namespace LeaguesClient {

struct UserFlags : WritableRecord {
  bool LeaguesTutorialSeen = false;
  bool LeaguesFirstTimeInSeason = false;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IUserFlags = const UserFlags;

}  // namespace LeaguesClient

// The root record. Every Ref and List in it may be null, as Read accepts a league with any of them
// missing, so check each before following it. A list that is there but empty, as from [], is not
// null and has size 0.
struct League : WritableRecord {
  Ref<IOverallParticipationStatus> OverallParticipationStatus;
  Ref<IParticipantStatus> ParticipantStatus;
  List<Ref<LeaguesClient::IDivision>> Divisions;
  Ref<LeaguesClient::ISeason> ActiveSeason;
  Ref<INextSeasonInfo> NextSeasonInfo;
  Ref<LeaguesClient::IUserFlags> UserFlags;
  Ref<ILastRoundResult> LastRoundResult;
  List<Ref<IUncollectedReward>> UncollectedRewards;  // null where one couldn't be read
  Ref<IIntraGroupLastRoundResult> IntraGroupLastRoundResult;
  List<Ref<IUncollectedReward>> IntraGroupUncollectedRewards;  // of the club's own tournament

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using ILeague = const League;

}  // namespace Veltro
