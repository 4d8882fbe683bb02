/*
 * Gives the tournament tests their common ground: builders for templates, records, catalogues,
 * groups, wins and players, and a clock that moves only when a test says so. The builders that
 * take lists make empty lists rather than null ones, which matters because the tournament code
 * treats the two differently. Tests feed the built records to a tournament or a manager, call Wait
 * to let time pass and then compare states.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/competitions/tournaments/TournamentsManager.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/player/Player.h"
#include "contracts/tournaments/Tournament.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Time.h"
#include "lumen/scene/World.h"

namespace Veltro {

// Tournaments of 10 s, with 5 s of grace.
class TournamentsTestBase : public testing::Test {
 protected:
  using Ids = std::vector<std::int32_t>;

  static Ref<ITournamentTemplate> Template(std::int32_t id) {
    const auto made = MakeRef<TournamentTemplate>();
    made->TemplateId = id;
    return made;
  }
  static List<Ref<ITournamentTemplate>> Templates(const Ids& ids) {
    std::vector<Ref<ITournamentTemplate>> all;
    for (const std::int32_t id : ids) all.push_back(Template(id));
    return MakeList(std::move(all));
  }
  // The times count from now, and a negative start lies in the past. Instance(3, 5, 30) starts in
  // 5 s, ends in 15, has grace until 20 and is held again in 30.
  Ref<ITournamentData> Instance(std::int32_t id, double secondsToStart,
                                std::optional<double> secondsToNext = {}) {
    // Reads the time once, so that all moments of a record are exactly as far apart as the numbers
    // say.
    const auto in = [now = time->Now()](double seconds) { return now + TimeSpan::FromSeconds(seconds); };
    const auto made = MakeRef<TournamentData>();
    made->Template = Template(id);
    made->StartTime = in(secondsToStart);
    made->EndTime = in(secondsToStart + 10);
    made->GracePeriodEnd = in(secondsToStart + 15);
    if (secondsToNext) made->NextStartTime = in(*secondsToNext);
    return made;
  }
  // Games by id, with the templates that they name.
  static Ref<IGamesConfiguration> Catalogue(const std::map<std::int32_t, Ids>& games) {
    std::vector<Ref<IGameConfiguration>> all;
    for (const auto& [id, templates] : games) {
      const auto game = MakeRef<GameConfiguration>();
      game->GameId = id;
      // A game without templates gets an empty list, so it loses its tournaments just as a game
      // left out of the catalogue does.
      game->TournamentsTemplateId = MakeList(templates);
      all.push_back(game);
    }
    const auto made = MakeRef<GamesConfiguration>();
    made->Games = MakeList(std::move(all));
    return made;
  }
  // Each pair is a tier's number and its count of users. The order is kept as given, so tests can
  // pass tiers unsorted or with repeated numbers.
  static Ref<IGroup> GroupWith(std::int32_t rank,
                               const std::vector<std::pair<std::int32_t, std::int32_t>>& tiers = {}) {
    const auto group = MakeRef<Group>();
    group->UserRank = rank;
    std::vector<Ref<Tournaments::IPayoutTier>> all;
    for (const auto& [number, users] : tiers) {
      const auto tier = MakeRef<Tournaments::PayoutTier>();
      tier->Tier = number;
      tier->UsersCount = users;
      all.push_back(tier);
    }
    group->PayoutTiers = MakeList(std::move(all));
    return group;
  }
  static Ref<ITournamentWin> Win(std::int32_t id) {
    const auto made = MakeRef<TournamentWin>();
    made->TournamentWinId = id;
    return made;
  }
  static Ref<IPlayer> PlayerWith(const std::string& accountId) {
    const auto player = MakeRef<Player>();
    player->PlatformAccountId = accountId;
    return player;
  }

  // The cast to a reference throws if one of them is not a Tournament, so a wrong type fails the
  // test rather than being skipped.
  static std::vector<TournamentState> StatesOf(const std::vector<Ref<ITournament>>& tournaments) {
    std::vector<TournamentState> states;
    for (const auto& each : tournaments) states.push_back(dynamic_cast<const Tournament&>(*each).State());
    return states;
  }

  // The clock moves before the step, so what runs in the step sees the new time. One call makes
  // one step however long the wait is, so a test that wants to see every state has to wait in
  // small pieces.
  void Wait(double seconds) {
    clock.Advance(TimeSpan::FromSeconds(seconds));
    Lumen::World::Step(0.02);
  }

  // Members are made in this order, so the clock is in place before the time and the deferred
  // calls.
  TestClock clock;
  const Ref<IScheduler> scheduler = Scheduler::Instance();
  const Ref<Time> time = MakeRef<Time>();
  const Ref<IDeferredCallFactory> calls = MakeRef<DeferredCallFactory>();
};

}  // namespace Veltro
