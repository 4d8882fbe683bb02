/*
 * Works the debug console in the running app by a held finger, by F1 and by typed lines, and reads
 * the outcome from the log, the sandbox's service lines and the screen. F1 both opens and closes
 * it, so the number of presses before a step decides whether typed text reaches the console.
 */
#include "debug/console/DebugConsole.h"

#include <gmock/gmock.h>

#include "debug/console/DebugConsolePanel.h"
#include "lumen/ui/InputField.h"
#include "sandbox/device/ServiceLog.h"
#include "startup/DebugTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::EndsWith;
using testing::HasSubstr;

class DebugConsoleInAppTest : public DebugTest {
 protected:
  static const DebugConsolePanel& Panel() {
    return *DebugConsole::Instance()->Panel->Get<DebugConsolePanel>();
  }

  static void Enter(const std::string& line) {
    Type(line);
    PressKey(Lumen::Key::Return);
  }
};

class HeldFingerTest : public OwnTime, public DebugTest {};

TEST_F(HeldFingerTest, OpensItAndPressesNothingElse) {
  const auto below = Lumen::Object::Make("Below", Find("Screen"));
  below->Add<Lumen::Image>();
  int presses = 0;
  below->Add<Lumen::Button>()->Clicked.Add([&] { ++presses; });
  finger.Tap(Corner());
  EXPECT_EQ(presses, 1);
  finger.Down(Corner());
  // 1.8 is too short and 1.8 + .4 = 2.2 is enough, so the hold that opens the console ends between
  // the two.
  Wait(1.8);
  EXPECT_FALSE(DebugConsole::Instance()->Visible());
  Wait(.4);
  EXPECT_TRUE(DebugConsole::Instance()->Visible());
  // Letting go after the hold must not click the button below, so presses stays at the 1 of the
  // first tap.
  finger.Up();
  Wait(1);
  EXPECT_TRUE(IsInLobby());
  EXPECT_EQ(presses, 1);
  EXPECT_EQ(Find("Popup")->ChildCount(), 0);
  Lumen::PassUntil(clock, [] {
    const auto told = Contains(HasSubstr("Debug Console Opened")).Times(1);
    return testing::Value(ServiceLog::Lines("NewRelic"), told);
  });
}

TEST_F(DebugConsoleInAppTest, AnswersWhileTheLobbyCanBeUsed) {
  PressKey(Lumen::Key::F1);
  Lumen::World::Step(0.02);  // it takes what is typed from now on
  // The quotes make one argument of "Mary Ann", and the second argument is cut to its first
  // letter, which gives "Mary Ann H".
  Enter("printdisplayname \"Mary Ann\" Harbour");
  EXPECT_THAT(log, Contains(EndsWith("DisplayName: Mary Ann H")));

  const std::int64_t balance = Shown();
  // "12x" is no whole number, so the balance stays and the answer is the command's usage.
  Enter("IncrementDisplayBalance 12x");
  EXPECT_EQ(Shown(), balance);
  EXPECT_THAT(log, Contains(EndsWith("IncrementDisplayBalance <whole number>")));

  Enter("TestNewRelicException");
  EXPECT_THAT(ServiceLog::Lines("NewRelic"), Contains(HasSubstr("Test new relic exception")).Times(1));

  Enter("ToggleLogging");
  // Emptied between the two toggles, so that front() is the first line written once logging is on
  // again.
  log.clear();
  Enter("ToggleLogging");
  EXPECT_THAT(log.front(), EndsWith("logEnabled: True"));

  EXPECT_FALSE(IsErrorShown());
  const auto tiles = Tiles();
  OpenCategory("All");
  Lumen::StepUntil([&] { return Tiles() != tiles; });
  PressKey(Lumen::Key::F1);
  EXPECT_FALSE(DebugConsole::Instance()->Visible());
}

TEST_F(DebugConsoleInAppTest, ASuggestionIsWrittenIntoTheLine) {
  PressKey(Lumen::Key::F1);
  Lumen::World::Step(0.02);
  // The letters occur in this order in UnlockGame, but apart and in other case, and that is enough
  // for a suggestion.
  Type("ulg");
  Lumen::World::Step(0.02);
  const auto row = Panel().Suggestions->Owner().GetBelow<DebugConsoleRow>();
  EXPECT_EQ(row->Usage->Text(), "UnlockGame <whole number>");
  finger.Tap(&row->Owner());
  // The tap has written the command already, so only its argument is typed.
  Enter("110");
  EXPECT_THAT(log, Contains(HasSubstr("> UnlockGame 110")));
}

// For whoever looks at the pictures.
TEST_F(DebugConsoleInAppTest, LooksLikeATool) {
  PressKey(Lumen::Key::F1);
  Lumen::World::Step(0.02);
  Enter("PrintServerBalance");
  Enter("PrintABTestValue none");
  Enter("DecrementDisplayBalance");
  // Typed but not entered, so the line is still being written when the pictures are taken.
  Type("pri");
  OnEachScreen([](const std::string& size) { Picture("Console " + size); });
  PressKey(Lumen::Key::F1);
  SpeakFrench();
  PressKey(Lumen::Key::F1);
  Wait(.1);
  Picture("Console French");
  PressKey(Lumen::Key::F1);
  Play("Harbour Lights", "100");
  PressKey(Lumen::Key::F1);
  Wait(.1);
  Picture("Console machine");
}

}  // namespace
}  // namespace Veltro
