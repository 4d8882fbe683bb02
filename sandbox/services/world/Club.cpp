#include "sandbox/services/world/Club.h"

#include <algorithm>

#include "sandbox/services/world/Clubs.h"

namespace Veltro {
namespace {

constexpr std::int64_t CoinsForClubPoint = 100;
constexpr std::int64_t ClubsInAZone = 3;  // that go up, and that go down
constexpr std::int64_t DaysToNextSeason = 28;

struct Competitor {
  std::int64_t Id;
  std::int64_t Points;
};

// What a player has wagered on one day, which is a round of both competitions.
struct ClubCorner {
  std::int64_t Day = 0;
  std::int64_t Wagered = 0;

  std::int64_t Points() const { return Wagered / CoinsForClubPoint; }
  std::int64_t Start() const { return Day * BackendWorld::Day; }
  std::int64_t End() const { return Start() + BackendWorld::Day; }
};
BOOST_DESCRIBE_STRUCT(ClubCorner, (), (Day, Wagered))

// The points that the player's screens show.
struct ToldCorner {
  std::int64_t Points = 0;
};
BOOST_DESCRIBE_STRUCT(ToldCorner, (), (Points))

// Who competes, in the order of rank. Of equals the newcomer stands last.
struct Standings {
  Standings(std::vector<Competitor> others, const Competitor& newcomer)
      : Rows(std::move(others)), Own(newcomer) {
    std::ranges::stable_sort(Rows, std::greater(), &Competitor::Points);
    const auto place =
        std::ranges::find_if(Rows, [&](const auto& other) { return other.Points < Own.Points; });
    Rank = place - Rows.begin() + 1;
    Rows.insert(place, Own);
  }

  std::vector<Competitor> Rows;
  Competitor Own;
  std::int64_t Rank;
};

Standings StandingsInClub(BackendWorld& world, BackendWorld::Account& account, std::int32_t club) {
  const std::int64_t own = ParseInteger(account.GameAccountId).value();
  std::vector<Competitor> others;
  for (const ClubMember& member : MembersOf(world, club)) {
    if (member.UserId != own) others.push_back({member.UserId, member.Points});
  }
  return {std::move(others), {own, ClubPointsOf(account)}};
}

// A club plays against those of its tier.
Standings StandingsInLeague(BackendWorld& world, const SandboxClub& home) {
  std::vector<Competitor> others;
  for (const SandboxClub& club : AllClubs(world)) {
    if (club.Id != home.Id && club.Tier == home.Tier) others.push_back({club.Id, PointsOf(world, club.Id)});
  }
  return {std::move(others), {home.Id, PointsOf(world, home.Id)}};
}

void WriteStatus(JsonWriter& json, const SandboxClub& home, const Standings& league) {
  const bool isFirst = league.Rank <= ClubsInAZone;
  const bool isLast = league.Rank > std::ssize(league.Rows) - ClubsInAZone;
  json.BeginObject().Key("tier_id").Value(home.Tier).Key("points").Value(league.Own.Points);
  json.Key("rank").Value(league.Rank);
  json.Key("promotion_status").Value(isFirst ? "promotion" : isLast ? "demotion" : "neutral").EndObject();
}

void WriteParticipantStatus(BackendCall& call) {
  const auto home = HomeOf(call.World, call.Account);
  if (home) WriteStatus(call.Member("participant_status"), *home, StandingsInLeague(call.World, *home));
}

// Its divisions stand in leagues.json.
void WriteLeague(BackendCall& call) {
  const auto& today = call.Account.KeepToday<ClubCorner>();
  const std::int64_t nextSeason = today.Start() + DaysToNextSeason * BackendWorld::Day;
  if (const auto home = HomeOf(call.World, call.Account)) {
    JsonWriter& overall = call.Member("overall_participation_status").BeginObject();
    overall.Key("current_tier_id").Value(home->Tier).Key("best_tier_id").Value(home->Tier);
    overall.Key("current_tier_update_time").Value(today.Start()).EndObject();
    WriteParticipantStatus(call);
  }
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
  const auto home = HomeOf(call.World, call.Account);
  if (!home) return;
  const Standings league = StandingsInLeague(call.World, *home);
  JsonWriter& json = call.Member("leaderboard").BeginObject();
  WriteStatus(json.Key("participant_status"), *home, league);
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
  const auto home = HomeOf(call.World, call.Account);
  if (!home) return call.AnswerNothing();
  const KeptJson payout = call.World.Sample("tournaments/intra_group/payout_tiers.json");
  const Standings club = StandingsInClub(call.World, call.Account, home->Id);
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
  account.Keep<ToldCorner>().Points = ClubPointsOf(account);
  const auto home = HomeOf(world, account);
  if (!home) return;
  TellClub(world, home->Id, "leagues_participant_status", [&](JsonWriter& json) {
    WriteStatus(json.Key("participant_status"), *home, StandingsInLeague(world, *home));
  });
  TellClub(world, home->Id, "intra_group_tournament_update", [&](JsonWriter& json) {
    const Standings club = StandingsInClub(world, account, home->Id);
    json.Key("user_id").Value(club.Own.Id).Key("user_rank").Value(club.Rank);
    json.Key("user_points").Value(club.Own.Points);
  });
}

void EarnPoints(BackendCall& call, std::int64_t wager) {
  if (!HomeOf(call.World, call.Account)) return;
  auto& today = call.Account.KeepToday<ClubCorner>();
  const std::int64_t before = today.Points();
  today.Wagered += wager;
  if (today.Points() != before) TellStandings(call.World, call.Account);
}

// Whoever looks at yesterday's points at midnight sees them go, also if somebody has asked for them since.
void EndRounds(BackendWorld& world) {
  for (BackendWorld::Account& account : world.Accounts) {
    if (account.Keep<ToldCorner>().Points > ClubPointsOf(account)) TellStandings(world, account);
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

std::string ClubChannel(std::int32_t club) { return "/clubs/" + std::to_string(club); }

void TellClub(BackendWorld& world, std::int32_t club, std::string_view event,
              const std::function<void(JsonWriter&)>& write) {
  JsonWriter json;
  json.BeginObject().Key("event").Value(event);
  write(json);
  world.Push(ClubChannel(club), std::move(json.EndObject()).Text());
}

std::int64_t ClubPointsOf(BackendWorld::Account& account) { return account.KeepToday<ClubCorner>().Points(); }

void BeginClubPoints(BackendWorld::Account& account) {
  account.KeepToday<ClubCorner>().Wagered = 0;
  account.Keep<ToldCorner>().Points = 0;
}

}  // namespace Veltro
