/*
 * Declares the panels that start, reset and follow three runtime tests, and the panel that holds
 * them. The base class receives a test's state and reset function from the derived view, which
 * supplies StartTest and Refresh; the base decides when both are called. The handles must be set
 * before WhenStarted and Refresh run, since these use them without a check.
 */
#pragma once

#include "debug/profiling/RuntimeTests.h"
#include "debug/profiling/ToolPanel.h"

namespace Lumen {
// Handles to it are enough here; the source file includes the full type.
class Toggle;
}

namespace Veltro {

// Starts one of the tests, and shows how far it is.
class RuntimeTestView : public Lumen::Component {
 public:
  Lumen::Handle<Lumen::Button> _startTestButton;
  Lumen::Handle<Lumen::Button> _resetTestButton;

 protected:
  // The state is kept by reference and not copied, so it has to outlive the view, as the static
  // members passed by the derived views do.
  RuntimeTestView(const TestState& state, void (*reset)()) : state_(state), reset_(reset) {}

  void WhenStarted() override;
  void EachFrame() override;

  virtual void StartTest() = 0;
  virtual void Refresh() = 0;

 private:
  // Const only as seen from the base: the test, or a derived view through the test's class, can
  // still change it.
  const TestState& state_;
  void (*const reset_)();
  // Begins as the enumerator with the value zero, so a test in another state is redrawn in the
  // first frame.
  TestState lastFrameTestState_{};
  // Starts at 0 and not at 1, so the first frame of positive length already redraws.
  float updateTimer_ = 0;
};

class AppHeartbeatTestView final : public RuntimeTestView {
 public:
  AppHeartbeatTestView()
      : RuntimeTestView(PerformanceRuntimeTest::State, &PerformanceRuntimeTest::ResetTest) {}

  Lumen::Handle<Lumen::Label> _testTimeRemaining;
  Lumen::Handle<Lumen::Label> _memoryUsedText;
  Lumen::Handle<Lumen::Label> _memoryAllocatedPerSecondText;
  Lumen::Handle<Lumen::Label> _memoryAllocatedPerFrameText;
  Lumen::Handle<Lumen::Label> _memoryLeakedPerSecondText;
  Lumen::Handle<Lumen::Label> _fpsText;
  Lumen::Handle<Lumen::Label> _garbageCollectionFrequencyText;

 private:
  void StartTest() override { PerformanceRuntimeTest::StartTests(); }
  void Refresh() override;
};

class BatteryDischargeTestView final : public RuntimeTestView {
 public:
  BatteryDischargeTestView()
      : RuntimeTestView(BatteryDischargeTest::State, &BatteryDischargeTest::ResetTest) {}

  Lumen::Handle<Lumen::Label> _testStatusText;
  Lumen::Handle<Lumen::Label> _screenTimeoutText;
  Lumen::Handle<Lumen::Label> _testStartTimeText;
  Lumen::Handle<Lumen::Label> _testStartBatteryLevelText;
  Lumen::Handle<Lumen::Label> _currentBatteryLevelText;
  Lumen::Handle<Lumen::Label> _elapsedTimeText;

 private:
  void StartTest() override;
  void Refresh() override;
};

class LongTermTestView final : public RuntimeTestView {
 public:
  LongTermTestView() : RuntimeTestView(LongTermTest::State, &LongTermTest::ResetTest) {}

  Lumen::Handle<Lumen::Label> _testStatusText;
  Lumen::Handle<Lumen::Label> _testStartTime;
  Lumen::Handle<Lumen::Label> _elapsedTimeText;
  Lumen::Handle<Lumen::Label> _timeSinceLastSaveText;
  Lumen::Handle<Lumen::Toggle> _useMemoryServiceSnapshotToggle;
  Lumen::Handle<Lumen::Toggle> _useMemoryServiceFullLogToggle;
  Lumen::Handle<Lumen::Toggle> _useFpsServiceToggle;
  Lumen::Handle<Lumen::Toggle> _useBatteryServiceToggle;
  Lumen::Handle<Lumen::Toggle> _useGarbageCollectionServiceToggle;
  Lumen::Handle<Lumen::Toggle> _savePatternTimedToggle;
  Lumen::Handle<Lumen::Toggle> _savePatternOnBatteryLevelToggle;

 private:
  // Defined in the source file, where the length of the table becomes known too. Loops over
  // Selections therefore have to come after its definition there.
  struct Selection;
  static const Selection Selections[];

  void WhenStarted() override;
  void StartTest() override;
  void Refresh() override;
};

// Holds the panels of the three tests.
class PerformanceTestView final : public ToolPanel {
 public:
  Lumen::Handle<Lumen::Label> _versionText;
  Lumen::Handle<Lumen::Object> _productionBuildWarningObject;

 private:
  void WhenCreated() override;
};

}  // namespace Veltro
