/*
 * Derives the tournaments' runs from the clock and stores only what a player has wagered in them.
 * LatestRuns brings both together for its two users: Compete adds the wager of a settled round to
 * the runs that its game belongs to, and UpdateTournaments lists the runs on request. Other
 * players don't exist, so a rank follows from the player's own points.
 */
#include <algorithm>

#include "sandbox/services/world/BackendWorld.h"
#include "sandbox/services/world/Catalogue.h"

namespace Veltro {
namespace {

constexpr std::int64_t SecondsToNextRun = 900;
constexpr std::int64_t SecondsOfRun = 600;
constexpr std::int64_t SecondsOfGrace = 60;
constexpr std::int64_t CoinsForTournamentPoint = 100;
constexpr std::int64_t PointsForAPlace = 10;
constexpr std::int64_t PlayersInGroup = 64;

// What a player has wagered in the latest run that they took part in, by tournament.
struct TournamentsCorner {
  struct Entry {
    std::int64_t Start = 0;
    std::int64_t Wagered = 0;

    std::int64_t Points() const { return Wagered / CoinsForTournamentPoint; }
  };
  std::map<std::string, Entry> Entries;
};
BOOST_DESCRIBE_STRUCT(TournamentsCorner::Entry, (), (Start, Wagered))
BOOST_DESCRIBE_STRUCT(TournamentsCorner, (), (Entries))

// The latest run of one tournament, and the player's part in it.
struct TournamentRun {
  JsonValue Template;
  std::int64_t Start = 0;
  TournamentsCorner::Entry Entry;

  std::string Id() const { return Template.TextOf("template_id"); }
  std::int64_t End() const { return Start + SecondsOfRun; }
};

// Each begins half a period after the one before it in session_start.json, so that one of them runs.
std::vector<TournamentRun> LatestRuns(const KeptJson& session, BackendWorld::Account& account) {
  const auto& entries = account.Keep<TournamentsCorner>().Entries;
  std::vector<TournamentRun> runs;
  std::int64_t delay = 0;
  for (const JsonValue each : (*session)["tournament_templates"].EachItem()) {
    const std::int64_t now = BackendWorld::Now();
    // Goes back to the latest start: at 10'000 with a delay of 450, (10'000 - 450) % 900 is 550,
    // so the run began at 9'450.
    TournamentRun& run = runs.emplace_back(each, now - (now - delay) % SecondsToNextRun);
    const auto entry = entries.find(run.Id());
    // An entry of an earlier run doesn't count. The player begins at 0, and Compete later
    // overwrites it.
    run.Entry = entry != entries.end() && entry->second.Start == run.Start
                    ? entry->second
                    : TournamentsCorner::Entry{run.Start};
    // Delays are 0, 450, 900 and so on. Runs from 0 to 600 and from 450 to 1'050 overlap, and the
    // third template runs along with the first.
    delay += SecondsToNextRun / 2;
  }
  return runs;
}

void WriteGroup(JsonWriter& json, const TournamentRun& run) {
  const std::int64_t points = run.Entry.Points();
  json.BeginArray().BeginObject().Key("instance_id").Value(1).Key("pot_amount").Value(50'000);
  json.Key("players_count").Value(PlayersInGroup).Key("players_above_threshold").Value(10);
  // Every 10 points are a place: 250 points give 64 - 25 = 39, and from 630 on the rank stays 1.
  json.Key("user_rank").Value(std::max<std::int64_t>(PlayersInGroup - points / PointsForAPlace, 1));
  json.Key("user_points").Value(points).EndObject().EndArray();
}

void UpdateTournaments(BackendCall& call) {
  const KeptJson session = call.World.Sample("session_start.json");
  const std::string ids = call.Request.Field("template_ids").value_or("");
  JsonWriter& json = call.Member("tournaments").BeginArray();
  for (const TournamentRun& run : LatestRuns(session, call.Account)) {
    // Without ids, all tournaments are listed, also those whose latest run is over.
    if (!ids.empty() && std::ranges::count(Split(ids, ','), run.Id()) == 0) continue;
    json.BeginObject().Members(run.Template);
    json.Key("start_time").Value(run.Start).Key("end_time").Value(run.End());
    json.Key("grace_period_end").Value(run.End() + SecondsOfGrace);
    json.Key("next_start_time").Value(run.Start + SecondsToNextRun);
    WriteGroup(json.Key("instances"), run);
    json.EndObject();
  }
  json.EndArray();
}

// A game without such a list takes part in none.
bool RunsIn(const JsonValue& game, const TournamentRun& run) {
  const auto ids = game.Find("tournaments_template_ids");
  return ids && std::ranges::count(ids->EachItem(), run.Id(), &JsonValue::AsString) > 0;
}

void Compete(BackendCall& call, std::int64_t wager) {
  const KeptJson session = call.World.Sample("session_start.json");
  const KeptJson games = call.World.Sample(CatalogueFile);
  const JsonValue game = DescriptionOf(*games, call.Json->TextOf("game_id"));
  const std::int64_t now = BackendWorld::Now();
  for (TournamentRun& run : LatestRuns(session, call.Account)) {
    // After its end a run stays the latest for another 300 seconds, in which wagers no longer
    // count.
    if (now >= run.End() || !RunsIn(game, run)) continue;
    const std::int64_t before = run.Entry.Points();
    run.Entry.Wagered += wager;
    // The run holds a copy of the entry, so it has to be written back, and before the check for
    // points. Otherwise wagers too small for a point would be forgotten.
    call.Account.Keep<TournamentsCorner>().Entries[run.Id()] = run.Entry;
    // Taken from the totals, so that small wagers add up: 60 and another 60 gain 0 and then 1, as
    // 120 / 100 is 1.
    const std::int64_t gained = run.Entry.Points() - before;
    if (gained == 0) continue;
    call.World.Tell(call.Account, "tournament_contribution_result", [&](JsonWriter& json) {
      json.Key("template_ids").BeginArray().Value(run.Template["template_id"]).EndArray();
      json.Key("round_start_time").Value(now).Key("contribution").Value(gained);
      WriteGroup(json.Key("tournaments"), run);
    });
  }
}

const Row<BackendWorld> tournaments(92, [](BackendWorld& world) {
  world.Answer("/api/tournament_updates", UpdateTournaments);
  // Comes when a round is settled, so a wager without an end doesn't count yet.
  world.RoundSettled.Add(
      [](BackendCall& call, const BackendWorld::Round& round) { Compete(call, round.Wager); });
});

}  // namespace
}  // namespace Veltro
