#include "app/competitions/leagues/LeaguesModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/clubs/TestClubsModel.h"
#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "app/rest/TestServices.h"
#include "contracts/pushes/Updates.h"
#include "core/log/LogTargets.h"
#include "core/promises/PromiseFactory.h"
#include "games/kit/host/TestGames.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using testing::ElementsAre;

// Unlike a refusal, it isn't asked for again.
const ServerAnswer Unreadable{200, "?"};

// The other clubs, and the pushes of our own.
class LeagueClubs final : public Model, public TestClubsModel, public virtual IFayeDispatcherModel {
 public:
  // The ids of each search in turn; its size tells whether a search was made at all.
  std::vector<List<std::int32_t>> Searched;

  // Finds club 9 whatever the ids are, and answers at once.
  Ref<Promise<Ref<ClubsClient::IClubs>>> FindClubsInLeague(const List<std::int32_t>& clubIds) override {
    Searched.push_back(clubIds);
    return PromiseFactory::CreateFulfilledPromise(
        Ref<ClubsClient::IClubs>(ToObject<ClubsClient::Clubs>(*KeptJson::Parse(R"({"clubs":[{"id":9}]})"))));
  }

 private:
  RouterCollection& Routers() override { return routers_; }

  RouterCollection routers_;
};

class LeagueModels final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    // Serves LeaguesModel both as the source of the clubs and as the dispatcher of pushes that it
    // subscribes to in Initialize.
    AddModel<LeagueClubs>();
    AddModel<TestGames>();
    AddModel<LeaguesModel>();
  }
};

class LeaguesModelTest : public testing::Test {
 protected:
  LeaguesModelTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    // Warnings have to get through, because PassIntoFailure recognizes a failed call by its entry
    // in the log.
    Logger::Instance().SetLogLevel(LogLevel::Warn);
    models->StartSession();
    const auto leagueSettings = MakeRef<LeaguesSettings>();
    // The two intervals differ so that a test can tell by the time of a request which one was
    // used.
    leagueSettings->UpdateIntervalLobby = TimeSpan::FromSeconds(60);
    leagueSettings->UpdateIntervalGame = TimeSpan::FromSeconds(30);
    const auto settings = MakeRef<ServerConfiguration>();
    settings->LeaguesSettings = leagueSettings;
    const auto data = MakeRef<InitData>();
    data->Settings = settings;
    models->Context->Router()->Publish<IInitData>(data);
    // Default answers, which a test replaces as needed: no leaderboard, and a status with 0
    // points.
    models->Answer("/api/leagues/leaderboard", "{}");
    AnswerStatus(0);
  }

  // A Unix time that lies so many seconds after the present of the test clock. In(0) is now.
  std::int64_t In(int seconds) {
    return static_cast<std::int64_t>(TimeHelper::ToUnixTimeSeconds(clock.UtcNow())) + seconds;
  }
  // What else the league has.
  void AnswerLeague(const std::string& members) { models->Answer("/api/leagues", "{" + members + "}"); }
  void AnswerNextSeason(int seconds) {
    AnswerLeague(Format(R"("next_season_info":{{"lobby_component_name":"","start_time":{0}}})", In(seconds)));
  }
  // Only the member, without braces around it, so that it fits into the leaderboard's answer as
  // well as into one of its own. Tier 22 and rank 8 are fixed.
  static std::string Status(int points) {
    return Format(
        R"("participant_status":{{"tier_id":22,"points":{0},"rank":8,"promotion_status":"neutral"}})",
        points);
  }
  void AnswerStatus(int points) {
    models->Answer("/api/leagues/participant_status", "{" + Status(points) + "}");
  }

  // Goes second by second and steps the world after each, so that the model's check gets its turn
  // in every second. One big leap would skip the moments that the tests look at.
  void Pass(int seconds) {
    for (int i = 0; i < seconds; ++i) {
      clock.Advance(TimeSpan::FromSeconds(1));
      Lumen::World::Step(0.01);
    }
  }
  // Counts from the start of the test, including the requests of InitLeagues.
  std::size_t Asked(const std::string& path) const { return models->Backend.Requests(path).size(); }
  // The call that comes in so many seconds fails, as the log tells.
  void PassIntoFailure(int seconds, const std::string& path) {
    models->Backend.AnswerNext(path, Unreadable);
    // Must exist before time passes, or the entry could be missed. The answer may need further
    // steps to arrive, hence the wait for the log below.
    const Lumen::TestLog log;
    Pass(seconds);
    Lumen::StepUntil([&] { return !log.empty(); });
  }

  // Declared before the models, so it is in place when they are made and outlives them.
  TestClock clock;
  const Lumen::Handle<LeagueModels> models = Lumen::Object::Make("Models")->Add<LeagueModels>();
  const Lumen::Handle<ILeaguesModel> leagues = models->Get<ILeaguesModel>();
};

TEST_F(LeaguesModelTest, TheStartLoadsTheLeagueItsTableAndTheClubsOnIt) {
  // With no league loaded, the division is 0 and the color that of the first one.
  EXPECT_EQ(leagues->GetCurrentLeagueColor(), TranslationKeys::LEAGUE_COLOR_CYAN);
  // The player's tier 22 is the second tier of the second division. White has no tiers, but still
  // counts as a division. Each reward list contains a null, which must not come through.
  AnswerLeague(
      R"("overall_participation_status":{"current_tier_id":22,"best_tier_id":22,"current_tier_update_time":0},
         "divisions":[{"name":"Cyan","tiers":[{"id":11,"name":"1"}]},
                      {"name":"Red","tiers":[{"id":21,"name":"1"},{"id":22,"name":"2"}]},{"name":"White"}],
         "uncollected_rewards":[null,{"uncollected_reward_id":5}],"intra_group_uncollected_rewards":[null])");
  models->Answer("/api/leagues/leaderboard", R"({"leaderboard":{)" + Status(1'234'567) +
                                                 R"(,"promoted_count":3,"demoted_count":3,"participants":[
      {"participant_id":9,"points":2000000},{"participant_id":1,"points":1234567}]}})");
  // Both listeners write into one text, so the order of the loads is checked too.
  std::string told;
  leagues->LeagueDataUpdated.Add([&](const auto&) { told += "league "; });
  leagues->LeaderboardDataUpdated.Add([&](const auto&) { told += "leaderboard"; });
  ASSERT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);

  EXPECT_EQ(told, "league leaderboard");
  EXPECT_EQ(models->Last("/api/leagues"), "GET /api/leagues?api_token=T");
  EXPECT_EQ(models->Last("/api/leagues/leaderboard"), "GET /api/leagues/leaderboard?api_token=T");
  const auto searched = models->Get<LeagueClubs>()->Searched;
  ASSERT_EQ(searched.size(), 1);
  // The ids are searched in the order of the leaderboard's participants.
  EXPECT_THAT(*searched.front(), ElementsAre(9, 1));
  EXPECT_EQ(leagues->Clubs()->front()->Id, 9);

  EXPECT_EQ(leagues->CurrentLeaguePoints().Value(), 1'234'567);
  EXPECT_EQ(leagues->CurrentLeagueRank(), 8);
  EXPECT_EQ(leagues->CurrentDivision(), 1);
  EXPECT_EQ(leagues->TierInCurrentDivision(), 1);
  EXPECT_EQ(leagues->GetDivisionForTier(11), 0);
  // No division lists tier 99, so it is put into the last of the three, number 2.
  EXPECT_EQ(leagues->GetDivisionForTier(99), 2);
  EXPECT_EQ(leagues->GetCurrentLeagueName(), TranslationKeys::LEAGUE_NAME_RED);
  EXPECT_EQ(leagues->GetCurrentLeagueColor(), TranslationKeys::LEAGUE_COLOR_RED);

  ASSERT_TRUE(leagues->TryGetLeagueUncollectedRewards());
  EXPECT_EQ(leagues->TryGetLeagueUncollectedRewards()->size(), 1);
  // The list had only a null in it, so there is no list at all.
  EXPECT_FALSE(leagues->TryGetIntraTournamentUncollectedRewards());
}

// There is no participation status here, so tier 22 comes from the last round. Cyan is listed
// without tiers and must still be counted, or Red would become division 0.
TEST_F(LeaguesModelTest, WhoHasNoClubAnyMoreHasTheLeagueOfHerLastRound) {
  AnswerLeague(
      R"("divisions":[{"name":"Cyan"},{"name":"Red","tiers":[{"id":21,"name":"1"},{"id":22,"name":"2"}]}],
      "last_round_result":{"season_name":"1","round_number":1,"tier_name":"2","tier_id":22,"points":152,"rank":8,
                           "promotion_status":"neutral"})");
  ASSERT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);
  EXPECT_EQ(leagues->GetCurrentLeagueColor(), TranslationKeys::LEAGUE_COLOR_RED);
  EXPECT_EQ(leagues->TierInCurrentDivision(), 1);
}

TEST_F(LeaguesModelTest, APaidPrizeIsForgottenForGoodAndNoOther) {
  const auto load = [this](const std::string& prizes) {
    AnswerLeague(R"("uncollected_rewards":[)" + prizes + "]");
    ASSERT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);
  };
  const std::string first = R"({"uncollected_reward_id":5})";
  load(first);
  // Holds only reward 5. The next load brings 5 and 6, and clearing with this older list must
  // leave 6.
  const auto paid = leagues->TryGetLeagueUncollectedRewards();
  load(first + R"(,{"uncollected_reward_id":6})");  // of a round that ended meanwhile
  leagues->ClearLeagueUncollectedRewards(paid);
  ASSERT_TRUE(leagues->TryGetLeagueUncollectedRewards());
  EXPECT_EQ(leagues->TryGetLeagueUncollectedRewards()->front()->UncollectedRewardId, 6);
  // Lists 5 once more. As its id is remembered as paid, nothing remains and the getter gives null.
  load(first);  // was answered before the payment
  EXPECT_FALSE(leagues->TryGetLeagueUncollectedRewards());
}

TEST_F(LeaguesModelTest, AStartWithoutTheTableFailsAndKeepsWhatWasThere) {
  AnswerLeague("");
  models->Answer(
      "/api/leagues/leaderboard",
      R"({"leaderboard":{"promoted_count":1,"demoted_count":1,"participants":[{"participant_id":9,"points":1}]}})");
  ASSERT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);
  // The league still loads, but the leaderboard can't be read. The chain ends there, so the clubs
  // are neither emptied nor searched for again: the count of searches stays 1.
  models->Backend.AnswerNext("/api/leagues/leaderboard", Unreadable);
  EXPECT_EQ(Settled(leagues->InitLeagues()), PromiseState::Failed);
  EXPECT_EQ(leagues->Leaderboard()->Participants->size(), 1);
  EXPECT_EQ(leagues->Clubs()->size(), 1);
  EXPECT_EQ(models->Get<LeagueClubs>()->Searched.size(), 1);

  // A leaderboard that arrives with nobody on it, unlike the failure above, does replace the old
  // one. The clubs are emptied without a search.
  models->Answer("/api/leagues/leaderboard",
                 R"({"leaderboard":{"promoted_count":1,"demoted_count":1,"participants":[]}})");
  EXPECT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);
  EXPECT_EQ(leagues->Clubs()->size(), 0);
  EXPECT_EQ(models->Get<LeagueClubs>()->Searched.size(), 1);  // which would have found all clubs
}

TEST_F(LeaguesModelTest, StandingsAreShownWhileARoundRunsOrAnotherFollows) {
  const std::string season = R"("name":"1","end_time":0,"qualifying_level":1,"lobby_component_name":"")";
  // Builds a season whose round ends so many seconds from now; more adds members to the round.
  const auto round = [&](int end, const std::string& more) {
    return Format(R"("active_season":{{{0},"round":{{"number":1,"start_time":0,"end_time":{1}{2}}}}})",
                  season, In(end), more);
  };
  // In turn: no season, a season without a round, a round with 5 seconds to go, one that ends at
  // this very second, and the same with another to follow. The fourth is false because the end
  // must lie after the present.
  const std::vector<std::pair<std::string, bool>> cases = {{"", false},
                                                           {R"("active_season":{)" + season + "}", false},
                                                           {round(5, ""), true},
                                                           {round(0, ""), false},
                                                           {round(0, R"(,"next_round_start_time":5)"), true}};
  for (const auto& [members, isShown] : cases) {
    AnswerLeague(members);
    ASSERT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);
    EXPECT_EQ(leagues->ShowRoundStandings(), isShown) << members;
  }
}

TEST_F(LeaguesModelTest, ANewSeasonIsNoticedAlsoAfterAFailedCall) {
  // Counting from here, the season starts at second 10. The request of InitLeagues is the first
  // one, so the count is still 1 at second 9.
  AnswerNextSeason(10);
  ASSERT_EQ(Settled(leagues->InitLeagues()), PromiseState::Fulfilled);
  int loaded = 0;
  leagues->LeagueDataUpdated.Add([&](const auto&) { ++loaded; });
  Pass(9);
  EXPECT_EQ(Asked("/api/leagues"), 1);
  // The second request goes out at second 10 and fails. The lobby's interval of 60 seconds must
  // pass before the next, so the count is still 2 at second 69.
  PassIntoFailure(1, "/api/leagues");
  Pass(59);
  EXPECT_EQ(Asked("/api/leagues"), 2);
  // Set at second 69, so the following season starts at second 169. The new try at second 70
  // brings this league, nothing more is loaded up to second 168, and one second later the league
  // is loaded again.
  AnswerNextSeason(100);
  Pass(1);
  Lumen::StepUntil([&] { return loaded > 0; });
  Pass(98);
  EXPECT_EQ(loaded, 1);
  Pass(1);
  Lumen::StepUntil([&] { return loaded > 1; });
}

TEST_F(LeaguesModelTest, TheStatusIsAskedForAtEachInterval) {
  const std::string path = "/api/leagues/participant_status";
  std::vector<std::int64_t> told;
  leagues->ParticipantStatusUpdated.Add(
      [&](const auto& status) { told.push_back(status ? status->Points : -1); });
  // The session start put the first request at second 60, so none has been sent at second 59. The
  // one at second 60 fails, which puts the next at second 120.
  Pass(59);
  EXPECT_EQ(Asked(path), 0);
  PassIntoFailure(1, path);
  Pass(30);
  const auto push = MakeRef<ParticipantStatusUpdate>();
  push->ParticipantStatus =
      ToObject<ParticipantStatusResponse>(*KeptJson::Parse("{" + Status(5) + "}"))->ParticipantStatus;
  // Pushed at second 90. The points change at once, but the next request stays at second 120: at
  // second 119 there has still been only one.
  models->Get<IFayeDispatcherModel>()->Publish<IParticipantStatusUpdate>(push);
  EXPECT_EQ(leagues->CurrentLeaguePoints().Value(), 5);
  Pass(29);
  EXPECT_EQ(Asked(path), 1);

  // The game opens at second 119. The wait that is already running isn't shortened, so the request
  // still comes at second 120. From its answer on the interval is 30 seconds, which puts the third
  // request at second 150.
  models->Get<TestGames>()->Play(101, "harbour_lights");
  AnswerStatus(7);
  Pass(1);
  Lumen::StepUntil([&] { return told.size() == 2; });
  EXPECT_EQ(leagues->CurrentLeaguePoints().Value(), 7);
  models->Answer(path, "{}");  // the club takes no part any more
  Pass(29);
  EXPECT_EQ(Asked(path), 2);
  Pass(1);
  Lumen::StepUntil([&] { return told.size() == 3; });
  // The push, the answer with 7 points, and the one without a status. The failed request told
  // nothing.
  EXPECT_THAT(told, ElementsAre(5, 7, -1));
  EXPECT_EQ(leagues->CurrentLeaguePoints().Value(), 0);
  EXPECT_EQ(leagues->CurrentLeagueRank(), 0);
}

}  // namespace
}  // namespace Veltro
