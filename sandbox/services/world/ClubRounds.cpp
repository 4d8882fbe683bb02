/*
 * Ends club rounds by the clock and pays out for them. EndRounds compares the time with the end of
 * the kept ClubRound; once that has passed, Close works out each club's place and tier move,
 * stores results and prizes with the accounts, moves the clubs and starts the players' points
 * anew. Tables are built from the members' current points, so they have to be read before points
 * or tiers change. WriteRoundResults later reports the stored result without looking at a table.
 */
#include "sandbox/services/world/ClubRounds.h"

#include <algorithm>

#include "sandbox/services/world/Club.h"
#include "sandbox/services/world/Rewards.h"

namespace Veltro {
namespace {

using Account = BackendWorld::Account;

constexpr const char* LeagueSource = "leagues_round_reward";
constexpr const char* TournamentSource = "intra_group_tournament";

// How a player's latest round went.
struct ClubResultCorner {
  std::int64_t Round = 0;  // 0: there was none
  std::int64_t Tier = 0;
  std::string Promotion;
  std::int64_t ClubPoints = 0;
  std::int64_t ClubRank = 0;
  std::int64_t Points = 0;
  std::int64_t Rank = 0;
  std::int64_t PlayersCount = 0;
};
BOOST_DESCRIBE_STRUCT(ClubResultCorner, (),
                      (Round, Tier, Promotion, ClubPoints, ClubRank, Points, Rank, PlayersCount))

std::string NameOfTier(BackendWorld& world, std::int64_t id) {
  const KeptJson leagues = world.Sample("leagues.json");
  for (const JsonValue tier : TiersOf(leagues)) {
    if (tier["id"].AsLong() == id) return tier.TextOf("name");
  }
  return "";
}

// Highest points first. The sort is stable, so equals keep the order in which the table was
// filled, and both tables rely on this to put players last.
void SortByRank(ClubTable& table) { std::ranges::stable_sort(table, std::greater(), &Competitor::Points); }

// ---- The end of a round

std::int64_t LeaguePrizeOf(std::int64_t rank) {
  for (const auto& [from, to, coins] : LeaguePrizes) {
    if (rank >= from && rank <= to) return coins;
  }
  return 0;
}

// The tiers tell only how many places they have, so a running sum finds where each ends. With
// counts of 1 and 2 they end at places 1 and 3, and rank 3 gets the second tier's prize. Ranks
// beyond the last tier get 0.
std::int64_t TournamentPrizeOf(BackendWorld& world, std::int64_t rank) {
  const KeptJson payout = world.Sample("tournaments/intra_group/payout_tiers.json");
  std::int64_t last = 0;  // place of the tier
  for (const JsonValue tier : (*payout)["instance"]["payout_tiers"].EachItem()) {
    last += tier["users_count"].AsLong();
    if (rank <= last) return tier["fixed_prize"].AsLong() + tier["variable_prize"].AsLong();
  }
  return 0;
}

void GivePrize(Account& account, const char* source, const ClubRound& round, std::int64_t coins) {
  if (coins == 0) return;
  JsonWriter item;
  item.BeginObject().Key("type").Value("coins").Key("value").Value(coins).EndObject();
  GrantReward(account, {source, std::to_string(round.Number), *KeptJson::Parse(item.Text())}, true);
}

// The result that belongs to a prize stays until that was collected.
bool IsResultWanted(Account& account) {
  return !WaitingRewards(account, LeagueSource).empty() || !WaitingRewards(account, TournamentSource).empty();
}

struct ClubResult {
  SandboxClub Club;
  Standing InLeague;
  TierMove Move;
};

void Reward(BackendWorld& world, Account& account, const ClubResult& club, const ClubRound& round) {
  // Indexed by TierMove::Direction, so the order has to be that of Up, Stay, Down.
  constexpr const char* Promotions[] = {"promoted", "neutral", "demoted"};
  const ClubTable members = TableOfMembers(world, club.Club);
  const Standing own = StandingOf(members, ParseInteger(account.GameAccountId).value());
  // With no older prize waiting, a player without points still gets the result stored, but the
  // return further down keeps prizes away.
  if (own.Points == 0 && IsResultWanted(account)) return;
  account.Keep<ClubResultCorner>() = {.Round = round.Number,
                                      .Tier = club.Club.Tier,
                                      .Promotion = Promotions[club.Move.To],
                                      .ClubPoints = club.InLeague.Points,
                                      .ClubRank = club.InLeague.Rank,
                                      .Points = own.Points,
                                      .Rank = own.Rank,
                                      .PlayersCount = std::ssize(members)};
  if (own.Points == 0) return;
  GivePrize(account, LeagueSource, round, LeaguePrizeOf(club.InLeague.Rank));
  GivePrize(account, TournamentSource, round, TournamentPrizeOf(world, own.Rank));
}

void Close(BackendWorld& world, const ClubRound& round) {
  std::map<std::int32_t, ClubResult> results;
  std::map<std::int64_t, ClubTable> leagues;
  for (const SandboxClub& club : AllClubs(world)) {
    ClubTable& league = leagues[club.Table];
    // Clubs with the same Table share one league table, built for the first of them. It holds at
    // least that club, so it isn't built twice.
    if (league.empty()) league = TableOfLeague(world, club);
    const Standing place = StandingOf(league, club.Id);
    results.emplace(club.Id, ClubResult{club, place, MoveFrom(world, club.Tier, place.Rank, league)});
  }
  for (Account& account : world.Accounts) {
    if (const auto home = HomeOf(world, account)) Reward(world, account, results.at(home->Id), round);
  }
  for (const auto& [id, result] : results) {
    if (result.Move.To != TierMove::Stay) MoveToTier(world, id, result.Move.Tier);
  }
  // Whoever had points is noted before the reset. Telling waits for a loop of its own, since a
  // club's standing sums up all members and would still hold points of accounts not yet reset.
  std::vector<Account*> players;
  for (Account& account : world.Accounts) {
    if (ClubPointsOf(account) != 0) players.push_back(&account);
    BeginClubPoints(account);
  }
  for (Account* player : players) TellStandings(world, *player);
}

void WriteRewards(JsonWriter& json, Account& account, const char* source) {
  json.BeginArray();
  for (const KeptJson& reward : WaitingRewards(account, source)) json.Value(*reward);
  json.EndArray();
}

}  // namespace

const ClubRound& RunningRound(BackendWorld& world) { return world.Keep<ClubRound>(); }

// One round is closed, however long the backend was away. Who changes the length shortens or prolongs the
// running one.
void EndRounds(BackendWorld& world) {
  auto& running = world.Keep<ClubRound>();
  const std::int64_t now = BackendWorld::Now();
  // End is 0 only before the first round, when there is nothing to close. Close reads the old
  // round through this reference, so it is replaced afterwards.
  if (running.End != 0 && now >= running.End) Close(world, running);
  const std::int64_t length = world.Keep<ClubRules>().RoundLength;
  // Rounds lie on a grid counted from 1970, not from the last end. At 1798826400 with a length of
  // 86400 the number is 20819, and the round spans 1798761600 to 1798848000.
  const std::int64_t number = now / length;
  running = {number, number * length, (number + 1) * length};
}

std::vector<JsonValue> TiersOf(const KeptJson& leagues) {
  std::vector<JsonValue> tiers;
  for (const JsonValue division : (*leagues)["divisions"].EachItem()) {
    // Divisions are joined into one ladder, so the last tier of one borders on the first of the
    // next.
    for (const JsonValue tier : division["tiers"].EachItem()) tiers.push_back(tier);
  }
  return tiers;
}

ClubTable TableOfLeague(BackendWorld& world, const SandboxClub& club) {
  ClubTable table;
  // Clubs with players are gathered apart and appended last, which leaves them behind others with
  // equal points.
  ClubTable ofPlayers;
  for (const SandboxClub& each : AllClubs(world)) {
    if (each.Table != club.Table) continue;
    (PlayersIn(world, each.Id).empty() ? table : ofPlayers).push_back({each.Id, PointsOf(world, each)});
  }
  table.insert(table.end(), ofPlayers.begin(), ofPlayers.end());
  SortByRank(table);
  return table;
}

ClubTable TableOfMembers(BackendWorld& world, const SandboxClub& club) {
  ClubTable table;
  for (const ClubMember& member : MembersOf(world, club)) table.push_back({member.UserId, member.Points});
  SortByRank(table);
  return table;
}

Standing StandingOf(const ClubTable& table, std::int64_t id) {
  // The id has to be in the table, since the entry is read without a check. Equals get different
  // ranks.
  const auto own = std::ranges::find(table, id, &Competitor::Id);
  return {own - table.begin() + 1, own->Points};
}

TierMove MoveFrom(BackendWorld& world, std::int64_t tier, std::int64_t rank, const ClubTable& table) {
  const KeptJson leagues = world.Sample("leagues.json");
  const std::vector<JsonValue> tiers = TiersOf(leagues);
  const auto own = std::ranges::find(tiers, tier, [](const JsonValue& each) { return each["id"].AsLong(); });
  if (own == tiers.end()) return {TierMove::Stay, tier};
  // In a table of 12, ranks 1 to 3 go up and 10 to 12 go down. The upper zone is tested first and
  // so wins in a table too small for both. At either end of the ladder the club stays.
  if (rank <= ClubsInAZone) {
    if (own + 1 != tiers.end()) return {TierMove::Up, own[1]["id"].AsLong()};
  } else if (rank > std::ssize(table) - ClubsInAZone) {
    if (own != tiers.begin()) return {TierMove::Down, own[-1]["id"].AsLong()};
  }
  return {TierMove::Stay, tier};
}

void WriteRoundResults(BackendCall& call) {
  const auto& last = call.Account.Keep<ClubResultCorner>();
  // Round 0 leaves the result out, while the lists of rewards are written even when empty.
  if (last.Round != 0) {
    JsonWriter& league = call.Member("last_round_result").BeginObject();
    league.Key("season_name").Value("1").Key("round_number").Value(last.Round);
    league.Key("tier_name").Value(NameOfTier(call.World, last.Tier)).Key("tier_id").Value(last.Tier);
    league.Key("points").Value(last.ClubPoints).Key("rank").Value(last.ClubRank);
    league.Key("promotion_status").Value(last.Promotion).EndObject();
  }
  WriteRewards(call.Member("uncollected_rewards"), call.Account, LeagueSource);
  if (last.Round != 0) {
    JsonWriter& tournament = call.Member("intra_group_last_round_result").BeginObject();
    tournament.Key("points").Value(last.Points).Key("rank").Value(last.Rank);
    tournament.Key("players_count").Value(last.PlayersCount).EndObject();
  }
  WriteRewards(call.Member("intra_group_uncollected_rewards"), call.Account, TournamentSource);
}

}  // namespace Veltro
