/*
 * Switches the debugging panel on by console commands and checks what its buttons do to rounds, to
 * the balance and to the machine's own controls. Presses go through helpers that search below the
 * panel alone. What happens in a round is counted by handlers on the machine model's events, and
 * money is checked by comparing the shown balance with the booked one once the player is home.
 */
#include <gmock/gmock.h>

#include "debug/console/DebugConsole.h"
#include "games/kit/game/IPavexGame.h"
#include "startup/DebugTest.h"

namespace Veltro {
namespace {

class InGameDebuggerTest : public DebugTest {
 protected:
  static Lumen::Handle<Lumen::Object> Panel() { return Find("Screen/View_InGameDebugger"); }
  static Lumen::Handle<Lumen::Button> Button(const std::string& name) {
    return FindBelow(Panel(), name)->Get<Lumen::Button>();
  }
  void PressOnPanel(const std::string& name) { finger.Tap(FindBelow(Panel(), name)); }
  // The field is pressed first so that the typed text goes into it, and only then is the order
  // sent.
  void Trigger(const std::string& feature) {
    PressOnPanel("Feature");
    Type(feature);
    PressOnPanel("TriggerFeature");
  }
};

TEST_F(InGameDebuggerTest, BringsFreeSpinsAtAPress) {
  DebugConsole::Run("ToggleInGameDebugging");
  Play("Paper Lanterns", "100", 100);
  const auto machine = Get<IPavexModel>();
  int started = 0, wins = 0, ended = 0, rounds = 0;
  // The handlers stay subscribed when the player moves on to the next game, so the later check of
  // rounds covers both games.
  machine->FeatureStarted.Add([&](const auto&) { ++started; });
  machine->FeatureTotalWinChanged.Add([&](const auto&) { ++wins; });
  machine->FeatureEnded.Add([&](const auto&) { ++ended; });
  machine->RoundStarted.Add([&](const auto&) { ++rounds; });
  Trigger("1");
  // Waits for both, as the end of the feature need not be the end of the round.
  Lumen::StepUntil([&] { return ended > 0 && !machine->CurrentGameState()->IsPlaying(); });
  EXPECT_EQ(started, 1);
  // How often the total changes depends on the spins, so it has only a lower bound. Start, end and
  // round are exact: the whole feature belongs to one round.
  EXPECT_GE(wins, 8);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(rounds, 1);
  GoHome();
  const std::int64_t balance = Shown();
  EXPECT_EQ(balance, Booked());

  Play("Harbour Lights", "100");
  // The same order does nothing in this game: no second round begins and the balance stays.
  Trigger("1");
  Wait(2);
  EXPECT_EQ(rounds, 1);
  EXPECT_EQ(Shown(), balance);

  // A new start fetches the balance again, which would reveal a booking that the screen had not
  // shown.
  StartAgain();
  EXPECT_EQ(Shown(), balance);
}

TEST_F(InGameDebuggerTest, IsThereOnlyWhileItsSwitchIsOn) {
  Play("Harbour Lights", "100");
  EXPECT_FALSE(Panel()->Active());
  DebugConsole::Run("ToggleInGameDebugging");
  EXPECT_TRUE(Panel()->Active());
  EXPECT_FALSE(FindBelow(Panel(), "Advanced")->Active());
  EXPECT_FALSE(FindBelow(Panel(), "Jackpot")->Active());

  DebugConsole::Run("ToggleJackpotInGameDebugging");
  const auto values = FindBelow(Panel(), "JackpotValues")->Get<Lumen::Label>();
  const auto machine = Get<IPavexModel>();
  machine->JackpotValuesChanged.Raise(MakeList<std::int64_t>({1500, 25}));
  EXPECT_EQ(values->Text(), "1,500 25");
  // An empty list is shown as four zeros, while a filled one shows just its own values, as with
  // 1,500 and 25 above.
  machine->JackpotValuesChanged.Raise(EmptyList());
  EXPECT_EQ(values->Text(), "0 0 0 0");

  DebugConsole::Run("ToggleInGameDebugging");
  EXPECT_FALSE(Panel()->Active());
  // Active tells of the object's own switch and not of its parents', so the jackpot part stays on
  // within a hidden panel.
  EXPECT_TRUE(FindBelow(Panel(), "Jackpot")->Active());
}

TEST_F(InGameDebuggerTest, OrdersAFeatureBetweenAutomaticSpins) {
  Play("Harbour Lights", "100");
  DebugConsole::Run("ToggleInGameDebugging");
  const auto application = Get<IApplicationModel>();
  for (const bool automatic : {false, true}) {
    // The pass before left the UI disabled, so it is enabled before the change and disabled again
    // for the check. Then the feature can be ordered in automatic play only, and a spin not at
    // all.
    application->EnableUI();
    Get<IPavexModel>()->CurrentGameState()->SetIsAutoPlaying(automatic);
    application->DisableUI();
    EXPECT_EQ(Button("TriggerFeature")->Interactable(), automatic);
    EXPECT_FALSE(Button("Spin")->Interactable());
  }
}

TEST_F(InGameDebuggerTest, WhatIsOrderedWithinAutomaticPlayIsItsNextRound) {
  DebugConsole::Run("ToggleInGameDebugging");
  Play("Paper Lanterns", "100", 100);
  const auto machine = Get<IPavexModel>();
  std::vector<std::string> heard;
  machine->RoundStarted.Add([&](const auto&) { heard.emplace_back("round"); });
  machine->FeatureStarted.Add([&](const auto&) { heard.emplace_back("free spins"); });
  // The first round gets numbers that bring no feature, so the free spins heard later can only be
  // the ordered ones.
  SetNextNumbers("[0,0,0,0,0]");
  machine->CurrentGame()->SetTimerModifier(0);  // or the press may come too late
  machine->CurrentGameState()->SetIsAutoPlaying(true);
  Lumen::StepUntil([&] { return heard.size() == 1; });
  Trigger("1");
  // The timers stood at zero to hold the first round open for the order. Now they have to run, or
  // the ordered round would not come.
  machine->CurrentGame()->SetTimerModifier(100);
  Lumen::StepUntil([&] { return std::ranges::find(heard, "free spins") != heard.end(); });
  machine->CurrentGameState()->SetIsAutoPlaying(false);
  GoHome();
  EXPECT_THAT(heard, testing::UnorderedElementsAre("round", "round", "free spins"));
  EXPECT_EQ(Shown(), Booked());
}

// For whoever looks at the pictures.
TEST_F(InGameDebuggerTest, LeavesTheButtonsOfTheMachineFree) {
  for (const char* toggle :
       {"ToggleInGameDebugging", "ToggleAdvancedInGameDebugging", "ToggleJackpotInGameDebugging"}) {
    DebugConsole::Run(toggle);
  }
  Play("Sugar Comet", "200");
  // Each pass ends by moving the panel, so after two passes it is back where it began and the
  // names fit again for the next game.
  for (const char* place : {"above", "below"}) {
    OnEachScreen([&](const std::string& size) { Picture(Format("Debugger {0}, {1}", place, size)); });
    const std::int64_t before = Shown();
    PressSpin();
    // A changed balance proves that the press reached the machine's button and not the panel.
    Lumen::StepUntil([&] { return Shown() != before; });
    Lumen::StepUntil([] { return Get<IApplicationModel>()->UIEnabled().Value(); });
    PressOnPanel("Move");
  }
  GoHome();
  Play("Paper Lanterns", "100");
  for (const char* place : {"above", "below"}) {
    Picture(Format("Debugger {0}, upright", place));
    PressOnPanel("Move");
  }
}

}  // namespace
}  // namespace Veltro
