/*
 * Drives a TournamentsService with a test user, backend and clock, and checks the states, ranks
 * and wins that come out. A test publishes a session on the router, asks, answers, and moves time
 * on with Wait. Calls to the backend pile up in ebrix->Calls, so a test that asks once at the
 * start and then finds 2 calls has seen the service ask by itself.
 */
#include "app/competitions/tournaments/TournamentsService.h"

#include "app/competitions/tournaments/TestTournaments.h"
#include "backend/api/RequestRecords.h"
#include "backend/api/TestEbrix.h"
#include "backend/api/TestNetwork.h"
#include "backend/api/UpdateController.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum TournamentState;

class TournamentsServiceTest : public TournamentsTestBase {
 protected:
  TournamentsServiceTest() { user->Known = PlayerWith("11"); }

  // Publishes a session with the templates 3 and 4, which is why the lists of states and ranks
  // below have two entries, in that order. Another call stands for a new session on the same
  // service.
  void StartSession(bool isEnabled = true, bool isTest = false) {
    const auto settings = MakeRef<TournamentSettings>();
    settings->Enabled = isEnabled;
    settings->TestMode = isTest;
    const auto configuration = MakeRef<ServerConfiguration>();
    configuration->TournamentSettings = settings;
    const auto session = MakeRef<InitData>();
    session->Settings = configuration;
    session->TournamentTemplates = Templates({3, 4});
    router->Publish<IInitData>(session);
  }
  // As the backend's service does: everybody learns of it, then the one who asked.
  void Answer(std::vector<Ref<ITournamentData>> tournaments) {
    const auto update = MakeRef<TournamentUpdate>();
    update->Tournaments = MakeList(std::move(tournaments));
    router->Publish<ITournamentUpdate>(update);
    ebrix->Reply(update);
  }
  void Ask() { service->UpdateOnce(MakeRef<TournamentUpdateRequest>()); }
  void Contribute(const Text& accountId, const Ids& templates, std::int32_t rank) {
    const auto push = MakeRef<TournamentContributionResultPush>();
    push->PlatformAccountId = accountId;
    push->TemplateIds = MakeList(templates);
    push->Tournaments = MakeList<Ref<IGroup>>({GroupWith(rank)});
    router->Publish<ITournamentContributionResultPush>(push);
  }

  std::vector<TournamentState> States() const { return StatesOf(service->Items()); }
  // 0 without a group.
  std::vector<std::int32_t> Ranks() const {
    std::vector<std::int32_t> ranks;
    for (const auto& each : service->Items()) {
      const auto& groups = dynamic_pointer_cast<Tournament>(each)->Groups().Items();
      ranks.push_back(groups.empty() ? 0 : groups.front()->UserRank);
    }
    return ranks;
  }

  const Ref<TestUser> user = MakeRef<TestUser>("11");
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<UpdateController> controller = MakeRef<UpdateController>();
  const Ref<TournamentsManager> manager = MakeRef<TournamentsManager>(time, calls);
  // Not const, so that a test can drop the service while a call is under way. The nullptr leaves
  // out the pushes.
  Ref<TournamentsService> service =
      MakeRef<TournamentsService>(manager, ebrix, router, controller, user, MakeRef<TestNetwork>(), nullptr);
};

TEST_F(TournamentsServiceTest, AsksForTheNextOneAndLeavesTheOthersAlone) {
  StartSession();
  Ask();
  Answer({Instance(3, 0, 20), Instance(4, 0, 100)});
  EXPECT_THAT(States(), ElementsAre(Running, Running));
  Wait(20);
  // Instance(3, 0, 20) is over after 20, so 3 is in Limbo until its successor is known.
  EXPECT_THAT(States(), ElementsAre(Limbo, Pending));
  Wait(2);
  ASSERT_EQ(ebrix->Calls.size(), 2);
  const auto request = ebrix->Calls[1].Argument<Ref<TournamentUpdateRequest>>();
  EXPECT_THAT(*request->TemplateIds, ElementsAre(3));
  EXPECT_TRUE(request->IncludeWins);
  // This call named only 3, so an answer without 4 says nothing about 4, which stays Pending.
  Answer({Instance(3, 0, 20)});
  EXPECT_THAT(States(), ElementsAre(Running, Pending));

  Wait(20);
  Wait(2);
  ebrix->Refuse("busy");
  EXPECT_THAT(States(), ElementsAre(Limbo, Pending));
  Ask();  // names none, so the answer has to list all
  Answer({Instance(3, 0)});
  EXPECT_THAT(States(), ElementsAre(Running, Disqualified));
}

TEST_F(TournamentsServiceTest, AnswersAboutSeveralDoNotDisturbEachOther) {
  StartSession();
  Ask();
  Answer({Instance(3, 0, 20), Instance(4, 0, 20)});
  Wait(20);
  Wait(2);
  // Both tournaments end together, but their calls go out one at a time, the second once the first
  // is answered. The template is read from the latest call, so the order of the two doesn't
  // matter. With the opening Ask that makes 3 calls.
  for (int answer = 0; answer < 2; ++answer) {
    const auto request = ebrix->Calls.back().Argument<Ref<TournamentUpdateRequest>>();
    Answer({Instance(request->TemplateIds->front(), 0)});
  }
  EXPECT_EQ(ebrix->Calls.size(), 3);
  EXPECT_THAT(States(), ElementsAre(Running, Running));
}

TEST_F(TournamentsServiceTest, TakesGamesAndWinsFromWhereverTheyCome) {
  StartSession();
  router->Publish<IGamesConfiguration>(Catalogue({{101, {3}}}));
  ASSERT_EQ(service->Items()[0]->AssignedGames().size(), 1);
  router->Publish<Sequence<ITournamentWin>>(MakeList<Ref<ITournamentWin>>({Win(1), Win(2)}));
  router->Publish<ITournamentWin>(Win(3));
  EXPECT_EQ(manager->WinCollection()->Items().size(), 3);
  // A change of user empties the collection, even when the event carries no player.
  user->UserChanged.Raise(nullptr);
  EXPECT_THAT(manager->WinCollection()->Items(), IsEmpty());
}

TEST_F(TournamentsServiceTest, AnotherPlayerHasPlacesOfHerOwn) {
  StartSession();
  Ask();
  Answer({Instance(3, 0, 20), Instance(4, 0, 100)});
  Contribute("11", {4}, 5);
  Wait(20);
  Wait(2);
  ASSERT_EQ(ebrix->Calls.size(), 2);  // for the next tournament
  EXPECT_THAT(Ranks(), ElementsAre(0, 5));

  const auto other = MakeRef<Player>();
  other->GameAccountId = "22";
  user->Known = other;
  user->UserChanged.Raise(other);
  EXPECT_THAT(Ranks(), ElementsAre(0, 0));
  // The call made for the former player is still open. Its answer comes through ebrix alone,
  // without the router, so only the code that waits for this call could apply rank 7, and it must
  // not.
  const auto late = MakeRef<TournamentData>(*Instance(3, 0));
  late->Groups = MakeList<Ref<IGroup>>({GroupWith(7)});
  const auto update = MakeRef<TournamentUpdate>();
  update->Tournaments = MakeList<Ref<ITournamentData>>({late});
  ebrix->Reply(update);
  EXPECT_THAT(Ranks(), ElementsAre(0, 0));
}

TEST_F(TournamentsServiceTest, WithoutTournamentsInTheSessionNothingChanges) {
  // In test mode the session brings no tournaments, although they are enabled.
  StartSession(true, true);
  EXPECT_THAT(service->Items(), IsEmpty());
  StartSession();
  const auto before = service->Items();
  StartSession(false);
  // While tournaments are disabled the items stay, but neither a push nor an answer changes them.
  Contribute("11", {3}, 7);
  Ask();
  Answer({Instance(3, 0)});
  EXPECT_THAT(States(), ElementsAre(Disabled, Disabled));
  EXPECT_THAT(Ranks(), ElementsAre(0, 0));
  StartSession();
  EXPECT_EQ(service->Items(), before);
  Contribute("11", {3}, 7);
  EXPECT_THAT(Ranks(), ElementsAre(7, 0));
}

TEST_F(TournamentsServiceTest, ARoundCountsForItsPlayersFirstTournament) {
  StartSession();
  Contribute("12", {3}, 5);
  EXPECT_THAT(Ranks(), ElementsAre(0, 0));
  // Both templates are named, but only 4, the first, gets the rank.
  Contribute("11", {4, 3}, 5);
  EXPECT_THAT(Ranks(), ElementsAre(0, 5));
  // Without an account id the push counts as the player's own: 3 goes from 0 to 6, and 4 keeps its
  // 5.
  Contribute({}, {3}, 6);
  EXPECT_THAT(Ranks(), ElementsAre(6, 5));
  Contribute("11", {}, 1);
  EXPECT_THAT(Ranks(), ElementsAre(6, 5));
}

TEST_F(TournamentsServiceTest, ACallThatWaitsOutlivesTheService) {
  StartSession();
  // This call is under way, so the next one has to wait for its turn.
  Ask();
  std::string failure;
  service->UpdateOnce(MakeRef<TournamentUpdateRequest>())->Fail([&](const Failure& why) {
    failure = why->what();
  });
  // The first answer comes when the service is gone. The waiting call must then fail with a
  // message, so that its caller isn't left hanging.
  service = nullptr;
  ebrix->Reply(MakeRef<TournamentUpdate>());
  EXPECT_NE(failure, "");
}

}  // namespace
}  // namespace Veltro
