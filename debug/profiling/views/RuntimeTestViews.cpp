/*
 * Fills the panels of three runtime tests and passes their buttons and toggles on to the test
 * classes, which hold state and figures in static members. The shared base connects the start and
 * reset buttons, then watches the test's state in each frame and has the derived view redraw when
 * that state changes or a timer runs out. A click on either button redraws at once, without
 * waiting for the timer. The views hardly store anything: a redraw reads the current values again.
 */
#include "debug/profiling/views/RuntimeTestViews.h"

#include "base/Classes.h"
#include "base/Format.h"
#include "base/RoundedText.h"
#include "debug/profiling/Vitalwatch.h"
#include "lumen/device/App.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {

// Lists the base and the public members of each view; private state such as updateTimer_ stays
// out. The names have to match the header, so a member renamed there must be renamed here too.
DESCRIBE(RuntimeTestView, (Lumen::Component), (_startTestButton, _resetTestButton))
DESCRIBE(AppHeartbeatTestView, (RuntimeTestView),
         (_testTimeRemaining, _memoryUsedText, _memoryAllocatedPerSecondText, _memoryAllocatedPerFrameText,
          _memoryLeakedPerSecondText, _fpsText, _garbageCollectionFrequencyText))
DESCRIBE(BatteryDischargeTestView, (RuntimeTestView),
         (_testStatusText, _screenTimeoutText, _testStartTimeText, _testStartBatteryLevelText,
          _currentBatteryLevelText, _elapsedTimeText))
DESCRIBE(LongTermTestView, (RuntimeTestView),
         (_testStatusText, _testStartTime, _elapsedTimeText, _timeSinceLastSaveText,
          _useMemoryServiceSnapshotToggle, _useMemoryServiceFullLogToggle, _useFpsServiceToggle,
          _useBatteryServiceToggle, _useGarbageCollectionServiceToggle, _savePatternTimedToggle,
          _savePatternOnBatteryLevelToggle))
DESCRIBE(PerformanceTestView, (ToolPanel), (_versionText, _productionBuildWarningObject))

namespace {

// Two timeouts have a meaning of their own and get a name. Another value is shown as its number,
// so 30 reads "Unknown (30)".
std::string SleepTimeoutText() {
  const int timeout = Lumen::Screen::SleepTimeout();
  if (timeout == Lumen::Screen::SystemSleep) return "System Setting";
  return timeout == Lumen::Screen::NeverSleep ? "Never Sleep" : Format("Unknown ({0})", timeout);
}

}  // namespace

// ---- Each test

void RuntimeTestView::WhenStarted() {
  _startTestButton->Clicked.Add(this, [this] {
    StartTest();
    Refresh();
  });
  // reset_ is the function that the derived view gave to the constructor, so resetting needs no
  // virtual method, unlike starting.
  _resetTestButton->Clicked.Add(this, [this] {
    reset_();
    Refresh();
  });
}

// With frames of 0.4 the timer goes 1, 0.6, 0.2, -0.2: the third frame redraws and sets it back to
// 1, without carrying over the 0.2. A redraw for a changed state restarts the timer as well.
void RuntimeTestView::EachFrame() {
  updateTimer_ -= static_cast<float>(Lumen::FrameTime::RealDelta());
  if (updateTimer_ >= 0 && state_ == lastFrameTestState_) return;
  updateTimer_ = 1;
  Refresh();
  // Read after Refresh, because Refresh may move the state on itself, as the heartbeat view does
  // after Completed. Stored before it, the old state would differ in the next frame and cause
  // another redraw.
  lastFrameTestState_ = state_;
}

// ---- The app's heartbeat

void AppHeartbeatTestView::Refresh() {
  using Test = PerformanceRuntimeTest;
  // Built anew in each call: the numbers are copied when the table is made, while the labels are
  // only referred to.
  const std::pair<const Lumen::Handle<Lumen::Label>&, double> figures[] = {
      {_memoryUsedText, Test::LobbyMemoryUsed},
      {_memoryAllocatedPerSecondText, Test::LobbyMemoryAllocatedPerSecond},
      {_memoryAllocatedPerFrameText, Test::LobbyMemoryAllocatedPerFrame},
      {_memoryLeakedPerSecondText, Test::LobbyMemoryLeakedPerSecond},
      {_fpsText, Test::LobbyFps},
      {_garbageCollectionFrequencyText, Test::LobbyGarbageCollectionFrequency}};
  const auto show = [&](const std::string& remaining, bool hasFigures) {
    _testTimeRemaining->SetText(remaining);
    for (const auto& [label, figure] : figures) label->SetText(hasFigures ? RoundedText(figure, 0) : "-");
    _startTestButton->SetInteractable(Test::State != TestState::Running);
  };
  // Works through the states one by one. CompletedAndLogged matches none of them, so later redraws
  // leave the labels alone until the state changes again.
  if (Test::State == TestState::NotStarted) show("Ready to Start", false);
  if (Test::State == TestState::Running) show(RoundedText(Test::TestTimeRemaining, 0) + "s", false);
  if (Test::State != TestState::Completed) return;
  show("Complete!", true);
  Test::State = TestState::CompletedAndLogged;  // the figures stay as they are
}

// ---- The battery's discharge

void BatteryDischargeTestView::StartTest() {
  // Initialize runs before each start here, whereas the long-term view calls it in WhenStarted.
  BatteryDischargeTest::Initialize();
  BatteryDischargeTest::StartTest();
}

void BatteryDischargeTestView::Refresh() {
  using Test = BatteryDischargeTest;
  const bool isRunning = Test::State == TestState::Running;
  // The value is made before the call, so ElapsedTime and the other sources are read even when no
  // test is running and a dash is shown.
  const auto show = [isRunning](const Lumen::Handle<Lumen::Label>& label, const std::string& value) {
    label->SetText(isRunning ? value : "-");
  };
  _startTestButton->SetInteractable(!isRunning);
  _testStatusText->SetText(isRunning ? "Running" : "Ready to start");
  show(_screenTimeoutText, SleepTimeoutText());
  show(_testStartTimeText, Test::TestStartDateTime.GeneralText());
  show(_testStartBatteryLevelText, ToText(Test::TestStartBatteryLevel));
  show(_currentBatteryLevelText, ToText(Test::LastFrameBatteryLevel));
  show(_elapsedTimeText, RoundedText(Test::ElapsedTime(), 1));
}

// ---- The long term

struct LongTermTestView::Selection {
  // Points to a member of the class and not to one toggle, so a single static table serves each
  // instance; this->*selection.Toggle gives the handle of the view at hand.
  Lumen::Handle<Lumen::Toggle> LongTermTestView::*Toggle;
  // Refers to the flag in LongTermTest itself. It can be written through a const Selection, as
  // const doesn't extend to what a reference refers to.
  bool& IsSaved;
};

// Ties each toggle to the flag it controls. WhenStarted and Refresh both walk this table, so a
// toggle added here is connected, locked and kept current with the others. The two save pattern
// toggles stay out, since they choose a pattern and have no flag.
const LongTermTestView::Selection LongTermTestView::Selections[] = {
    {&LongTermTestView::_useMemoryServiceSnapshotToggle, LongTermTest::SaveMemoryServiceLog},
    {&LongTermTestView::_useMemoryServiceFullLogToggle, LongTermTest::SaveFullMemoryServiceLog},
    {&LongTermTestView::_useFpsServiceToggle, LongTermTest::SaveFpsServiceLog},
    {&LongTermTestView::_useBatteryServiceToggle, LongTermTest::SaveBatteryServiceLog},
    {&LongTermTestView::_useGarbageCollectionServiceToggle, LongTermTest::SaveGarbageCollectionServiceLog}};

// Initialize comes first, so that the pattern and flags read below are those it leaves behind.
void LongTermTestView::WhenStarted() {
  LongTermTest::Initialize();
  const bool isTimed = LongTermTest::TestSavePattern == TestSavePattern::SaveAtTimeIntervals;
  (isTimed ? _savePatternTimedToggle : _savePatternOnBatteryLevelToggle)->SetOn(true);
  for (const Selection& selection : Selections) {
    const auto& toggle = this->*selection.Toggle;
    toggle->SetOn(selection.IsSaved);
    // The handler may keep a reference to the selection because the table is static and outlives
    // the view. It is added after SetOn, so showing the first value doesn't call it.
    toggle->Changed.Add(this, [&selection](bool on) { selection.IsSaved = on; });
  }
  // This override replaces the base method, which still has to run to connect the start and reset
  // buttons.
  RuntimeTestView::WhenStarted();
}

// Battery changes are followed only if that toggle is on and the timed one is off. With both on or
// both off, the test saves at time intervals.
void LongTermTestView::StartTest() {
  const bool followsBattery = _savePatternOnBatteryLevelToggle->On() && !_savePatternTimedToggle->On();
  LongTermTest::StartTest(followsBattery ? TestSavePattern::SaveOnBatteryLevelChange
                                         : TestSavePattern::SaveAtTimeIntervals);
}

void LongTermTestView::Refresh() {
  const bool isRunning = LongTermTest::State == TestState::Running;
  _startTestButton->SetInteractable(!isRunning);
  _savePatternTimedToggle->SetInteractable(!isRunning);
  _savePatternOnBatteryLevelToggle->SetInteractable(!isRunning);
  // The choices are locked while the test runs. Copying the flags back on each redraw also shows
  // changes made to them outside this view.
  for (const Selection& selection : Selections) {
    const auto& toggle = this->*selection.Toggle;
    toggle->SetInteractable(!isRunning);
    toggle->SetOn(selection.IsSaved);
  }
  _testStatusText->SetText(isRunning ? "Running" : "Ready to start");
  _testStartTime->SetText(isRunning ? LongTermTest::TestStartTime.GeneralText() : "-");
  // The condition stands around the call, so the times are asked for only while the test runs.
  _elapsedTimeText->SetText(isRunning ? RoundedText(LongTermTest::TimeSinceTestStarted(), 1) : "-");
  _timeSinceLastSaveText->SetText(isRunning ? RoundedText(LongTermTest::TimeSinceLastSave(), 1) : "-");
}

// ---- The panel around them

void PerformanceTestView::WhenCreated() {
  _versionText->SetText(Format("Vitalwatch {0}", Vitalwatch::VitalwatchVersion));
  // The warning is shown when the app is not a development build.
  _productionBuildWarningObject->SetActive(!Lumen::App::About().DevelopmentBuild);
  ToolPanel::WhenCreated();
}

}  // namespace Veltro
