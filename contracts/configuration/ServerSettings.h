#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// The settings of single features within the server's configuration.

struct LeaguesSettings : IJsonReadable {
  Text LeaguesUrl;
  Text LeaderboardUrl;
  Text ParticipantStatusUrl;
  TimeSpan UpdateIntervalLobby;
  TimeSpan UpdateIntervalGame;

  void Read(const JsonValue& json) override;
};
using ILeaguesSettings = const LeaguesSettings;

struct LiveOpsConfiguration : IJsonReadable {
  Text LiveOpsServerURL;  // tells the current event
  Text LiveOpsShowURL;    // the page that shows it

  void Read(const JsonValue& json) override;
};
using ILiveOpsConfiguration = const LiveOpsConfiguration;

struct PlayerProfileConfiguration : IJsonReadable {
  std::int32_t PlayerNameMaxChar = 0;
  Text GetPlayerProfileUrl;
  Text SetPlayerProfilBadgeUrl;
  Text SetPlayerProfileNameUrl;

  void Read(const JsonValue& json) override;
};
using IPlayerProfileConfiguration = const PlayerProfileConfiguration;

struct TimeoutConfiguration : IJsonReadable {
  std::int32_t MaxGameLoadTime = 0;
  std::int32_t MaxResponseTime = 0;
  std::int32_t HighResponsesLimit = 0;

  void Read(const JsonValue& json) override;
};
using ITimeoutConfiguration = const TimeoutConfiguration;

struct TeakConfiguration : IJsonReadable {
  bool TeakEnabled = false;
  Text TeakSecret;

  void Read(const JsonValue& json) override;
};
using ITeakConfiguration = const TeakConfiguration;

// The hours of the day, in local time, that are kept free of notifications. They may span midnight.
struct NotificationsSettings : IJsonReadable {
  TimeSpan BlackoutStartTime;
  TimeSpan BlackoutEndTime;

  void Read(const JsonValue& json) override;
};
using INotificationsSettings = const NotificationsSettings;

// Why a player reports a member of the club.
struct ReportingReason : IJsonReadable {
  std::int32_t Id = 0;
  Text Reason;

  void Read(const JsonValue& json) override;
};
using IReportingReason = const ReportingReason;

// A value that a feature flag brings along. Whoever reads the flag chooses its class and fills it.
struct FeatureFlagParameter {
  virtual ~FeatureFlagParameter() = default;

  Text Name;
  Text Type;
};
using IFeatureFlagParameter = const FeatureFlagParameter;

template <class T>
struct FeatureFlagParameterOf : FeatureFlagParameter {
  T Value{};
};

// How the lobby's play button chooses a game.
enum class PlayNowLogicType : std::int32_t {
  Unknown,
  RandomAllGames,
  RandomMissionsOnly,
  LowestRankingObjective,
  HighestProgressObjective
};

namespace Configuration {

inline constexpr auto PlayNowLogicTypeFactory =
    NamesOf<PlayNowLogicType>({{PlayNowLogicType::RandomAllGames, "random_all_games"},
                               {PlayNowLogicType::RandomMissionsOnly, "random_missions_only"},
                               {PlayNowLogicType::LowestRankingObjective, "lowest_ranking_objective"},
                               {PlayNowLogicType::HighestProgressObjective, "highest_progress_objective"}});

}  // namespace Configuration
}  // namespace Veltro
