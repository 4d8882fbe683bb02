/*
 * Runs the communicator against the sandbox's backend and checks how each call ends and what the
 * player's balance is afterwards. The fixture opens a session on a test clock, builds signed
 * events by hand and steps the clock until a call has settled. Lost or canned answers are set on
 * the server before the call they are meant for.
 */
#include "games/kit/server/EbrixCommunicator.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/player/Player.h"
#include "games/kit/payloads/JackpotPayloads.h"
#include "lumen/device/TestFolders.h"
#include "platform/context/TestSession.h"
#include "sandbox/services/BackendServer.h"

namespace Veltro {
namespace {

// A player of the sandbox's backend, whose answers may get lost.
class BookedRoundsTest : public testing::Test {
 protected:
  BookedRoundsTest() {
    context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    OpenSession(*context, server, clock);
    user = context->User();
    EXPECT_TRUE(user->PlatformAccountId());
  }

  // Returns the state as it is after the stepping. The tests compare it with Fulfilled or Failed,
  // so a call that is still pending counts as a mismatch.
  PromiseState StateAtEnd(const Ref<BasePromise>& call) {
    Lumen::StepInTime(clock, [&] { return call->State() != PromiseState::Pending; });
    return call->State();
  }

  // An event of a round, as the kit signs it.
  template <class Payload, class... Record>
  PavexGameEvent<const Payload, const Record...> Event(int token, int wager, int win) {
    const auto payload = MakeRef<Payload>();
    // The placeholders are numbered because the JSON has another order than the arguments: token
    // 2, wager 100 and win 320 give "win": 320, "wager": 100, "token": "2".
    payload->OriginalJson =
        Format(R"({"win": {2}, "wager": {1}, "token": "{0}", "pavex_session_id": "s1", "signature": "x"})",
               token, wager, win);
    // The sender stays empty, since these events go straight to the communicator and
    // SendEventToServer is not called on them.
    return {{}, PavexGameEventType::Unknown, payload, user->PlatformAccountId(), 101};
  }

  // Uses up two tokens: Spin(1, 100, 320) bets with 1 and ends with 2, so the next new round
  // starts at 3.
  PromiseState Spin(int token, int wager, int win) {
    return StateAtEnd(communicator.DoProcessSpin(Event<RoundStartedPayload>(token, wager, 0),
                                                 Event<RoundEndedPayload>(token + 1, wager, win),
                                                 user->PlatformAccountId(), 101, false));
  }

  const std::filesystem::path answers = std::filesystem::absolute("sandbox/content/backend");
  const Lumen::TestFolders folders;
  TestClock clock;
  Server server;
  // Takes the server, the answers and the folder, so these members have to be declared above it.
  BackendServer backend{server, answers, folders.Root() / "players.json"};
  Ref<IUserService> user;
  const Ref<VeltroContext> context = MakeRef<VeltroContext>();
  EbrixCommunicator communicator{context};
};

// Two answers are cut, so the third request is the one that gets through. One booking gives
// 100'000 - 100 + 320 = 100'220, two would give 100'440.
TEST_F(BookedRoundsTest, ASpinWhoseAnswerIsLostIsSentAgainAndBookedOnce) {
  server.CutNext("/api/process_spin");
  server.CutNext("/api/process_spin", 10);
  EXPECT_EQ(Spin(1, 100, 320), PromiseState::Fulfilled);
  EXPECT_EQ(server.Requests("/api/process_spin").size(), 3);
  EXPECT_EQ(user->Player()->Balance, 100'220);
}

TEST_F(BookedRoundsTest, ABetThatWentOutAloneIsPaidOnce) {
  const auto bet = Event<RoundStartedPayload>(1, 100, 0);
  EXPECT_EQ(StateAtEnd(communicator.DoPlaceBet(bet, bet.UserId, 101)), PromiseState::Fulfilled);
  EXPECT_EQ(user->Player()->Balance, 99'900);
  // Token 1 is already paid, so only the win is added: 99'900 + 320. Paying again would leave
  // 100'120.
  EXPECT_EQ(Spin(1, 100, 320), PromiseState::Fulfilled);  // when the round is recovered
  EXPECT_EQ(user->Player()->Balance, 100'220);
  // New tokens make this a round of its own, and its wager is more than the balance of 100'220.
  EXPECT_EQ(Spin(3, 1'000'000, 0), PromiseState::Failed);
}

TEST_F(BookedRoundsTest, WhoseAnswerNamesNobodyHasFailed) {
  const std::string nobody = "{}";
  const std::string noJackpot = R"({"user": {"balance": 100000}})";
  const Text id = user->PlatformAccountId();
  const auto bet = Event<RoundStartedPayload>(1, 100, 0);
  const auto end = Event<RoundEndedPayload>(2, 100, 320);
  const auto jackpot = Event<JackpotTriggeredPayload, JackpotsWinData>(3, 100, 0);
  const auto triggers = [&] { return communicator.DoTriggerJackpot(jackpot, id, 101); };
  const struct {
    const char* Path;
    std::string Answer;
    // The calls return promises of different types, so the table keeps them by their common base.
    std::function<Ref<BasePromise>()> Call;
    PromiseState State = PromiseState::Failed;
  } cases[] = {
      {"/api/place_bet", nobody, [&] { return communicator.DoPlaceBet(bet, id, 101); }},
      {"/api/settle_bet", nobody, [&] { return communicator.DoSettleBet(end, id, 101); }},
      {"/api/process_spin", nobody, [&] { return communicator.DoProcessSpin(bet, end, id, 101, false); }},
      {"/api/jackpot_win", nobody, triggers},
      {"/api/jackpot_win", noJackpot, triggers},
      {"/api/jackpot_win", noJackpot, [&] { return communicator.DoRecoverJackpot(jackpot, id, 101); },
       PromiseState::Fulfilled}};
  for (const auto& [path, answer, call, state] : cases) {
    // The status is 200, so it is the body that makes a call fail. The answer has to be set before
    // call() sends the request.
    server.AnswerNext(path, {200, answer});
    EXPECT_EQ(StateAtEnd(call()), state) << path << " " << answer;
  }
}

}  // namespace
}  // namespace Veltro
