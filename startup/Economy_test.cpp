/*
 * Plays through the ways in which a player is paid: the daily wheel, the time bonus, gifts,
 * rounds, levels and lanterns. The tests prepare the account or the next answer in the sandbox,
 * press what a player would press, and compare Shown, the balance on the screen, with Booked, the
 * one the backend keeps. The two may differ while a payment is under way, so most checks wait for
 * a state of the app first. Several tests cut, empty or refuse the answer to a collection, to see
 * that coins are neither lost nor paid twice.
 */
#include <gmock/gmock.h>

#include "framework/ui/effects/LanternMovement.h"
#include "sandbox/services/world/Levels.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

class EconomyTest : public MachineTest {
 protected:
  using MachineTest::MachineTest;

  void PressTimeBonus() { Press("Screen/View_TopBar/TimeBonus", "Button"); }
};

class FirstVisitTest : public EconomyTest {
 protected:
  FirstVisitTest() : EconomyTest(false) {}
};

TEST_F(FirstVisitTest, WheelTimeBonusAndGiftArePaidOnce) {
  WaitFor("Popup/Popup_DailyWheel");
  // The sums from here: the wheel adds 21,000 and makes 121,000, the time bonus adds 2,000 and
  // makes 123,000, the gift adds 2,500 and makes 125,500.
  EXPECT_EQ(Shown(), 100'000);
  Wait(2);
  Picture("The daily wheel invites");
  Wait(8);
  Picture("The daily wheel turns");
  Wait(8);
  Picture("The daily wheel has landed");
  Lumen::StepUntil(&IsInLobby);
  EXPECT_EQ(Shown(), 121'000);
  Wait(2);
  Picture("The lobby after the wheel");

  PressTimeBonus();
  Wait(1);
  Picture("Coins of the time bonus");
  Lumen::StepUntil([] { return Shown() == 123'000; });
  WaitFor("Popup/Popup_ManualBonus");
  Wait(1.5);
  Picture("A gift");
  Press("Popup/Popup_ManualBonus", "CollectButton");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 125'500; });
  EXPECT_EQ(Booked(), 125'500);

  StartAgain();
  EXPECT_FALSE(Find("Popup/Popup_DailyWheel"));
  // Gives a popup the time to come, as its absence right after the start would prove little.
  Wait(2);
  EXPECT_FALSE(Find("Popup/Popup_ManualBonus"));
  EXPECT_EQ(Shown(), 125'500);
  Picture("The next start");
}

TEST_F(EconomyTest, TwentySpinsArePaidInTheLobbyWithAWord) {
  // The account is written as text, gets the corner put in right after the brace that opens
  // "corners", and is read back. With 19 spins in it, the next round is the twentieth.
  sandbox->Backend().Change([](BackendWorld& world) {
    auto& account = world.Accounts[0];
    BackendWorld::Read(Replace(BackendWorld::TextOf(account), R"("corners": {)",
                               R"("corners": {"MeterCorner": {"Spins": 19},)"),
                       account);
  });
  WinARound();
  Press("Screen/View_Game/HomeButton", "Button");
  WaitFor("Popup/Popup_ManualBonus");
  EXPECT_EQ(FindBelow(Find("Popup/Popup_ManualBonus"), "HeaderText")->Get<Lumen::Label>()->Text(),
            "For 20 spins in a day");
  Wait(1.5);
  Picture("For twenty spins");
  Press("Popup/Popup_ManualBonus", "CollectButton");
  // 100,000 and the 220 of the round and 2,000 for the twenty spins.
  Lumen::StepUntil([] { return Shown() == 102'220; });
  EXPECT_EQ(Booked(), 102'220);
}

TEST_F(EconomyTest, ACollectionIsPaidOnceWhateverHappensToIt) {
  Lumen::StepUntil(&IsReachedByPushes);
  sandbox->Network().CutNext("/api/bonuses/collect");
  sandbox->Backend().Change(
      [](BackendWorld& world) { GrantBonus(world, world.Accounts[0], GiftBonusType, 1'000); });
  WaitFor("Popup/Popup_ManualBonus");
  // The first request is cut, so the app sends a second. Both together book the 1,000 once, which
  // makes 101,000 and not 102,000, and the screen keeps 100,000 until the player takes the gift.
  Lumen::StepUntil([&] { return Calls("/api/bonuses/collect") == 2; });
  EXPECT_EQ(Booked(), 101'000);
  EXPECT_EQ(Shown(), 100'000);

  StartAgain();  // before the player has taken it
  EXPECT_EQ(Shown(), 101'000);
  Wait(2);
  EXPECT_FALSE(Find("Popup/Popup_ManualBonus"));
}

TEST_F(EconomyTest, AWheelThatPaysNothingWaitsForTheNextSession) {
  sandbox->Backend().Change([](BackendWorld& world) {
    world.Keep<BonusRules>().WheelWaits = false;
    GrantBonus(world, world.Accounts[0], "cashback_bonus", 1'250);
  });
  // An answer that succeeds but names no payment. The app has to report an error and go on to the
  // lobby without turning up the same wheel again.
  sandbox->Network().AnswerNext("/api/bonuses/collect", {200, "{}"});
  Get<IApplicationModel>()->RestartApplication();
  WaitFor("Popup/Popup_DailyWheel");
  Lumen::StepUntil(&IsErrorShown);
  Press("Errors", "Button");
  Lumen::StepUntil(&IsInLobby);
  Wait(2);
  EXPECT_FALSE(Find("Popup/Popup_DailyWheel"));
  EXPECT_EQ(Shown(), 100'000);

  Get<IApplicationModel>()->RestartApplication();
  WaitFor("Popup/Popup_DailyWheel");
  Wait(2);
  Picture("The daily wheel with cashback");
  // The wheel's 21,000 and the cashback of 1,250 on top of 100,000.
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 122'250; });
}

TEST_F(EconomyTest, AGiftThatWasBookedIsInTheBalanceThoughNoAnswerSaysSo) {
  // This answer takes the place of the backend's, so the booked balance is set by hand: 100,000
  // and the gift of 1,000. Once the error is dismissed, the app has to find that balance by other
  // means than the collection.
  sandbox->Network().AnswerNext("/api/bonuses/collect", {200, "{}"});
  sandbox->Backend().Change([](BackendWorld& world) {
    world.Accounts[0].Balance = 101'000;
    GrantBonus(world, world.Accounts[0], GiftBonusType, 1'000);
  });
  WaitFor("Popup/Popup_ManualBonus");
  Lumen::StepUntil(&IsErrorShown);
  Press("Errors", "Button");
  Lumen::StepUntil([] { return IsInLobby() && Shown() == 101'000; });
  EXPECT_FALSE(Find("Popup/Popup_ManualBonus"));
}

TEST_F(EconomyTest, ARefusedCollectionStartsTheAppAnew) {
  // A status of 500 is a refusal, unlike the empty success in the tests above. The balance then
  // stays at 100,000, without the 2,000 of the time bonus.
  sandbox->Network().AnswerNext("/api/bonuses/collect", {500, "{}"});
  PressTimeBonus();
  Lumen::StepUntil([] { return Find("Errors")->ChildCount() > 0; });
  Picture("A refused collection");
  Press("Errors", "Button");
  Lumen::StepUntil([&] { return Find("Errors")->ChildCount() == 0 && IsInLobby(); });
  EXPECT_EQ(Shown(), 100'000);
}

TEST_F(EconomyTest, TheLoyaltyProgrammeHasTwoPages) {
  Press("Screen/View_LobbyTopBar/Buttons/LoyaltyButton", "Button");
  WaitFor("Popup/Popup_Loyalty");
  Wait(1.5);
  Picture("Loyalty");
  Press("Popup/Popup_Loyalty", "LoyaltyBenefitsButton");
  Wait(1.5);
  Picture("Loyalty benefits");
  // One press of back leaves the programme as a whole, not only its second page.
  PressBack();
  Lumen::StepUntil(&IsInLobby);
}

TEST_F(EconomyTest, AGreatLevelPaysInAPopupAndPlayHeatsTheThermometer) {
  sandbox->Backend().Change([](BackendWorld& world) {
    // 500 points short of level 5, so that the single spin at a bet of 500 reaches it.
    world.Accounts[0].Keep<LevelsCorner>().Xp = LevelsCorner::BeginOf(5) - 500;
  });
  StartAgain();
  Play("Harbour Lights", "500");
  Wait(1);
  Picture("A game with its top bar");
  SetNextNumbers("[0,0,0]");
  PressSpin();
  Wait(.3);
  WaitFor("Popup/Popup_LevelUpBonus");
  Wait(2);
  Picture("A great level");
  Lumen::StepUntil([] { return !Find("Popup/Popup_LevelUpBonus"); });  // it collects by itself
  // The balances are compared only when the controls are enabled again, since the screen may lag
  // behind the booking until then.
  Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  EXPECT_EQ(Shown(), Booked());

  Press("Screen/View_Thermometer", "Handle");
  Wait(1);
  Picture("The thermometer");
}

TEST_F(EconomyTest, ALanternThatIsTappedInARoundPaysOnce) {
  Play("Harbour Lights", "100");
  std::int64_t balance = Shown();
  // A round at a bet of 100 with these numbers pays 320, which is 220 more than before it. The
  // expected balance is raised at once, ahead of the screen.
  const auto spin = [&] {
    balance += 220;
    SetNextNumbers("[0,0,0]");
    PressSpin();
  };
  const auto waitForEnd = [] {
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
  };
  const auto lantern = [] {
    return FindBelow(Find("Screen/View_Thermometer/Sky"), "Thermometer_Lantern(clone)");
  };
  // How many rounds it takes until a lantern rises is left open; each one is played to its end.
  while (!lantern()) {
    spin();
    Lumen::StepUntil([&] { return Shown() == balance; });
    waitForEnd();
  }
  Wait(1);
  Picture("A lantern");
  lantern()->Get<LanternMovement>()->IsMoving = false;  // or it may have flown away before it is tapped

  Get<IPavexModel>()->SetGameSpeed(1);  // the lantern's coins come before those of the round
  const std::size_t spins = Calls("/api/process_spin");
  spin();
  // Once the request has gone out the round is running, so the taps fall into it.
  Lumen::StepUntil([&] { return Calls("/api/process_spin") > spins; });
  const Lumen::Vector2 place = Lumen::TestFinger::MiddleOf(FindBelow(lantern(), "PopButton"));
  // Three taps in a row, of which only one may lead to a collection.
  for (int tap = 0; tap < 3; ++tap) {
    finger.Down(place);
    finger.Up();
  }
  balance += 500;
  // balance already holds both the round and the lantern's 500. From 100,000 it is 100,720, and
  // 320 less, 100,400, is what shows when the bet is taken and the lantern paid but the win is
  // still to come. Either order of the two is accepted.
  Lumen::StepUntil([&] { return Shown() == balance - 320 || Shown() == balance; });
  Wait(.4);
  Picture("A lantern's coins");
  Lumen::StepUntil([&] { return !lantern(); });
  waitForEnd();
  EXPECT_EQ(Shown(), balance);
  EXPECT_EQ(Booked(), balance);
  EXPECT_EQ(Calls("/api/thermometer/collect"), 1);
}

}  // namespace
}  // namespace Veltro
