/*
 * Feeds reports to the model and checks which calls reach the backend, in which order, and how
 * each report ends. The fixture's Ebrix records the calls and answers none by itself: a test lets
 * them succeed with Reply or fail with Refuse, so it can look at the queue in between. Note turns
 * the outcomes into lines of events, which shows their order too. The last test covers the pending
 * requests, which need no models.
 */
#include "games/kit/server/SequentialGameServerModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/ingame/jackpots/IJackpotWinCollection.h"
#include "app/ingame/jackpots/IJackpotsService.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/TestUser.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/session/GameUpdate.h"
#include "framework/app/TestModels.h"
#include "games/catalogue/GameSession.h"
#include "games/kit/host/TestPavexModel.h"
#include "games/kit/payloads/FeaturePayloads.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "games/kit/server/PendingRequest.h"
#include "games/kit/server/TestAnswers.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using testing::_;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;
using testing::UnorderedElementsAre;

struct SomeWins final : IJackpotWinCollection {
  std::vector<Ref<IJackpotWin>> Wins;

  std::vector<Ref<IJackpotWin>> GetJackpotWins(const std::type_info&) const override { return Wins; }
  // Compares the references, not the ids, so of two wins with the same id only the given one goes.
  void ConsumeWin(const Ref<IJackpotWin>& win) override { std::erase(Wins, win); }
};

// Only the player's wins matter here; the other methods return empty values.
struct SomeJackpots final : IJackpotsService {
  const Ref<SomeWins> Won = MakeRef<SomeWins>();

  Ref<const JackpotGame> TryGetJackpotGame(const GameConfiguration&) const override { return nullptr; }
  Ref<IJackpotWinCollection> UserWins() const override { return Won; }
  void SetCurrentGame(Ref<IGameConfiguration>) override {}
  Tiers GetAllTiers() const override { return {}; }
  Ref<const AssetPackManifest> GetAssetPackManifest(const JackpotWin&) const override { return nullptr; }
  std::int32_t JackpotInitialAmountPercents() const override { return 0; }
};

// The id is a text, as in a real configuration, because the model parses it into a number.
Ref<IGameSession> SessionOf(Text gameId) {
  SelectedGameConfiguration answer;
  answer.GameId = std::move(gameId);
  const auto session = MakeRef<GameSession>(nullptr, nullptr);
  session->SetConfiguration(MakeRef<SelectedGameConfigurationDecorator>(answer));
  return session;
}

// Sets nothing but the signed text. A bet or an end is sent with that text as it is, so it needn't
// be JSON and can serve as a name.
template <class Payload>
Ref<const Payload> Signed(std::string json) {
  const auto payload = MakeRef<Payload>();
  payload->OriginalJson = std::move(json);
  return payload;
}

class GameServerTest : public Tracked, public testing::Test {
 protected:
  class Models final : public TestModels {
    void CreateModels() override {
      TestModels::CreateModels();
      AddModel<TestPavexModel>();
      // Gets no communicator, so it makes its own and the tests run through EbrixCommunicator as
      // well.
      AddModel<SequentialGameServerModel>();
    }
  };

  GameServerTest() {
    models->Context->Register<IUserService>(ServiceType::Public, user);
    models->Context->Register<IJackpotsService>(ServiceType::Public, jackpots);
    // A report needs a game from the start, since its id is read when the event is queued.
    host->Session = SessionOf("101");
  }

  // From now on the events tell how the report with that name ends.
  template <class... T>
  void Note(const std::string& name, const Ref<Promise<T...>>& report) {
    // A success adds the name alone, a failure "name: reason". A report that is dropped or still
    // waits adds nothing.
    report->Then(this, [this, name](const T&...) { events.push_back(name); })
        ->Fail(this, [this, name](const Failure& why) { events.push_back(name + ": " + why->what()); });
  }
  void Bet(const std::string& name) {
    Note(name, server->PlaceBet(Signed<RoundStartedPayload>(name), false));
  }
  void Settle(const std::string& name) { Note(name, server->SettleBet(Signed<RoundEndedPayload>(name))); }
  void Collect(std::uint32_t id) {
    const auto win = MakeRef<CollectJackpotWinPayload>();
    win->WinId = id;
    Note("collected", server->CollectJackpot(win));
  }

  std::vector<std::string> Calls() const {
    std::vector<std::string> names;
    for (const auto& call : models->Ebrix->Calls) names.push_back(call.Name);
    return names;
  }
  template <class Request>
  Ref<Request> LastRequest() const {
    // There must have been a call, and Request must be the type that the last one was made with.
    return models->Ebrix->Calls.back().Argument<Ref<Request>>();
  }

  const Ref<TestUser> user = MakeRef<TestUser>("u1");
  const Ref<SomeJackpots> jackpots = MakeRef<SomeJackpots>();
  const Lumen::Handle<Models> models = Lumen::Object::Make("Models")->Add<Models>();
  const Lumen::Handle<IGameServerModel> server = models->Get<IGameServerModel>();
  const Lumen::Handle<TestPavexModel> host = models->Get<TestPavexModel>();
  std::vector<std::string> events;
};

TEST_F(GameServerTest, BooksAnOrdinaryRoundWithOneCall) {
  Note("bet", server->PlaceBet(Signed<RoundStartedPayload>("start"), true));
  // The bet is held back until the next report shows whether it can be combined.
  EXPECT_THAT(Calls(), IsEmpty());
  // The session is still open when the spin is sent, so the current account counts and not the one
  // that the bet was reported with.
  user->AccountId = "u2";
  Settle("end");
  ASSERT_THAT(Calls(), ElementsAre("ProcessSpin"));
  const auto spin = LastRequest<ProcessSpinRequest>();
  EXPECT_EQ(spin->UserId, "u2");
  EXPECT_EQ(spin->GameId, 101);
  EXPECT_TRUE(spin->UseFreeSpins);
  EXPECT_EQ(spin->Components->Item1()->JsonPayload, "start");
  EXPECT_EQ(spin->Components->Item2()->JsonPayload, "end");

  Bet("next bet");
  Settle("next end");
  // The second round is complete but has to wait for the answer to the first.
  EXPECT_THAT(Calls(), SizeIs(1));
  // One answer settles both reports of the round and lets the next spin go.
  models->Ebrix->Reply(BookedAnswer<ProcessedSpinData>());
  EXPECT_THAT(events, ElementsAre("bet", "end"));
  EXPECT_THAT(Calls(), ElementsAre("ProcessSpin", "ProcessSpin"));
}

TEST_F(GameServerTest, ARoundThatWaitsSurvivesItsSession) {
  const Ref<IGameSession> next = MakeRef<GameSession>(nullptr, nullptr);  // whose game isn't selected yet
  for (const auto& session : {Ref<IGameSession>(), next}) {
    host->Session = SessionOf("101");
    Bet("first");
    // A second bet right after the first makes the first go out alone, which keeps the other two
    // waiting while the session changes.
    Bet("second");
    Settle("end");
    host->Session = session;
    // Frees the queue while there is no configured session, so the spin falls back on the ids kept
    // in its bet, 101 and u1.
    models->Ebrix->Reply(BookedAnswer<BetPlacedData>());
    ASSERT_EQ(Calls().back(), "ProcessSpin");
    EXPECT_EQ(LastRequest<ProcessSpinRequest>()->GameId, 101);
    EXPECT_EQ(LastRequest<ProcessSpinRequest>()->UserId, "u1");
    // Ends the spin, or the second pass would start with a call under way.
    models->Ebrix->Reply(BookedAnswer<ProcessedSpinData>());
  }
}

TEST_F(GameServerTest, AJackpotInsideARoundIsToldInItsPlace) {
  Bet("bet");
  server->TriggerJackpot(Signed<JackpotTriggeredPayload>(R"({"token": "7", "tier_position": 3})"))
      ->Then(this, [this](const Ref<IJackpotsWinData>&) {
        // Two calls at this moment mean that the end hasn't been sent yet: Result is settled
        // before Promise, and it is Promise that moves the queue on.
        events.push_back("jackpot, with calls: " + std::to_string(Calls().size()));
      });
  Settle("end");
  models->Ebrix->Reply(BookedAnswer<BetPlacedData>());
  ASSERT_THAT(Calls(), ElementsAre("PlaceBet", "JackpotsWinCall"));
  // This payload is not passed on as it came: position 3 goes out as 2, and the spaces are gone.
  EXPECT_EQ(LastRequest<JackpotsWinRequest>()->JsonPayload, R"({"token":"7","tier_position":2})");
  const auto won = BookedAnswer<JackpotsWinData>();
  // The answer needs a win, as a triggered jackpot fails without one.
  won->JackpotWins = MakeList<Ref<IJackpotWin>>({MakeRef<JackpotWapWin>()});
  models->Ebrix->Reply(won);
  models->Ebrix->Reply(BookedAnswer<BetSettledData>());
  EXPECT_THAT(Calls(), ElementsAre("PlaceBet", "JackpotsWinCall", "SettleBet"));
  EXPECT_THAT(events, ElementsAre("bet", "jackpot, with calls: 2", "end"));
}

TEST_F(GameServerTest, AfterAFailureNothingIsSentUntilTheGameEnds) {
  Bet("bet");
  Settle("end");
  Bet("next bet");
  Settle("next end");
  // Fails the spin and with it both of its reports. The second round stays in the queue, and so
  // does the win reported next.
  models->Ebrix->Refuse("No coins");
  Note("win", server->FeatureTotalWinChanged(Signed<FeatureTotalWinChangedPayload>("{}")));
  EXPECT_THAT(events, ElementsAre("bet: No coins", "end: No coins"));
  EXPECT_THAT(Calls(), ElementsAre("ProcessSpin"));
  server->EndGame();
  Bet("bet");
  Settle("end");
  EXPECT_THAT(Calls(), ElementsAre("ProcessSpin", "ProcessSpin"));
  // Still the two failures: the reports that waited were forgotten silently, and the new spin has
  // no answer yet.
  EXPECT_THAT(events, SizeIs(2));
}

TEST_F(GameServerTest, ACallThatCantBeginFailsItsReport) {
  // The text can't be read as JSON, so the report fails without any answer from the backend, and
  // the error arrives through the promise instead of being thrown at the game.
  Note("jackpot", server->TriggerJackpot(Signed<JackpotTriggeredPayload>("torn")));
  EXPECT_THAT(events, ElementsAre(StartsWith("jackpot: ")));
}

TEST_F(GameServerTest, CollectsAJackpotOnceForEachWin) {
  auto& wins = jackpots->Won->Wins;
  for (int i = 0; i < 2; ++i) {
    const auto win = MakeRef<JackpotWapWin>();
    // Both wins have the same id, so the test can tell whether one collection uses up one win or
    // both.
    win->Id = 5;
    wins.push_back(win);
  }
  const auto second = wins[1];
  Collect(5);
  // The win is consumed when the backend has confirmed it, not when the call is made.
  EXPECT_THAT(wins, SizeIs(2));
  models->Ebrix->Reply(BookedAnswer<JackpotWinCollectedData>());
  EXPECT_THAT(wins, ElementsAre(second));
  Collect(5);
  models->Ebrix->Refuse("Too late");
  // A refused collection leaves the win in place.
  EXPECT_THAT(wins, ElementsAre(second));
  EXPECT_THAT(events, ElementsAre("collected", "collected: Too late"));
}

TEST_F(GameServerTest, ABetIsntSettledWithoutItsJackpot) {
  Bet("bet");
  // There is no win with this id, so the collection fails without a call, and that failure holds
  // back the end.
  Collect(5);
  Settle("end");
  models->Ebrix->Reply(BookedAnswer<BetPlacedData>());
  EXPECT_THAT(Calls(), ElementsAre("PlaceBet"));
  // The order is left open, because the collection is tried from within the bet's completion and
  // may fail before the bet's own listener is told.
  EXPECT_THAT(events, UnorderedElementsAre("bet", StartsWith("collected: ")));
}

TEST_F(GameServerTest, TheEndOfAGameForgetsWhatWaits) {
  Bet("bet");
  server->EndGame();
  // With its bet forgotten, the end has nothing to be combined with and is sent alone at once.
  Settle("end");
  Bet("later");
  EXPECT_THAT(Calls(), ElementsAre("SettleBet"));
  server->EndGame();
  // Only the call under way is told. The first bet and the later one were still waiting, so they
  // leave no trace.
  ASSERT_THAT(events, ElementsAre(StartsWith("end: ")));

  Bet("next bet");
  Settle("next end");
  EXPECT_THAT(Calls(), ElementsAre("SettleBet", "ProcessSpin"));
  // Answers the aborted SettleBet, the older of the two open calls, so the spin is still under way
  // and no event is added.
  models->Ebrix->Reply(BookedAnswer<BetSettledData>());  // comes too late for anybody
  EXPECT_THAT(events, SizeIs(1));
  server->EndGame();
  EXPECT_THAT(events, ElementsAre(_, StartsWith("next bet: "), StartsWith("next end: ")));
}

TEST(PendingRequestTest, IsSentOnceAndGivesItsValueFirst) {
  const auto answer = MakeRef<Promise<int>>();
  PendingRequestWithReturnValue<std::string, int> request([&](const auto&) { return answer; }, "bet");
  std::vector<std::string> events;
  // This listener is added first and still has to be told last, so the order comes from Send and
  // not from who listened earlier.
  request.Promise->Then([&] { events.push_back("done"); });
  request.PromiseWithReturnValue->Then([&](int value) { events.push_back(std::to_string(value)); });
  request.Send();
  EXPECT_THROW(request.Send(), GameServerCallOrderException);
  answer->Dispatch(7);
  EXPECT_THAT(events, ElementsAre("7", "done"));

  // The promise of this call never settles, which shows that having been sent is enough to refuse
  // a second Send.
  PendingRequest<int> plain([](const auto&) { return MakeRef<Promise<>>(); }, 1);
  plain.Send();
  EXPECT_THROW(plain.Send(), GameServerCallOrderException);
}

}  // namespace
}  // namespace Veltro
