/*
 * Builds jackpot templates, games and statuses for tests, and a fixture that wires the jackpot
 * services to a test backend. A test usually calls StartSession() to publish the configuration and
 * the session data through the router, then Answer() to publish jackpot values as if the backend
 * had sent them. The services hold that same router, manager and test backend, so a test can drive
 * them from outside and look at the results.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/ingame/jackpots/GameUpdateService.h"
#include "app/ingame/jackpots/JackpotsService.h"
#include "backend/api/GameUpdateResponse.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/TestUser.h"
#include "base/Clock.h"
#include "base/Format.h"
#include "contracts/registry/TestRecords.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"

namespace Veltro {

// Jackpots as the backend tells of them, for tests.

// "wap" and the like, with a tier for each name. A single one has none. More members can follow.
inline Ref<IJackpotTemplate> JackpotFor(std::string_view type, std::int32_t id, std::int64_t minWager,
                                        std::int64_t maxWager, const std::vector<std::string>& tiers = {},
                                        std::string_view more = "") {
  // The template goes through the JSON parser and the real factory, so tests cover the reading of
  // it as well. Two names give the positions 0 and 1, with a comma before the second only.
  std::string all;
  for (std::size_t i = 0; i < tiers.size(); ++i) {
    all += Format(R"({0}{{"tier_position": {1}, "tier_name": "{2}"}})", i ? ", " : "", i, tiers[i]);
  }
  // The extra text comes straight after the bracket that closes the tiers, so it must begin with
  // its own comma. Nothing is escaped, so names with quotes would break the JSON.
  return JackpotTemplatesFactory::Create(*KeptJson::Parse(Format(
      R"({{"jackpot_template_type": "{0}", "id": {1}, "min_wager": {2}, "max_wager": {3},
                  "{4}": [{5}]{6}}})",
      type, id, minWager, maxWager, type == "multi_tier" ? "multitiers" : "jackpot_tiers", all, more)));
}

// The game only names its templates by id. The templates themselves come from JackpotFor() and
// meet the game in StartSession().
inline Ref<GameConfiguration> GameWith(std::int32_t gameId, const std::vector<std::int32_t>& templates) {
  const auto game = MakeRef<GameConfiguration>();
  game->GameId = gameId;
  std::vector<Ref<IGameJackpotTemplate>> named;
  for (const std::int32_t id : templates) {
    const auto one = MakeRef<GameJackpotTemplate>();
    one->Id = id;
    named.push_back(one);
  }
  game->GameJackpotTemplates = MakeList(std::move(named));
  return game;
}

// With the values of the tiers by position.
inline Ref<IJackpotStatus> StatusOf(std::int32_t id, const std::vector<std::int64_t>& values,
                                    std::optional<std::int64_t> second = {}) {
  // Needs at least one value, as the first is also the value of the whole jackpot. The values 900
  // and 40 give a jackpot of 900 with 900 at position 0 and 40 at position 1.
  const auto status = MakeRef<JackpotStatus>();
  status->TemplateId = id;
  status->Value = values.front();
  if (second) status->Timestamp = DateTime::FromUnixSeconds(*second);
  std::vector<Ref<IJackpotTierStatus>> tiers;
  for (const std::int64_t value : values) {
    const auto tier = MakeRef<JackpotTierStatus>();
    // Read before the tier is added, so the size so far is its position.
    tier->Position = static_cast<std::int32_t>(tiers.size());
    tier->Value = value;
    tiers.push_back(tier);
  }
  status->JackpotTierStatuses = MakeList(std::move(tiers));
  return status;
}

// Keeps the order of the tiers, so that a test can compare whole lists by their hashes.
inline std::vector<std::string> HashesOf(const std::vector<Ref<Jackpots::ITier>>& tiers) {
  std::vector<std::string> hashes;
  for (const auto& tier : tiers) hashes.push_back(tier->Hash());
  return hashes;
}

// The services of the jackpots, and a backend that tells what the test says.
class JackpotsTest : public Tracked, public testing::Test {
 protected:
  // In here the names jackpots and updates mean the parameter and the local configuration, not the
  // services of the fixture.
  void StartSession(std::vector<Ref<IJackpotTemplate>> jackpots, std::vector<Ref<IGameConfiguration>> games,
                    List<Ref<const AbTest>> experiments = EmptyList()) {
    const auto settings = MakeRef<ServerConfiguration>();
    const auto updates = MakeRef<GameUpdateConfiguration>();
    updates->Interval = 30;
    settings->GameUpdates = updates;
    const auto percents = MakeRef<JackpotConfiguration>();
    percents->InitialAmountPercents = 100;
    settings->Jackpots = percents;
    const auto session = MakeRef<InitData>();
    session->Settings = settings;
    session->AbTesting = std::move(experiments);
    session->JackpotsTemplates = MakeList(std::move(jackpots));
    session->GamesConfiguration = Catalogue(std::move(games));
    // The settings go out on their own before the session that also holds them, so whoever listens
    // for the configuration has it by the time the session arrives.
    router->Publish<IConfiguration>(settings);
    router->Publish<IInitData>(session);
  }
  static Ref<IGamesConfiguration> Catalogue(std::vector<Ref<IGameConfiguration>> games) {
    const auto all = MakeRef<GamesConfiguration>();
    all->Games = MakeList(std::move(games));
    return all;
  }
  // The answer to a request for the jackpots of that game, or of the lobby.
  void Answer(std::optional<std::int32_t> gameId, std::vector<Ref<IJackpotStatus>> statuses) {
    // Published directly, so no request has to be waiting for it. The flag and the game id mark
    // what the answer is for.
    const auto update = MakeRef<JackpotsUpdate>();
    update->Jackpots = MakeList(std::move(statuses));
    const auto answer = MakeRef<GameUpdateResponse>();
    answer->IsJackpotsRequest = true;
    answer->RequestGameId = gameId;
    answer->JackpotsUpdate = update;
    router->Publish<IGameUpdate>(answer);
  }

  // The order of these members matters: they are made from top to bottom, and the two services at
  // the end take the manager, backend, router and user declared above them.
  TestClock clock;
  Ref<IScheduler> scheduler = Scheduler::Instance();
  Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  Ref<JackpotManager> manager = MakeRef<JackpotManager>();
  const Ref<TestUser> user = MakeRef<TestUser>("me");
  Ref<JackpotsService> jackpots = MakeRef<JackpotsService>(manager, ebrix, router, user);
  Ref<GameUpdateService> updates = MakeRef<GameUpdateService>(ebrix, router, jackpots);
};

}  // namespace Veltro
