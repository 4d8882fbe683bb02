#include "sandbox/services/world/Club.h"

#include <algorithm>
#include <span>

namespace Veltro {
namespace {

constexpr std::int64_t CoinsForClubPoint = 100;
constexpr std::int64_t TierOfClub = 22;
constexpr std::int64_t ClubsInAZone = 3;  // that go up, and that go down
constexpr std::int64_t DaysToNextSeason = 28;

struct Competitor {
  std::int64_t Id;
  std::int64_t Points;
};
constexpr Competitor OtherMembers[] = {{9001, 90}, {9002, 40}, {9003, 15}};
constexpr Competitor OtherClubs[] = {{2, 900}, {3, 700}, {4, 500}, {5, 400}, {6, 300}, {7, 200},
                                     {8, 160}, {9, 120}, {10, 80}, {11, 40}, {12, 10}};

// What a player has wagered on one day, which is a round of both competitions.
struct ClubCorner {
  std::int64_t Day = 0;
  std::int64_t Wagered = 0;

  std::int64_t Points() const { return Wagered / CoinsForClubPoint; }
  std::int64_t Start() const { return Day * BackendWorld::Day; }
  std::int64_t End() const { return Start() + BackendWorld::Day; }
};
BOOST_DESCRIBE_STRUCT(ClubCorner, (), (Day, Wagered))

// Who competes, in the order of rank. Of equals the newcomer stands last.
struct Standings {
  Standings(std::span<const Competitor> others, const Competitor& newcomer)
      : Rows(others.begin(), others.end()), Own(newcomer) {
    const auto place =
        std::ranges::find_if(Rows, [&](const auto& other) { return other.Points < Own.Points; });
    Rank = place - Rows.begin() + 1;
    Rows.insert(place, Own);
  }

  std::vector<Competitor> Rows;
  Competitor Own;
  std::int64_t Rank;
};

Standings StandingsInClub(BackendWorld::Account& account) {
  return {OtherMembers,
          {ParseInteger(account.GameAccountId).value(), account.KeepToday<ClubCorner>().Points()}};
}

Standings StandingsInLeague(BackendWorld::Account& account) {
  std::int64_t points = account.KeepToday<ClubCorner>().Points();
  for (const Competitor& member : OtherMembers) points += member.Points;
  return {OtherClubs, {ClubId, points}};
}

void WriteStatus(JsonWriter& json, const Standings& league) {
  const bool isFirst = league.Rank <= ClubsInAZone;
  const bool isLast = league.Rank > std::ssize(league.Rows) - ClubsInAZone;
  json.BeginObject().Key("tier_id").Value(TierOfClub).Key("points").Value(league.Own.Points);
  json.Key("rank").Value(league.Rank);
  json.Key("promotion_status").Value(isFirst ? "promotion" : isLast ? "demotion" : "neutral").EndObject();
}

void WriteParticipantStatus(BackendCall& call) {
  WriteStatus(call.Member("participant_status"), StandingsInLeague(call.Account));
}

// Its divisions stand in leagues.json.
void WriteLeague(BackendCall& call) {
  const auto& today = call.Account.KeepToday<ClubCorner>();
  const std::int64_t nextSeason = today.Start() + DaysToNextSeason * BackendWorld::Day;
  JsonWriter& overall = call.Member("overall_participation_status").BeginObject();
  overall.Key("current_tier_id").Value(TierOfClub).Key("best_tier_id").Value(TierOfClub);
  overall.Key("current_tier_update_time").Value(today.Start()).EndObject();
  WriteParticipantStatus(call);
  JsonWriter& season = call.Member("active_season").BeginObject().Key("name").Value("1");
  season.Key("end_time").Value(nextSeason).Key("qualifying_level").Value(1);
  season.Key("lobby_component_name").Value("").Key("round").BeginObject();
  season.Key("number").Value(today.Day).Key("start_time").Value(today.Start());
  season.Key("end_time").Value(today.End()).Key("next_round_start_time").Value(today.End());
  season.EndObject().EndObject();
  JsonWriter& next = call.Member("next_season_info").BeginObject();
  next.Key("lobby_component_name").Value("").Key("start_time").Value(nextSeason).EndObject();
}

void WriteClubs(BackendCall& call) {
  const Standings league = StandingsInLeague(call.Account);
  JsonWriter& json = call.Member("leaderboard").BeginObject();
  WriteStatus(json.Key("participant_status"), league);
  json.Key("promoted_count").Value(ClubsInAZone).Key("demoted_count").Value(ClubsInAZone);
  json.Key("participants").BeginArray();
  for (const Competitor& club : league.Rows) {
    json.BeginObject().Key("participant_id").Value(club.Id).Key("points").Value(club.Points).EndObject();
  }
  json.EndArray().EndObject();
}

// The tournament within the club. `write` adds what this answer is about.
template <class Write>
void WriteTournament(BackendCall& call, const Write& write) {
  const KeptJson payout = call.World.Sample("tournaments/intra_group/payout_tiers.json");
  const Standings club = StandingsInClub(call.Account);
  JsonWriter& json = call.Member("instance").BeginObject();
  json.Key("pot_amount").Value((*payout)["instance"]["pot_amount"]);
  json.Key("players_count").Value(club.Rows.size());
  json.Key("user_rank").Value(club.Rank).Key("user_points").Value(club.Own.Points);
  write(json, club, (*payout)["instance"]);
  json.EndObject();
}

void WriteMembers(BackendCall& call) {
  WriteTournament(call, [](JsonWriter& json, const Standings& club, const JsonValue&) {
    json.Key("leaderboard").BeginArray();
    for (std::size_t i = 0; i < club.Rows.size(); ++i) {
      json.BeginObject().Key("user_id").Value(club.Rows[i].Id).Key("user_rank").Value(i + 1);
      json.Key("user_points").Value(club.Rows[i].Points).EndObject();
    }
    json.EndArray();
  });
}

void WritePayoutTiers(BackendCall& call) {
  WriteTournament(call, [](JsonWriter& json, const Standings&, const JsonValue& payout) {
    json.Key("payout_tiers").Value(payout["payout_tiers"]);
  });
}

void TellStandings(BackendWorld& world, BackendWorld::Account& account) {
  TellClub(world, "leagues_participant_status", [&](JsonWriter& json) {
    WriteStatus(json.Key("participant_status"), StandingsInLeague(account));
  });
  TellClub(world, "intra_group_tournament_update", [&](JsonWriter& json) {
    const Standings club = StandingsInClub(account);
    json.Key("user_id").Value(club.Own.Id).Key("user_rank").Value(club.Rank);
    json.Key("user_points").Value(club.Own.Points);
  });
}

void EarnPoints(BackendCall& call, std::int64_t wager) {
  auto& today = call.Account.KeepToday<ClubCorner>();
  const std::int64_t before = today.Points();
  today.Wagered += wager;
  if (today.Points() != before) TellStandings(call.World, call.Account);
}

// Whoever looks at yesterday's points at midnight sees them go.
void EndRounds(BackendWorld& world) {
  for (BackendWorld::Account& account : world.Accounts) {
    const std::int64_t before = account.Keep<ClubCorner>().Points();
    if (before != 0 && account.KeepToday<ClubCorner>().Points() != before) TellStandings(world, account);
  }
}

const Row<BackendWorld> club(91, [](BackendWorld& world) {
  world.AnswerService("/api/leagues", WriteLeague);
  world.AnswerService("/api/leagues/leaderboard", WriteClubs);
  world.AnswerService("/api/leagues/participant_status", WriteParticipantStatus);
  world.AnswerService("/api/leagues/top_contributors");
  world.AnswerService("/api/tournaments/intra_group/leaderboard", WriteMembers);
  world.AnswerService("/api/tournaments/intra_group/payout_tiers", WritePayoutTiers);
  world.RoundSettled.Add(
      [](BackendCall& call, const BackendWorld::Round& round) { EarnPoints(call, round.Wager); });
  world.Every(TimeSpan::FromSeconds(1), &EndRounds);
});

}  // namespace

void TellClub(BackendWorld& world, std::string_view event, const std::function<void(JsonWriter&)>& write) {
  JsonWriter json;
  json.BeginObject().Key("event").Value(event);
  write(json);
  world.Push("/clubs/" + std::to_string(ClubId), std::move(json.EndObject()).Text());
}

}  // namespace Veltro
