/*
 * Holds the data of tournaments as plain structs that fill themselves from JSON. A
 * TournamentUpdate ties many of them together: it carries the tournaments, each with its template
 * and groups, the wins with their leaderboards, and the player. Structs derived from ErrorableData
 * can also bring an error instead of their content. Nested objects are held as pointers to const,
 * so readers can share them without changing them.
 */
#pragma once

#include "contracts/registry/Errors.h"
#include "contracts/tournaments/Group.h"

namespace Veltro {

// A forward declaration is enough here because Player is held only through Ref; code that reads or
// opens one includes Player.h.
struct Player;

enum class GroupingModeType : std::int32_t { ByTier, ByBet };

namespace Tournaments {

// What earns points.
enum class ContributionType : std::int32_t { ByBet, ByWin };

}  // namespace Tournaments

struct TournamentTemplate : IJsonReadable {
  std::int32_t TemplateId = 0;
  Text TournamentName;
  TimeSpan RunTime;
  TimeSpan RunDelay;
  GroupingModeType GroupingMode = GroupingModeType::ByTier;
  Tournaments::ContributionType Contribution = Tournaments::ContributionType::ByBet;

  void Read(const JsonValue& json) override;
};
using ITournamentTemplate = const TournamentTemplate;

struct TournamentData : IJsonReadable {
  Ref<ITournamentTemplate> Template;
  DateTime StartTime;
  DateTime EndTime;
  DateTime GracePeriodEnd;
  // None when the answer names no next start, or gives it as null, empty or 0.
  std::optional<DateTime> NextStartTime;
  List<Ref<IGroup>> Groups;

  void Read(const JsonValue& json) override;
};
using ITournamentData = const TournamentData;

struct TournamentWin : IJsonReadable {
  // Stays 0 when the answer has the id under neither of its two names.
  std::int32_t TournamentWinId = 0;
  std::int32_t TemplateId = 0;
  Text TemplateName;
  std::int32_t InstanceId = 0;
  Text PrizeTierName;
  std::int32_t Rank = 0;
  std::int32_t Points = 0;
  float Value = 0;
  Text PlatformAccountId;
  DateTime WinDate;
  List<Ref<ITournamentLeaderboardEntry>> UserWinLeaderboard;
  List<Ref<ITournamentLeaderboardEntry>> TopLeaderboard;
  List<Ref<ITournamentLeaderboardEntry>> ClosestTierLeaderboard;
  List<Ref<Tournaments::IPayoutTier>> PayoutTiers;

  void Read(const JsonValue& json) override;
};
using ITournamentWin = const TournamentWin;

struct TournamentUpdate : ErrorableData {
  List<Ref<ITournamentData>> Tournaments;
  List<Ref<ITournamentWin>> TournamentWins;
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using ITournamentUpdate = const TournamentUpdate;

struct TournamentWinCollectedData : ErrorableData {
  // Comes from the user key or, without one, from the whole answer; none after a null answer.
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using ITournamentWinCollectedData = const TournamentWinCollectedData;

// How a tournament ended.
struct PreviousTournament : ErrorableData {
  List<Ref<ITournamentLeaderboardEntry>> TopLeaderboard;
  List<Ref<ITournamentLeaderboardEntry>> UserWinLeaderboard;
  List<Ref<Tournaments::IPayoutTier>> PayoutTiers;

  void Read(const JsonValue& json) override;
};
using IPreviousTournament = const PreviousTournament;

// Pushed when a game round has earned points.
struct TournamentContributionResultPush : IJsonReadable {
  Text PlatformAccountId;
  List<std::int32_t> TemplateIds;
  DateTime RoundStartTime;
  // 64 bits leave room for amounts above 2147483647, where the 32-bit Points of TournamentWin end.
  std::int64_t BetAmount = 0;
  std::int64_t Contribution = 0;
  // These are groups, read by the same type as TournamentData::Groups.
  List<Ref<IGroup>> Tournaments;

  void Read(const JsonValue& json) override;
};
using ITournamentContributionResultPush = const TournamentContributionResultPush;

struct TournamentSettings : IJsonReadable {
  bool Enabled = false;
  bool TestMode = false;
  Text TournamentUpdatesUrl;
  Text TournamentWinCollectUrl;
  Text TournamentInstancesUrl;
  TimeSpan UpdateIntervalLobby;
  TimeSpan UpdateIntervalGame;

  void Read(const JsonValue& json) override;
};
using ITournamentSettings = const TournamentSettings;

}  // namespace Veltro
