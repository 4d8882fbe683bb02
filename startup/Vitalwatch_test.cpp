/*
 * Taps through the Vitalwatch overlay and reads back the texts, colours and rows that it shows.
 * The fixture builds a small scene with an event system and the overlay; tests then open a tool by
 * its toggle button and move time on by stepping the world, the test clock or both. The services
 * keep their state in statics apart from the panels, so several checks ask the service as well as
 * the screen. The last test lays the same overlay over the running lobby and takes pictures of
 * each tool.
 */
#include "debug/profiling/Vitalwatch.h"

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "debug/profiling/BatteryService.h"
#include "debug/profiling/CounterService.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/FpsService.h"
#include "debug/profiling/MemoryService.h"
#include "debug/profiling/RuntimeTests.h"
#include "debug/profiling/ServerOutputService.h"
#include "debug/profiling/StopwatchService.h"
#include "debug/profiling/TimestampService.h"
#include "debug/profiling/views/SceneExplorerView.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Facts.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/Canvas.h"
#include "lumen/ui/EventSystem.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Toggle.h"
#include "sandbox/server/Server.h"
#include "startup/LobbyTest.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// The overlay with its real templates, and without the app.
class VitalwatchTest : public testing::Test {
 protected:
  // The packaged folder is set before the template is loaded, and the event system exists before
  // the overlay so that taps have something to go through. The closing step gives the new objects
  // a first frame.
  VitalwatchTest() {
    Lumen::App::Folders paths = Lumen::App::Paths();
    paths.Packaged = packaged;
    Lumen::App::SetPaths(paths);
    Lumen::Screen::Open(1280, 720, false);
    Lumen::Screen::DrawOnlyCaptures();
    Lumen::Object::Make("Events")->Add<Lumen::EventSystem>();
    overlay = Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>("Vitalwatch"));
    Lumen::World::Step(0.1);
  }
  ~VitalwatchTest() override { Lumen::Screen::Close(); }

  // What is seen, by its name.
  static Lumen::Handle<Lumen::Object> Find(const Lumen::Handle<Lumen::Object>& above, std::string_view name) {
    // Searches depth first and passes over inactive objects with everything below them, so null
    // means not visible. Among equal names the first in order wins, which is why a press on a
    // row's button reaches the topmost row.
    for (const auto& child : above->Children()) {
      if (!child->Active()) continue;
      if (child->Name() == name) return child;
      if (const auto found = Find(child, name)) return found;
    }
    return nullptr;
  }
  void Press(std::string_view name) { finger.Tap(Find(overlay, name)); }
  // A tool's name becomes its button's name: fpsService leads to _fpsServiceToggleButton.
  void Open(const std::string& tool) { Press("_" + tool + "ToggleButton"); }
  std::string Text(std::string_view name) { return Find(overlay, name)->Get<Lumen::Label>()->Text(); }
  Lumen::Color ColorOf(std::string_view name) { return Find(overlay, name)->Get<Lumen::Graphic>()->Color(); }

  // All texts of each row that the list on show has.
  std::vector<std::string> Rows() {
    std::vector<std::string> rows;
    // Labels of buttons count too, so a counter's row reads as name, value and its three buttons:
    // "CustomCounter-1 1 - + Reset".
    for (const auto& row : overlay->GetAllBelow<ToolRow>()) {
      std::vector<std::string> texts;
      for (const auto& label : row->Owner().GetAllBelow<Lumen::Label>()) texts.push_back(label->Text());
      rows.push_back(Join(texts, " "));
    }
    return rows;
  }

  // The order of these members matters: the real path is read before TestFolders is made, and the
  // constructor body then puts it back for the templates.
  const std::filesystem::path packaged = Lumen::App::Paths().Packaged;
  TestClock clock;
  const Lumen::TestFolders folders;
  Lumen::TestLog log;
  Lumen::TestFinger finger;
  Lumen::Handle<Lumen::Object> overlay;
};

TEST_F(VitalwatchTest, ShowsOnePanelAtATime) {
  const auto panels = [this] {
    std::vector<std::string> names;
    for (const auto& panel : overlay->GetAllBelow<ToolPanel>()) names.push_back(panel->Owner().Name());
    return names;
  };
  Open("fileOutputService");
  EXPECT_THAT(panels(), ElementsAre("FileOutputServiceView(clone)"));
  Open("counterService");
  EXPECT_THAT(panels(), ElementsAre("CounterServiceView(clone)"));
  // The first press brings the file panel back in place of the counters, the second closes it, and
  // so none is left.
  Open("fileOutputService");
  Open("fileOutputService");
  EXPECT_THAT(panels(), ElementsAre());
}

TEST_F(VitalwatchTest, FoldsUpWithoutEndingAnything) {
  Open("fpsService");
  Press("_enableOrDisableButton");
  const auto key = overlay->Get<Vitalwatch>()->_showOrHideButton;
  finger.Tap(&key->Owner());
  EXPECT_EQ(Text("_showOrHideButtonText"), ">");
  EXPECT_FALSE(Find(overlay, "_fpsServiceToggleButton"));
  EXPECT_TRUE(FpsService::ServiceRunning);
  finger.Tap(&key->Owner());
  EXPECT_TRUE(Find(overlay, "_currentFpsText"));

  const auto panel = overlay->GetBelow<ToolPanel>();
  // The panel's left edge in world coordinates: right of 100 while the tool buttons stand beside
  // it, below 10 once it has taken their place.
  const auto left = [&] {
    return panel->Owner().Transform().ToWorld(panel->Owner().Rectangle().Rect().Min()).X;
  };
  EXPECT_GT(left(), 100);
  Press("Fold");  // the panel takes the place of the buttons
  EXPECT_FALSE(Find(overlay, "_fpsServiceToggleButton"));
  EXPECT_LT(left(), 10);
  // Hides and shows the whole overlay. The panel's fold has to survive that.
  for (int press = 0; press < 2; ++press) finger.Tap(&key->Owner());
  EXPECT_FALSE(Find(overlay, "_fpsServiceToggleButton"));  // which would lie below the panel
  Press("Fold");
  EXPECT_GT(left(), 100);

  // The panel's own key hides just its content, while the panel itself stays open.
  finger.Tap(&panel->_showOrHideButton->Owner());
  EXPECT_EQ(panel->_showOrHideButtonText->Text(), ">");
  EXPECT_FALSE(Find(overlay, "_currentFpsText"));
}

TEST_F(VitalwatchTest, ButtonsTellWhatRuns) {
  // The reference keeps the temporary pair alive to the end of the test.
  const auto& [running, notRunning] = std::pair(overlay->Get<Vitalwatch>()->_serviceRunningColor,
                                                overlay->Get<Vitalwatch>()->_serviceNotRunningColor);
  // The counters run from the start, with no tool opened, whereas the frame rate service has to be
  // enabled and the scene explorer counts as running once it is open.
  EXPECT_EQ(ColorOf("_counterServiceToggleButtonText"), running);
  Open("fpsService");
  EXPECT_EQ(ColorOf("_fpsServiceToggleButtonText"), notRunning);
  Press("_enableOrDisableButton");
  EXPECT_EQ(ColorOf("_fpsServiceToggleButtonText"), running);
  EXPECT_EQ(Text("_enableOrDisableButtonText"), "Disable Service");
  EXPECT_EQ(ColorOf("_sceneExplorerToggleButtonText"), notRunning);
  Open("sceneExplorer");
  EXPECT_EQ(ColorOf("_sceneExplorerToggleButtonText"), running);
}

TEST_F(VitalwatchTest, ThereIsOnlyOne) {
  const auto second = Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>("Vitalwatch"));
  // The refused copy is already gone when Instantiate returns, and the first overlay is untouched.
  EXPECT_FALSE(second);
  EXPECT_TRUE(overlay);
  EXPECT_THAT(log, testing::Contains("Only one instance of Vitalwatch is allowed").Times(2));

  Open("memoryService");
  // Takes down the overlay together with the memory service opened just before; afterwards a new
  // overlay is accepted again.
  Vitalwatch::Dispose();
  EXPECT_FALSE(overlay);
  EXPECT_FALSE(MemoryService::IsInitialized());
  EXPECT_TRUE(Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>("Vitalwatch")));
}

TEST_F(VitalwatchTest, StaysOnTheScreenWhereverItIsDragged) {
  const auto key = Find(overlay, "_showOrHideButton");
  const auto place = [&] { return Lumen::TestFinger::MiddleOf(key); };
  finger.Down(key);
  finger.MoveTo({600, 300});
  EXPECT_NEAR(place().X, 600, 1);
  EXPECT_NEAR(place().Y, 300, 1);
  // Both points lie outside the 1280 by 720 screen, on opposite sides, and the middle of the key
  // must still stay inside.
  for (const Lumen::Vector2 beyond : {Lumen::Vector2{-500, 900}, {3000, -900}}) {
    finger.MoveTo(beyond);
    EXPECT_TRUE(Lumen::Rect({0, 0, 1280, 720}).Contains(place()));
  }
  finger.Up();
  EXPECT_TRUE(Find(overlay, "_fpsServiceToggleButton"));  // that was no press
}

// ---- Counters, stopwatches, timestamps

TEST_F(VitalwatchTest, CountsByHand) {
  Open("counterService");
  for (int i = 0; i < 3; ++i) Press("_addCounterButton");
  Press("_counterIncrement");
  EXPECT_THAT(Rows(), ElementsAre("CustomCounter-1 1 - + Reset", "CustomCounter-2 0 - + Reset",
                                  "CustomCounter-3 0 - + Reset"));
  // Resetting a single counter removes its row, so the decrement that follows lands on
  // CustomCounter-2 and takes it to -1.
  Press("_counterReset");
  Press("_counterDecrement");
  EXPECT_THAT(Rows(), ElementsAre("CustomCounter-2 -1 - + Reset", "CustomCounter-3 0 - + Reset"));
  Press("_resetButton");
  // The numbering goes on after the whole list is reset: the next counter is 4, not 1.
  Press("_addCounterButton");
  EXPECT_THAT(Rows(), ElementsAre("CustomCounter-4 0 - + Reset"));
}

TEST_F(VitalwatchTest, LongListsScroll) {
  for (int i = 0; i < 40; ++i) CounterService::Increment("Spins " + std::to_string(i));
  Open("counterService");
  Lumen::World::Step(0.1);
  // The row is captured once, so the same one is measured before and after the scrolling.
  const auto place = [row = overlay->GetBelow<ToolRow>()] {
    return Lumen::TestFinger::MiddleOf(&row->Owner()).Y;
  };
  finger.Down(Lumen::Vector2{300, 400});
  finger.MoveBy({0, 20});  // the drag begins
  // Measured only after the first 20, so that whatever it takes to begin a drag stays out of the
  // sum; from here on the list must follow the finger one to one.
  const float before = place();
  finger.MoveBy({0, 100});
  EXPECT_NEAR(place(), before + 100, 1);
  finger.Up();
}

TEST_F(VitalwatchTest, AStopwatchCanPause) {
  // Stopwatches belong to the service and not to the panel, so leftovers would add rows.
  StopwatchService::ResetStopwatches();
  Open("stopwatchService");
  Press("_addStopwatchButton");
  const auto pass = [this] {
    // The clock and the frame move on by the same 1.5 seconds, so the result holds whichever of
    // them is read.
    clock.Advance(TimeSpan::FromSeconds(1.5));
    Lumen::World::Step(1.5);
  };
  pass();
  EXPECT_THAT(Rows(), ElementsAre("CustomStopwatch-1 1.5s Pause Reset"));
  Press("_pauseButton");
  pass();
  EXPECT_THAT(Rows(), ElementsAre("CustomStopwatch-1 1.5s Resume Reset"));
  Press("_pauseButton");
  pass();
  // Of three passes of 1.5 seconds the middle one fell into the pause, which leaves 1.5 + 1.5 =
  // 3.0.
  EXPECT_THAT(Rows(), ElementsAre("CustomStopwatch-1 3.0s Pause Reset"));
}

TEST_F(VitalwatchTest, TimestampsTellWhatLiesBetweenThem) {
  clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));
  for (const char* event : {"Spin", "Win", "Spin"}) {
    TimestampService::LogNow(event);
    clock.Advance(TimeSpan::FromSeconds(.75));
  }
  Open("timestampService");
  // The events lie at 0, 0.75 and 1.5 seconds. The first difference is to the entry before, the
  // second to the last entry of the same name, so the second Spin shows 0.750 after Win and 1.500
  // after the first Spin. The time of day drops fractions: 1.5 seconds reads 18:00:01.
  EXPECT_THAT(Rows(), ElementsAre("Spin 18:00:00 +0.000s +0.000s Reset", "Win 18:00:00 +0.750s +0.000s Reset",
                                  "Spin 18:00:01 +0.750s +1.500s Reset"));
}

// ---- What is sampled

TEST_F(VitalwatchTest, LimitsTheFrameRate) {
  struct Case {
    const char* Typed;
    const char* Shown;
    int Target;
  };
  Open("fpsService");
  const auto field = Find(overlay, "_targetFpsInputField")->Get<Lumen::InputField>();
  EXPECT_EQ(field->Text(), "60");
  Find(overlay, "_frameLimiterToggle")->Get<Lumen::Toggle>()->SetOn(true);
  EXPECT_EQ(Lumen::FrameTime::TargetRate(), 60);
  // The rate is kept between 10 and 120: 5 is raised to 10 and 500 lowered to 120. An empty field
  // stays empty and leaves the last target, 120, in force.
  for (const auto& [typed, shown, target] : {Case{"5", "10", 10}, {"500", "120", 120}, {"", "", 120}}) {
    field->SetText(typed);
    // Setting the text is not the end of typing, so the event is raised by hand.
    field->Ended.Raise(typed);
    EXPECT_EQ(field->Text(), shown);
    EXPECT_EQ(Lumen::FrameTime::TargetRate(), target);
    EXPECT_EQ(Lumen::FrameTime::VerticalSync(), 0);
  }
  Find(overlay, "_frameLimiterToggle")->Get<Lumen::Toggle>()->SetOn(false);
  // Without the limiter the target goes back to -1, and dropped frames show as a dash.
  EXPECT_EQ(Lumen::FrameTime::TargetRate(), -1);
  Lumen::World::Step(1.1);
  EXPECT_EQ(Text("_totalDroppedFramesText"), "-");
}

TEST_F(VitalwatchTest, BarsTellHowLongFramesTake) {
  // The tallest bar is 200 high and the others are scaled to it: 10 of 40 frames give 200 * 10 /
  // 40 = 50. A length of 16 belongs to the bar at index 15, and 900 lies beyond the 50 bars and is
  // not drawn.
  FpsService::FramesWithFrameTime = {{16, 40}, {17, 10}, {900, 1}};
  FpsService::MostFramesInALength = 40;
  Open("fpsService");
  std::vector<float> heights;
  for (const auto& bar : Find(overlay, "_fpsBars")->Children()) {
    heights.push_back(bar->ChildAt(0)->Rectangle().Rect().Height);
  }
  std::vector<float> expected(50);
  expected[15] = 200;
  expected[16] = 50;
  EXPECT_EQ(heights, expected);
}

TEST_F(VitalwatchTest, ShowsTheBatteryAndWhatItDid) {
  clock.SetUtcNow(*DateTime::Parse("2027-01-01T18:00:00Z"));
  Lumen::Facts::SetBattery(.8f, Lumen::BatteryStatus::Discharging);
  Open("batteryService");
  Press("_enableOrDisableButton");
  clock.Advance(TimeSpan::FromSeconds(90.5));
  Lumen::Facts::SetBattery(.79f, Lumen::BatteryStatus::Discharging);
  Lumen::World::Step(1.1);
  Lumen::World::Step(1.1);
  // The second entry comes 90.5 seconds after the first, shown as 18:01:30 without the fraction.
  // With a single entry before it, both differences are the same.
  EXPECT_THAT(Rows(), ElementsAre("80 01/01/2027 18:00:00 0 0", "79 01/01/2027 18:01:30 90.5 90.5"));
  EXPECT_EQ(Text("_currentBatteryStateText"), "Discharging");
  Press("_resetButton");
  EXPECT_THAT(Rows(), ElementsAre());
}

TEST_F(VitalwatchTest, ShowsMemoryInMegabytes) {
  Open("memoryService");
  Press("_enableOrDisableButton");
  Lumen::World::Step(1.1);
  Lumen::World::Step(1.1);
  // The first digit may not be zero, so at least one megabyte has to be reported.
  EXPECT_THAT(Text("_usedHeapText"), testing::MatchesRegex("[1-9][0-9]*(\\.[0-9]+)?MB"));
  Press("_enableOrDisableFullLogButton");
  EXPECT_EQ(Text("_enableOrDisableFullLogButtonText"), "Disable Printing Full Log to File");
}

// ---- Where it goes

TEST_F(VitalwatchTest, FilesCanBeClosed) {
  FileOutputService::AppendLine("16", "Frames");
  Open("fileOutputService");
  Lumen::World::Step(0.1);
  EXPECT_THAT(Rows(), ElementsAre(HasSubstr("/Frames-")));
  // Five seconds of frames let the colour settle before it is compared: green near 1 for an open
  // file, near 0 for a closed one.
  for (int i = 0; i < 50; ++i) Lumen::World::Step(0.1);
  EXPECT_NEAR(ColorOf("_filePath").G, 1, .01);  // open
  Press("_fileSaveAndCloseButton");
  EXPECT_FALSE(FileOutputService::IsOpen("Frames"));
  for (int i = 0; i < 50; ++i) Lumen::World::Step(0.1);
  EXPECT_NEAR(ColorOf("_filePath").G, 0, .01);
  // A closed file keeps its row until the list is cleared.
  Press("_clearButton");
  EXPECT_THAT(Rows(), ElementsAre());
}

TEST_F(VitalwatchTest, SendsOnlyToAServerThatAnswers) {
  Server server;
  server.Serve("/logger", [](const ServerRequest&) { return ServerAnswer(); });
  Open("serverOutputService");
  const auto field = Find(overlay, "_serviceUrlInputField")->Get<Lumen::InputField>();
  field->SetText(server.Url("/logger"));
  field->Ended.Raise(field->Text());
  EXPECT_EQ(ServerOutputService::ServerUrl(), field->Text());

  const auto canSave = [this] {
    return Find(overlay, "_saveToServerButton")->Get<Lumen::Button>()->Interactable();
  };
  Open("counterService");
  // An address alone is not enough: saving from another tool stays disabled until the connection
  // test has succeeded.
  EXPECT_FALSE(canSave());
  Open("serverOutputService");
  Press("_testConnectionButton");
  Lumen::StepUntil(&ServerOutputService::IsTested);
  Open("counterService");
  EXPECT_TRUE(canSave());
  Press("_saveToServerButton");
  Open("serverOutputService");
  Lumen::StepUntil([this] { return !Rows().empty(); });
  EXPECT_THAT(Rows(), ElementsAre(server.Url("/logger?title=Counters")));
  // The server is local to this test and goes before the fixture does, so the write should be over
  // by then.
  Lumen::StepUntil([] { return ServerOutputService::LastServerWriteState == ServerWriteState::NoChange; });
  Press("_resetUrlButton");
  EXPECT_EQ(field->Text(), ServerOutputService::DefaultServerUrl());
}

// ---- What there is

TEST_F(VitalwatchTest, KnowsTheDevice) {
  Open("deviceInfo");
  Lumen::World::Step(0.1);
  const std::vector<std::string> rows = Rows();
  // The counts are exact, so a fact that is added, dropped or newly unavailable on the test device
  // changes the numbers here.
  EXPECT_EQ(rows.size(), 118);
  EXPECT_THAT(rows,
              testing::IsSupersetOf({"Width: 1280", "Advertising ID: n/a", "Camera Permission: False"}));
  EXPECT_EQ(std::ranges::count_if(rows, [](const auto& row) { return row.ends_with("n/a"); }), 7);
  EXPECT_THAT(log, testing::Not(testing::Contains(HasSubstr("Exception"))));
}

TEST_F(VitalwatchTest, WalksThroughTheScene) {
  Lumen::Handle<Lumen::Object> object = Lumen::Object::Make("Depth0");
  // Builds a chain of fifteen objects, each the child of the one before; afterwards object is the
  // innermost, Depth14.
  for (int depth = 1; depth < 15; ++depth) {
    object = Lumen::Object::Make("Depth" + std::to_string(depth), object);
  }
  Lumen::Object::Make("Field", object)->Add<Lumen::InputField>()->SetText("access_token=5f3b8a0e6c41");
  Open("sceneExplorer");
  EXPECT_THAT(Rows(), testing::IsSupersetOf({"Scene", " Events", " Depth0", " Vitalwatch(clone)"}));

  const auto explorer = overlay->GetBelow<SceneExplorerView>();
  explorer->PopulateGameObjectViewsForChildrenOf(object);
  // The list starts ten levels above the chosen object, so Depth4 comes first for Depth14. The
  // indent grows by one space a level up to nine and then stays, which puts Depth12 and Field in
  // the same column. The components of the chosen object come last.
  EXPECT_THAT(Rows(), ElementsAre("Scene", " Depth4", "  Depth5", "   Depth6", "    Depth7", "     Depth8",
                                  "      Depth9", "       Depth10", "        Depth11", "         Depth12",
                                  "         Depth13", "         Depth14", "         Field", "RectTransform"));
  explorer->CalculateMemoryUse();
  EXPECT_THAT(Text("_memoryDisplayForGameObject"),
              testing::MatchesRegex("Object: [0-9]+\nGO \\+ Components: : [0-9]+\nGO \\+ Children: [0-9]+"));

  explorer->PopulateGameObjectViewsForChildrenOf(object->ChildAt(0));
  explorer->ShowDetailsForComponent(object->ChildAt(0)->Get<Lumen::InputField>());
  // The text is shown up to the equals sign, and the value behind it must not appear. The label
  // was never assigned and so prints as nothing.
  EXPECT_THAT(Text("_selectedComponentFields"),
              AllOf(HasSubstr("Text (String) = access_token="), HasSubstr("Shown (Label) = \n")));
  EXPECT_THAT(Text("_selectedComponentFields"), testing::Not(HasSubstr("5f3b8a0e6c41")));

  // Acts on the object chosen last, which is the input field.
  explorer->ToggleSelectedGameObjectEnabled();
  EXPECT_FALSE(object->ChildAt(0)->Active());

  explorer->PopulateGameObjectViewsForChildrenOf(&explorer->Owner());
  // The explorer refuses to list its own objects and also empties the details left from the
  // earlier choice.
  EXPECT_THAT(Rows(), testing::Contains(HasSubstr(">> Cannot view Scene Explorer hierarchy <<")));
  EXPECT_EQ(Text("_selectedComponentFields"), "");
}

// ---- The tests

TEST_F(VitalwatchTest, AHeartbeatTakesFiveMinutes) {
  Open("performanceRuntimeTest");
  EXPECT_EQ(Text("_versionText"), "Vitalwatch v2.0.0 - Harbour");
  Press("_startTestButton");
  clock.Advance(TimeSpan::FromMinutes(1));
  Lumen::World::Step(1.1);
  Lumen::World::Step(1.1);
  // One of five minutes has passed: 300 - 60 = 240. The steps are needed because moving the clock
  // alone runs no frame.
  EXPECT_EQ(Text("_testTimeRemaining"), "240s");
  EXPECT_EQ(Text("_fpsText"), "-");
  clock.Advance(TimeSpan::FromMinutes(4));
  Lumen::World::Step(0.1);
  Lumen::World::Step(0.1);
  EXPECT_EQ(Text("_testTimeRemaining"), "Complete!");
  EXPECT_NE(Text("_memoryUsedText"), "-");
  EXPECT_EQ(PerformanceRuntimeTest::State, TestState::CompletedAndLogged);
  Press("_resetTestButton");
  EXPECT_EQ(Text("_testTimeRemaining"), "Ready to Start");
}

TEST_F(VitalwatchTest, TheBatteryTestKeepsTheScreenAwake) {
  Lumen::Facts::SetBattery(.8f, Lumen::BatteryStatus::Discharging);
  Open("performanceRuntimeTest");
  Press("Battery");
  Press("_startTestButton");
  Lumen::World::Step(1.1);
  // The entry is filled only while the test runs; the reset below turns it back into a dash.
  EXPECT_EQ(Text("_screenTimeoutText"), "Never Sleep");
  EXPECT_EQ(Text("_testStartBatteryLevelText"), "80");
  Press("_resetTestButton");
  EXPECT_EQ(Text("_screenTimeoutText"), "-");
}

TEST_F(VitalwatchTest, ALongTermTestSavesWhatIsChosen) {
  Open("performanceRuntimeTest");
  Press("Long term");
  // This choice is on at first, so one press switches it off.
  Press("_useFpsServiceToggle");
  Press("_savePatternOnBatteryLevelToggle");
  Press("_startTestButton");
  EXPECT_FALSE(LongTermTest::SaveFpsServiceLog);
  EXPECT_EQ(LongTermTest::TestSavePattern, TestSavePattern::SaveOnBatteryLevelChange);
  EXPECT_EQ(Text("_testStatusText"), "Running");
  Press("_useFpsServiceToggle");  // too late
  // Had the late press counted, the value would be true again.
  EXPECT_FALSE(LongTermTest::SaveFpsServiceLog);
}

// ---- Over the app

class VitalwatchOverTheLobbyTest : public LobbyTest {};

TEST_F(VitalwatchOverTheLobbyTest, EachPanelLeavesHalfOfTheAppFree) {
  const auto overlay = Lumen::Instantiate(Lumen::Resources::Load<Lumen::Template>("Vitalwatch"));
  const auto press = [&](const std::string& name) {
    finger.Tap(FindBelow(overlay, name));
    Wait(.1);
  };
  // Some entries beforehand, so that the pictures of these lists are not empty.
  CounterService::Add("Spins", 12);
  TimestampService::LogNow("Lobby");
  FileOutputService::AppendLine("16", "Frames");
  const std::vector<std::string> tools = {
      "fileOutputService",        "serverOutputService",    "counterService", "timestampService",
      "stopwatchService",         "memoryService",          "fpsService",     "batteryService",
      "garbageCollectionService", "performanceRuntimeTest", "deviceInfo",     "sceneExplorer"};
  for (const std::string& tool : tools) {
    press("_" + tool + "ToggleButton");
    const auto panel = overlay->GetBelow<ToolPanel>();
    // Not every panel has these buttons, so each is pressed only where it is found.
    if (const auto enable = FindBelow(&panel->Owner(), "_enableOrDisableButton")) finger.Tap(enable);
    if (const auto start = FindBelow(&panel->Owner(), "_startTestButton")) finger.Tap(start);
    Wait(1.2);
    const Lumen::RectTransform& rectangle = panel->Owner().Rectangle();
    // The right edge must stay left of 640, half of a width of 1280.
    EXPECT_LT(rectangle.ToWorld(rectangle.Rect().Max()).X, 640) << tool;
    Picture("Vitalwatch " + tool);
  }

  // Relies on sceneExplorer being the last tool in the list, since its panel is the one still open
  // here.
  const auto explorer = overlay->GetBelow<SceneExplorerView>();
  const auto canvas = Lumen::World::FindRoot("Canvas");
  explorer->PopulateGameObjectViewsForChildrenOf(canvas);
  explorer->ShowDetailsForComponent(canvas->Get<Lumen::Canvas>());
  explorer->CalculateMemoryUse();
  OnEachScreen([](const std::string& size) { Picture("Vitalwatch on " + size); });

  // Another panel is open at this point, so the press opens the tests instead of closing them.
  press("_performanceRuntimeTestToggleButton");
  for (const char* test : {"Battery", "Long term"}) {
    press(test);
    Picture(Format("Vitalwatch test {0}", test));
  }
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
}

}  // namespace
}  // namespace Veltro
