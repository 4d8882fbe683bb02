/*
 * Checks which backend messages the service lets through to the manager and which events it raises
 * for them. Messages are published on the router as the backend's would be, and the tests then
 * read the manager's values, the player's wins or the events. What counts depends on the current
 * game, so most tests set it first.
 */
#include "app/ingame/jackpots/JackpotsService.h"

#include "app/ingame/jackpots/TestJackpots.h"

namespace Veltro {
namespace {

// Game 12 has both jackpots and game 13 just the first, so a test can tell a jackpot of the wrong
// game from an unknown one.
class JackpotsServiceTest : public JackpotsTest {
 protected:
  JackpotsServiceTest() {
    StartSession({JackpotFor("wap", 1, 1, 9, {"grand"}), JackpotFor("single", 2, 1, 9)},
                 {game, GameWith(13, {1})});
  }
  // Reads the first tier straight from the manager, without any counting up. The jackpot must
  // still exist.
  std::int64_t ValueOf(std::int32_t templateId) const {
    return manager->GetJackpot(templateId)->Tiers().front()->CurrentValue();
  }

  // Initialized before the constructor's body, which passes it to StartSession.
  const Ref<IGameConfiguration> game = GameWith(12, {1, 2});
};

TEST_F(JackpotsServiceTest, AnAnswerCountsOnlyForTheGameThatIsPlayed) {
  jackpots->SetCurrentGame(game);
  // While game 12 is played, neither game 13's answer nor the lobby's may change a value or end a
  // jackpot.
  Answer(13, {StatusOf(1, {100})});
  Answer({}, {StatusOf(1, {100})});
  EXPECT_EQ(ValueOf(1), 0);
  EXPECT_TRUE(manager->GetJackpot(2));
  Answer(12, {StatusOf(1, {200})});
  EXPECT_EQ(ValueOf(1), 200);
  // The accepted answer is a full list without jackpot 2, so that one has ended.
  EXPECT_FALSE(manager->GetJackpot(2));

  jackpots->SetCurrentGame(nullptr);
  // Back in the lobby, a late answer for game 12 is passed over. Its empty list would otherwise
  // end the remaining jackpot, as the lobby's does below.
  Answer(12, {});
  EXPECT_TRUE(jackpots->TryGetJackpotGame(*game));
  Answer({}, {});
  EXPECT_FALSE(jackpots->TryGetJackpotGame(*game));
}

TEST_F(JackpotsServiceTest, ARefusalTakesNoJackpotAway) {
  const auto refusal = MakeRef<GameUpdateResponse>();
  refusal->Read(*KeptJson::Parse(R"({"error": {"code": 1, "message": "busy"}})"));
  // Marked as a jackpots request, so that this check isn't what drops it.
  refusal->IsJackpotsRequest = true;
  ASSERT_TRUE(refusal->Error);
  router->Publish<IGameUpdate>(refusal);
  EXPECT_TRUE(jackpots->TryGetJackpotGame(*game));
}

TEST_F(JackpotsServiceTest, ARoundBringsValuesAndWinsOfTheGameThatIsPlayed) {
  const auto round = MakeRef<ProcessedSpinData>();
  round->JackpotStatuses = MakeList<Ref<IJackpotStatus>>({StatusOf(1, {100})});
  round->JackpotWins = MakeList<Ref<IJackpotWin>>({MakeRef<JackpotSingleWin>()});
  // Without a current game the round brings neither its value nor its win.
  router->Publish<IProcessedSpinData>(round);
  EXPECT_EQ(ValueOf(1), 0);
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IJackpotSingleWin>());
  jackpots->SetCurrentGame(game);
  jackpots->JackpotsUpdated.Add([](const auto&) { throw Exception("It broke"); });  // and costs no win
  router->Publish<IProcessedSpinData>(round);
  EXPECT_EQ(ValueOf(1), 100);
  // A round names the jackpots that it changed. Leaving one out doesn't end it, unlike in an
  // answer.
  EXPECT_TRUE(manager->GetJackpot(2));
  EXPECT_TRUE(jackpots->UserWins()->HasJackpotWins<IJackpotSingleWin>());
  // The handler ignores who the new player is, so null will do.
  user->UserChanged.Raise(nullptr);
  EXPECT_FALSE(jackpots->UserWins()->HasJackpotWins<IJackpotSingleWin>());
}

TEST_F(JackpotsServiceTest, NothingFallsBeforeThePlayerHasSeenWhy) {
  jackpots->SetCurrentGame(game);
  int updates = 0;
  jackpots->JackpotsUpdated.Add(this, [&](const auto&) { ++updates; });
  const auto round = MakeRef<ProcessedSpinData>();
  const auto win = MakeRef<JackpotMultiTierWin>();
  round->JackpotStatuses = MakeList<Ref<IJackpotStatus>>({StatusOf(1, {100})});
  round->JackpotWins = MakeList<Ref<IJackpotWin>>({win});
  router->Publish<IProcessedSpinData>(round);
  // Both jackpots are named, because leaving out the second would end it.
  Answer(12, {StatusOf(1, {100}), StatusOf(2, {5})});
  // Neither the round nor the answer is told while the win is unseen.
  EXPECT_EQ(updates, 0);
  jackpots->UserWins()->ConsumeWin(win);
  Answer(12, {StatusOf(1, {100}), StatusOf(2, {5})});
  // Consuming the win raises nothing by itself. The next answer does.
  EXPECT_EQ(updates, 1);
}

TEST_F(JackpotsServiceTest, OthersWinsAreToldOnceTheJackpotHasChanged) {
  Answer({}, {StatusOf(1, {100}), StatusOf(2, {5})});
  std::vector<std::int64_t> told;
  // Reads the value while the event is being raised, which shows that the jackpot has been updated
  // by then.
  jackpots->OtherPlayerJackpotWinsReceived.Add(
      this, [&](const WinInfoNotification& win) { told.push_back(win.Tier->CurrentValue()); });
  const auto push = [&](Text winner, std::int32_t templateId, std::int32_t gameId, std::int32_t position,
                        std::int64_t value) {
    const auto win = MakeRef<JackpotWinInfo>();
    win->PlatformAccountId = std::move(winner);
    win->TemplateId = templateId;
    win->GameId = gameId;
    win->Position = position;
    const auto message = MakeRef<JackpotWinInfoPush>();
    message->WinInfo = win;
    message->Jackpot = StatusOf(templateId, {value});
    router->Publish<IJackpotWinInfoPush>(message);
  };
  // An unknown jackpot drops the whole message.
  push("you", 99, 12, 0, 1);
  // The player's own win is left to her round, so the value stays at 100.
  push("me", 1, 12, 0, 10);
  EXPECT_EQ(ValueOf(1), 100);
  // Game 13 doesn't have jackpot 2, so this win isn't told.
  push("you", 2, 13, 0, 1);
  // There is no tier at position 3, yet the value still becomes 20.
  push("you", 1, 12, 3, 20);
  EXPECT_EQ(ValueOf(1), 20);
  push("you", 1, 12, 0, 30);
  EXPECT_THAT(told, testing::ElementsAre(30));
}

}  // namespace
}  // namespace Veltro
