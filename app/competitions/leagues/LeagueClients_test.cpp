/*
 * Checks the league and tournament clients from two sides. The first test calls them directly
 * without a token and reads the failure; the others go through TournamentsModel with scripted
 * server answers, to see what it keeps and how a refusal reaches the caller. Answers are set by
 * path before the call, and Settled then yields the state in which the call ended.
 */
#include "app/competitions/leagues/LeagueClients.h"

#include <gtest/gtest.h>

#include "app/competitions/leagues/TournamentsModel.h"
#include "app/rest/TestServices.h"
#include "contracts/registry/Errors.h"

namespace Veltro {
namespace {

TEST(LeagueClientsTest, WithoutATokenNothingIsSent) {
  const auto requests = MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance()));
  LeaguesApi leagues(requests);
  TournamentsApi tournaments(requests);
  // Gives the message of a failure with code 400, "?" for another kind of failure, and an empty
  // text if there is none. It reads the text right after adding the listener, so the call must
  // have failed already when it returns.
  const auto refusal = [](const Ref<BasePromise>& call) {
    std::string why;
    call->Fail([&](const Failure& failure) {
      const auto exception = dynamic_pointer_cast<const Rest::ApiException>(failure);
      why = exception && exception->ErrorCode == 400 ? exception->what() : "?";
    });
    return why;
  };
  const std::string missing = "Missing required parameter 'apiToken' when calling ";
  EXPECT_EQ(refusal(leagues.Leagues({})), missing + "Leagues");
  EXPECT_EQ(refusal(leagues.Leaderboard({})), missing + "Leaderboard");
  EXPECT_EQ(refusal(leagues.LeaguesTopContributorsGet({})), missing + "LeaguesTopContributorsGet");
  EXPECT_EQ(refusal(leagues.ParticipantStatus({})), missing + "ParticipantStatus");
  EXPECT_EQ(refusal(tournaments.TournamentsIntraGroupLeaderboardGet({})),
            missing + "TournamentsIntraGroupLeaderboardGet");
  EXPECT_EQ(refusal(tournaments.TournamentsIntraGroupPayoutTiersGet({})),
            missing + "TournamentsIntraGroupPayoutTiersGet");
}

// Adds the real TournamentsModel to the test services, so its requests end at the scripted
// backend.
class TournamentModels final : public TestServices {
  void CreateModels() override {
    TestServices::CreateModels();
    AddModel<TournamentsModel>();
  }
};

TEST(TournamentsModelTest, KeepsTheLastLeaderboard) {
  const auto models = Lumen::Object::Make("Models")->Add<TournamentModels>();
  const auto tournaments = models->Get<ITournamentsModel>();
  models->StartSession();
  EXPECT_FALSE(tournaments->IsThereALeaderboard());
  const std::string path = "/api/tournaments/intra_group/leaderboard";
  // Two ways to have nobody on the leaderboard: the member is absent, or its list is empty. In
  // both cases the response itself is kept, which is why Leaderboard() is set while
  // IsThereALeaderboard() is false.
  for (const char* rows : {"", R"("leaderboard":[])"}) {
    models->Answer(path, Format(R"({{"instance":{{{0}}}}})", rows));
    EXPECT_EQ(Settled(tournaments->RetrieveIntraGroupLeaderboard()), PromiseState::Fulfilled);
    EXPECT_TRUE(tournaments->Leaderboard());
    EXPECT_FALSE(tournaments->IsThereALeaderboard());
  }
  models->Answer(path, R"({"instance":{"leaderboard":[{"user_id":9001,"user_rank":1,"user_points":90}]}})");
  EXPECT_EQ(Settled(tournaments->RetrieveIntraGroupLeaderboard()), PromiseState::Fulfilled);
  // Only the next answer is unreadable. The call fails, and the leaderboard with user 9001 from
  // the call before must still be there.
  models->Backend.AnswerNext(path, {200, "?"});
  EXPECT_EQ(Settled(tournaments->RetrieveIntraGroupLeaderboard()), PromiseState::Failed);
  EXPECT_TRUE(tournaments->IsThereALeaderboard());
  EXPECT_EQ(models->Last(path), "GET " + path + "?api_token=T");
}

TEST(TournamentsModelTest, TellsWhyItGetsNoPayouts) {
  const auto models = Lumen::Object::Make("Models")->Add<TournamentModels>();
  const auto tournaments = models->Get<ITournamentsModel>();
  models->StartSession();
  models->Backend.AnswerNext("/api/tournaments/intra_group/payout_tiers",
                             {422, R"({"code":7,"message":"No tournament"})"});
  const auto call = tournaments->GetPayoutInfo();
  Ref<const Rest::ErrorModel> why;
  call->Fail([&](const Failure& failure) {
    // The cast to a reference throws if the failure is of another type, so the test can't pass
    // with a plain exception that lacks the server's content.
    why = dynamic_cast<const Rest::ApiExceptionOf<Rest::ErrorModel>&>(*failure).ErrorContent;
  });
  EXPECT_EQ(Settled(call), PromiseState::Failed);
  ASSERT_TRUE(why);
  EXPECT_EQ(why->Code, 7);
}

}  // namespace
}  // namespace Veltro
