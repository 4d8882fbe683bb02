/*
 * Answers what clients ask about the league of clubs and the tournament within a club, and turns
 * wagers into club points. Most answers begin with the player's club, and build their tables anew,
 * so they show the points of that moment. Each settled round adds its wager to the player's
 * corner; when that makes a new point, the standings are pushed to the club's channel. Rounds of
 * the league are ended both before calls and by a timer.
 */
#include "sandbox/services/world/Club.h"

#include <algorithm>
#include <ranges>

#include "sandbox/services/world/ClubRounds.h"
#include "sandbox/services/world/Profiles.h"

namespace Veltro {
namespace {

constexpr std::int64_t CoinsForClubPoint = 100;
// Four weeks.
constexpr std::int64_t SecondsOfSeason = 28 * BackendWorld::Day;

// What a player has wagered in the running round.
struct ClubCorner {
  // In coins, so that small wagers add up: 60 and another 60 make 120, which is one point with 20
  // left towards the next.
  std::int64_t InRound = 0;

  std::int64_t Points() const { return InRound / CoinsForClubPoint; }
};
BOOST_DESCRIBE_STRUCT(ClubCorner, (), (InRound))

void WriteStatus(JsonWriter& json, BackendWorld& world, const SandboxClub& home, const ClubTable& league) {
  // Indexed by the zone that MoveFrom returns, so the order must be that of its values.
  constexpr const char* Zones[] = {"promotion", "neutral", "demotion"};
  const auto [rank, points] = StandingOf(league, home.Id);
  json.BeginObject().Key("tier_id").Value(home.Tier).Key("points").Value(points).Key("rank").Value(rank);
  json.Key("promotion_status").Value(Zones[MoveFrom(world, home.Tier, rank, league).To]).EndObject();
}

void WriteParticipantStatus(BackendCall& call) {
  // Without a club the member is left out of the answer altogether.
  if (const auto home = HomeOf(call.World, call.Account)) {
    WriteStatus(call.Member("participant_status"), call.World, *home, TableOfLeague(call.World, *home));
  }
}

// The same for all tiers.
void WritePrizes(JsonWriter& json, BackendWorld& world) {
  const KeptJson leagues = world.Sample("leagues.json");
  json.BeginArray();
  for (const JsonValue tier : TiersOf(leagues)) {
    json.BeginObject().Key("tier_id").Value(tier["id"]).Key("rank_rewards").BeginArray();
    for (const auto& [from, to, coins] : LeaguePrizes) {
      json.BeginObject().Key("from_rank").Value(from);
      // A prize for a single rank has no to_rank.
      if (to != from) json.Key("to_rank").Value(to);
      json.Key("awards").BeginArray().BeginObject().Key("type").Value("coins").Key("award_data");
      json.BeginObject().Key("amount").Value(coins).EndObject().EndObject().EndArray().EndObject();
    }
    json.EndArray().EndObject();
  }
  json.EndArray();
}

// Its divisions stand in leagues.json.
void WriteLeague(BackendCall& call) {
  const ClubRound& round = RunningRound(call.World);
  if (const auto home = HomeOf(call.World, call.Account)) {
    JsonWriter& overall = call.Member("overall_participation_status").BeginObject();
    // No earlier tiers are looked up, so the best tier is the current one.
    overall.Key("current_tier_id").Value(home->Tier).Key("best_tier_id").Value(home->Tier);
    overall.Key("current_tier_update_time").Value(round.Start).EndObject();
    WriteParticipantStatus(call);
  }
  JsonWriter& season = call.Member("active_season").BeginObject().Key("name").Value("1");
  // Counted from the start of the running round, not of the first one, so the end of the season
  // moves on with the rounds.
  season.Key("end_time").Value(round.Start + SecondsOfSeason).Key("qualifying_level").Value(1);
  season.Key("lobby_component_name").Value("").Key("round").BeginObject();
  season.Key("number").Value(round.Number).Key("start_time").Value(round.Start);
  // The next round starts the moment this one ends, with no pause between them.
  season.Key("end_time").Value(round.End).Key("next_round_start_time").Value(round.End).EndObject();
  WritePrizes(season.Key("round_end_rank_awards"), call.World);
  season.EndObject();
  // Clients read the league again when this time has come, and so hear of their prizes.
  JsonWriter& next = call.Member("next_season_info").BeginObject();
  next.Key("lobby_component_name").Value("").Key("start_time").Value(round.End).EndObject();
  // Last in the answer, and also for players without a club.
  WriteRoundResults(call);
}

void WriteClubs(BackendCall& call) {
  const auto home = HomeOf(call.World, call.Account);
  if (!home) return;
  // Read once for both the status and the list, so that the rank and points in one agree with the
  // other.
  const ClubTable league = TableOfLeague(call.World, *home);
  JsonWriter& json = call.Member("leaderboard").BeginObject();
  WriteStatus(json.Key("participant_status"), call.World, *home, league);
  json.Key("promoted_count").Value(ClubsInAZone).Key("demoted_count").Value(ClubsInAZone);
  json.Key("participants").BeginArray();
  for (const auto& [id, points] : league) {
    json.BeginObject().Key("participant_id").Value(id).Key("points").Value(points).EndObject();
  }
  json.EndArray().EndObject();
}

// Of all clubs.
void WriteTopContributors(BackendCall& call) {
  constexpr std::size_t Most = 20;
  struct Contributor {
    ClubMember Member;
    SandboxClub Club;
  };
  std::vector<Contributor> all;
  for (const SandboxClub& club : AllClubs(call.World)) {
    for (const ClubMember& member : MembersOf(call.World, club)) all.push_back({member, club});
  }
  // Highest first. Being stable, the sort leaves those with equal points in the order of clubs and
  // members, so equal players don't change places between two answers.
  std::ranges::stable_sort(all, std::greater(), [](const Contributor& each) { return each.Member.Points; });
  JsonWriter& json = call.Member("leaderboard").BeginArray();
  // Fewer than that are simply all listed.
  for (const auto& [member, club] : all | std::views::take(Most)) {
    json.BeginObject().Key("user_id").Value(member.UserId).Key("points").Value(member.Points);
    WriteProfile(json.Key("player_profile"), call.World, member.UserId);
    WriteClub(json.Key("club"), call.World, club);
    json.EndObject();
  }
  json.EndArray();
}

// The tournament within the club. `write` adds what this answer is about.
template <class Write>
void WriteTournament(BackendCall& call, const Write& write) {
  const auto home = HomeOf(call.World, call.Account);
  // The other members would have no meaning without a club, so nothing at all is answered.
  if (!home) return call.AnswerNothing();
  const KeptJson payout = call.World.Sample("tournaments/intra_group/payout_tiers.json");
  const ClubTable members = TableOfMembers(call.World, *home);
  const auto [rank, points] = StandingOf(members, UserIdOf(call.Account));
  JsonWriter& json = call.Member("instance").BeginObject();
  // The pot is a fixed amount from the sample; it doesn't grow with the points.
  json.Key("pot_amount").Value((*payout)["instance"]["pot_amount"]);
  json.Key("players_count").Value(members.size());
  json.Key("user_rank").Value(rank).Key("user_points").Value(points);
  // Called while the instance is still open, so it must add whole members and close whatever it
  // opens.
  write(json, members, (*payout)["instance"]);
  json.EndObject();
}

void WriteMembers(BackendCall& call) {
  WriteTournament(call, [](JsonWriter& json, const ClubTable& members, const JsonValue&) {
    json.Key("leaderboard").BeginArray();
    for (std::size_t i = 0; i < members.size(); ++i) {
      // The rank is the place in the table, from 1 on, so the table must come sorted. Members with
      // equal points still get different ranks.
      json.BeginObject().Key("user_id").Value(members[i].Id).Key("user_rank").Value(i + 1);
      json.Key("user_points").Value(members[i].Points).EndObject();
    }
    json.EndArray();
  });
}

void WritePayoutTiers(BackendCall& call) {
  WriteTournament(call, [](JsonWriter& json, const ClubTable&, const JsonValue& payout) {
    json.Key("payout_tiers").Value(payout["payout_tiers"]);
  });
}

void EarnPoints(BackendCall& call, std::int64_t wager) {
  // Wagers made outside a club are not counted, not even for a club joined later.
  if (!HomeOf(call.World, call.Account)) return;
  auto& corner = call.Account.Keep<ClubCorner>();
  const std::int64_t before = corner.Points();
  corner.InRound += wager;
  // Clients see only whole points, so most small wagers need no message. From 190 coins, a wager
  // of 5 leaves 1 point and is silent; 10 more make 205, which is 2 points, and are told.
  if (corner.Points() != before) TellStandings(call.World, call.Account);
}

const Row<BackendWorld> club(91, [](BackendWorld& world) {
  world.AnswerService("/api/leagues", WriteLeague);
  world.AnswerService("/api/leagues/leaderboard", WriteClubs);
  world.AnswerService("/api/leagues/participant_status", WriteParticipantStatus);
  world.AnswerService("/api/leagues/top_contributors", WriteTopContributors);
  world.AnswerService("/api/tournaments/intra_group/leaderboard", WriteMembers);
  world.AnswerService("/api/tournaments/intra_group/payout_tiers", WritePayoutTiers);
  world.RoundSettled.Add(
      [](BackendCall& call, const BackendWorld::Round& round) { EarnPoints(call, round.Wager); });
  // Ends what is due before a call is answered, so that no answer shows a round whose time is up.
  // The timer below does the same while nobody calls.
  world.BeforeCall.Add([&world] { EndRounds(world); });
  world.Every(TimeSpan::FromSeconds(1), &EndRounds);
});

}  // namespace

std::string ClubChannel(std::int32_t club) { return "/clubs/" + std::to_string(club); }

// The object is already open and has its event when `write` is called, which adds further members
// and must leave the object open. It is closed here and sent to the club's channel.
void TellClub(BackendWorld& world, std::int32_t club, std::string_view event,
              const std::function<void(JsonWriter&)>& write) {
  JsonWriter json;
  json.BeginObject().Key("event").Value(event);
  write(json);
  world.Push(ClubChannel(club), std::move(json.EndObject()).Text());
}

// Sends two messages to the player's own club, one with the club's place in the league and one
// with the player's place among the members. Other clubs of the league aren't told, nor are
// members named whose rank has changed because of this player.
void TellStandings(BackendWorld& world, BackendWorld::Account& account) {
  const auto home = HomeOf(world, account);
  if (!home) return;
  TellClub(world, home->Id, "leagues_participant_status", [&](JsonWriter& json) {
    WriteStatus(json.Key("participant_status"), world, *home, TableOfLeague(world, *home));
  });
  TellClub(world, home->Id, "intra_group_tournament_update", [&](JsonWriter& json) {
    const auto [rank, points] = StandingOf(TableOfMembers(world, *home), UserIdOf(account));
    json.Key("user_id").Value(UserIdOf(account)).Key("user_rank").Value(rank);
    json.Key("user_points").Value(points);
  });
}

std::int64_t ClubPointsOf(BackendWorld::Account& account) { return account.Keep<ClubCorner>().Points(); }

// Also drops the coins that didn't make a whole point yet, so 250 coins don't leave 50 for the new
// round.
void BeginClubPoints(BackendWorld::Account& account) { account.Keep<ClubCorner>() = {}; }

// Points are turned back into coins, 3 into 300, and coins towards the next point are kept. Nobody
// is told, so a caller who wants clients to see the change calls TellStandings afterwards.
void AddClubPoints(BackendWorld::Account& account, std::int64_t points) {
  account.Keep<ClubCorner>().InRound += points * CoinsForClubPoint;
}

}  // namespace Veltro
