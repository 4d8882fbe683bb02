/*
 * Plays rounds against the sandbox's backend and follows what interrupts them: jackpots, a wheel,
 * too few coins, new levels, restarts and a turned screen. A test prepares the backend's world,
 * enters a game, fixes the next numbers where the outcome matters, and spins. Then it waits for a
 * popup or a balance. Many tests end by comparing Shown with Booked, which shows that coins were
 * neither lost nor added twice.
 */
#include <gmock/gmock.h>

#include "app/ingame/GameScreen.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "contracts/jackpots/JackpotWin.h"
#include "games/kit/game/IPavexGameState.h"
#include "sandbox/services/world/Jackpots.h"
#include "sandbox/services/world/Levels.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class InGameTest : public MachineTest {
 protected:
  void BeLucky() {
    sandbox->Backend().Change([](BackendWorld& world) { world.Keep<LuckCorner>().IsLucky = true; });
  }
  // From the great moment back to the game.
  void SeeJackpot() {
    WaitFor("Popup/Popup_SingleJackpotWin");
    Wait(3);
    Picture("A jackpot");
    // Taps the middle of a 1280 by 720 screen until the popup is gone, so the number of taps it
    // takes doesn't matter.
    while (Find("Popup/Popup_SingleJackpotWin")) {
      finger.Down({640, 360});
      finger.Up();
      Wait(.3);
    }
    WaitFor("Popup/Popup_JackpotBalanceChanged");
    Wait(1);
    Picture("The balance after a jackpot");
    Press("Popup/Popup_JackpotBalanceChanged", "Button");
    WaitForGame();
    Wait(1);
    EXPECT_FALSE(Find("Popup/Popup_SingleJackpotWin"));
    EXPECT_EQ(Shown(), Booked());
  }
  // The game counts as reached once nothing below Popup holds a button, so an open popup has to be
  // closed before this is called.
  void WaitForGame() {
    Lumen::StepUntil([] { return !Find("Popup")->GetBelow<Lumen::Button>(); });
  }
};

TEST_F(InGameTest, AJackpotIsSeenAndPaidOnce) {
  BeLucky();
  Play("Sugar Comet", "500");
  Picture("In a game");
  PressSpin();
  SeeJackpot();
  // The player begins with 100,000, so only the jackpot can lift the balance this far.
  EXPECT_GT(Shown(), 2'000'000);

  StartAgain();
  EXPECT_EQ(Shown(), Booked());
  EXPECT_EQ(Calls("/api/jackpots_collect_call"), 0) << "Nothing is left to collect";
}

TEST_F(InGameTest, AJackpotIsAddedOnceThoughOtherCoinsComeMeanwhile) {
  BeLucky();
  Play("Sugar Comet", "500");
  PressSpin();
  WaitFor("Popup/Popup_SingleJackpotWin");
  // The server's balance holds the jackpot while its popup is still open. The link's coins then
  // bring that whole balance to the screen, so closing the popup must not add the jackpot again.
  // SeeJackpot checks this at its end.
  Lumen::StepUntil([] { return Get<IWalletModel>()->ServerBalance().Value() > 2'000'000; });
  FollowLink("promo=WELCOME500");
  Lumen::StepUntil([] { return Shown() > 2'000'000; });
  SeeJackpot();
}

TEST_F(InGameTest, AJackpotThatTheProcessDidNotSurviveIsPaidOnce) {
  BeLucky();
  Play("Sugar Comet", "500");
  Get<IPavexModel>()->SetGameSpeed(.01f);  // the reels still turn when it dies
  SetNextNumbers("[0,0,0,0,0]");           // a feature would hold back the round's end
  PressSpin();
  // The model knows of the win while the reels still turn, so the restart comes before anything
  // was shown or collected.
  Lumen::StepUntil([] { return Get<IJackpotsModel>()->HasJackpotWins<IJackpotSingleWin>(); });
  StartAgain();
  Play("Sugar Comet", "500");
  SeeJackpot();
  // A jackpot paid twice would go far beyond this bound.
  EXPECT_LT(Shown(), 2'200'000);

  StartAgain();
  Play("Sugar Comet", "500");
  Wait(2);
  EXPECT_FALSE(Find("Popup/Popup_SingleJackpotWin"));
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InGameTest, WhoseJackpotCantBePaidNowPlaysOn) {
  BeLucky();
  Play("Sugar Comet", "500");
  // Only the next call is refused, so the same jackpot can be collected after the restart below.
  sandbox->Network().AnswerNext("/api/jackpots_collect_call", {.Status = 422});
  PressSpin();
  Lumen::StepUntil(&IsErrorShown);
  finger.Tap(Find("Errors")->ChildAt(0)->Find("Panel/ButtonArea/Button"));
  WaitForGame();
  EXPECT_TRUE(Find("Screen/View_Game"));

  StartAgain();
  Play("Sugar Comet", "500");
  SeeJackpot();
}

TEST_F(InGameTest, AWheelTurnsUntilItIsOver) {
  BeLucky();
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  WaitFor("Popup/Popup_MultiTierVariant");
  Wait(1);
  Picture("The wheel");
  for (int spins = 0; spins < 3; ++spins) Press("Popup/Popup_MultiTierVariant", "TouchToSpinButton");
  Lumen::StepUntil([&] {
    const auto total = FindBelow(Find("Popup/Popup_MultiTierVariant"), "CollectButton");
    // The button exists from the beginning but is hidden until the last spin is over, so finding
    // it proves nothing.
    return total->ActiveInHierarchy();
  });
  Wait(1);
  Picture("The wheel's total");
  Press("Popup/Popup_MultiTierVariant", "CollectButton");
  WaitForGame();
  Wait(1);
  // The spin alone would leave 100,220, so the rest comes from the wheel.
  EXPECT_GT(Shown(), 101'000);
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InGameTest, TooFewCoinsLeadBackToTheGame) {
  // Half of the bet of 100. The application has to start again to learn of it, and the same 50 at
  // the end show that no bet was taken.
  sandbox->Backend().Change([](BackendWorld& world) { world.Accounts[0].Balance = 50; });
  StartAgain();
  Play("Harbour Lights", "100");
  PressSpin();
  WaitFor("Popup/Popup_LowOnCoins");
  Wait(.5);
  Picture("Low on coins");
  Press("Popup/Popup_LowOnCoins", "CloseButton");
  WaitForGame();
  GoHome();
  EXPECT_EQ(Shown(), 50);
}

TEST_F(InGameTest, AnUprightGameTurnsTheScreenAndHomeTurnsItBack) {
  const auto size = [] { return std::pair(Lumen::Screen::Width(), Lumen::Screen::Height()); };
  Play("Paper Lanterns", "100");
  EXPECT_EQ(size(), std::pair(720, 1280));
  EXPECT_FALSE(Find("Screen/View_Game/SideBarPanel")->Active());
  Picture("An upright game");
  SetNextNumbers("[0,0,0,0,0]");
  finger.Down({360, 140});  // where only an upright machine has its button
  finger.Up();
  Lumen::StepUntil([&] { return Calls("/api/process_spin") == 1; });
  GoHome();
  EXPECT_EQ(size(), std::pair(1280, 720));
}

TEST_F(InGameTest, ANewLevelIsToldByACard) {
  const auto questionsForPlayer = [this] {  // others ask for missions and jackpots at times
    return std::ranges::count_if(sandbox->Network().Requests("/api/game_updates"),
                                 [](const auto& request) { return request.Field("user_info") == "true"; });
  };
  Play("Harbour Lights", "500");
  const auto before = questionsForPlayer();
  // These numbers win 320 on a bet of 100, which is 220 net, so a bet of 500 brings 1,100: from
  // 100,000 to 101,100 and then 102,200. The new level adds 1,000, hence 103,200 below.
  for (const std::int64_t balance : {101'100, 102'200}) {
    SetNextNumbers("[0,0,0]");
    PressSpin();
    Lumen::StepUntil([&] { return Shown() == balance && Get<IApplicationModel>()->UIEnabled().Value(); });
  }
  Lumen::StepUntil([] { return FindBelow(Find("Screen/View_GameNotifications"), "Card_LevelUp(clone)"); });
  Lumen::StepUntil([&] { return Booked() == 103'200; });  // with the level's coins
  EXPECT_EQ(Calls("/api/process_spin"), 2);
  EXPECT_EQ(questionsForPlayer(), before) << "A spin is one call";
}

TEST_F(InGameTest, HomeCanBePressedOnceALevelsPopupHasClosed) {
  sandbox->Backend().Change([](BackendWorld& world) {
    // Leaves the player 100 short of level 5, so that a single spin of 100 reaches it.
    world.Accounts[0].Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(5) - 100;
  });
  StartAgain();
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  WaitFor("Popup/Popup_LevelUpBonus");
  EXPECT_FALSE(Get<IApplicationModel>()->UIEnabled().Value());
  GoHome();
  EXPECT_EQ(Shown(), Booked());
}

TEST_F(InGameTest, ARoundThatEndsBelowAPopupIsSettledAfterwards) {
  Play("Harbour Lights", "100");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  // The bet is taken but the win is not yet shown, so the popup opens in the middle of the round.
  // It is fired by hand, as the balance isn't low.
  Lumen::StepUntil([] { return Shown() == 99'900; });
  Find("Screen/View_Game")->Get<Norvik::GamePresenter>()->LowOnCoins.Fire();
  Lumen::StepUntil([] { return Get<IPavexModel>()->IsWaitingForLobby(); });
  Press("Popup/Popup_LowOnCoins", "CloseButton");
  GoHome();
  // The start of 100,000, less the bet of 100, plus the win of 320.
  EXPECT_EQ(Shown(), 100'220);
}

TEST_F(InGameTest, AGameThatHasStartedAgainIsPlayed) {
  Play("Harbour Lights", "100");
  Get<IPavexModel>()->CurrentGameState()->SetPavexGameMiscellaneousFlags(
      PavexGameMiscellaneousFlags::PendingRestart);
  PressSpin();
  WaitFor("Popup/Popup_FastReload");
  Lumen::StepUntil([] { return !Find("Popup/Popup_FastReload"); });
  Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  // Read after the reload, so that whatever the first press did to the balance doesn't count.
  const std::int64_t before = Shown();
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Lumen::StepUntil([&] { return Shown() == before + 220; });
  GoHome();
}

}  // namespace
}  // namespace Veltro
