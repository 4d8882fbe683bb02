/*
 * Declares the panels for the battery, frame rate, garbage collection and memory services, with
 * the row and bar types that two of them need. Each panel derives from SamplingServicePanel, whose
 * constructor receives the service's actions, and overrides UpdateUi to fill its labels. The
 * handles must be set before creation and updates, because the source file uses them without a
 * check.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <string>

#include "debug/profiling/ToolPanel.h"

namespace Lumen {
class InputField;
class Toggle;
}  // namespace Lumen

namespace Veltro {

// Needed only for a reference here, so its full definition stays with the battery service.
struct BatteryLog;

// ---- Battery

class BatteryView final : public ToolRow {
 public:
  Lumen::Handle<Lumen::Label> _level;
  Lumen::Handle<Lumen::Label> _dateTime;
  Lumen::Handle<Lumen::Label> _secondsSinceStart;
  Lumen::Handle<Lumen::Label> _secondsSinceChange;

  // Copies the log's values into the labels as text and keeps no reference to the log.
  void UpdateWithValues(const BatteryLog& log);
};

class BatteryServiceView final : public SamplingServicePanel {
 public:
  BatteryServiceView();

  Lumen::Handle<Lumen::Label> _serviceRunningTimeText;
  Lumen::Handle<Lumen::Label> _currentBatteryLevelText;
  Lumen::Handle<Lumen::Label> _currentBatteryStateText;
  Lumen::Handle<Lumen::Label> _timeSinceLastLevelChangeText;
  Lumen::Handle<Lumen::RectTransform> _batteryLogParent;
  Lumen::Handle<Lumen::Layout> _batteryLogLayoutGroup;
  Lumen::Handle<Lumen::Object> _batteryLogPrefab;

  void UpdateUi() override;

 private:
  // The rows shown so far, kept between updates and handed to ShowRows each time.
  std::vector<Lumen::Handle<BatteryView>> batteryViews_;
};

// ---- Frame rate

struct FpsBarSettings {
  // Its size is set as a whole at each update, width included, so a size given elsewhere doesn't
  // last.
  Lumen::Handle<Lumen::RectTransform> BarRectTransform;
  // The length of the frames that it counts, in milliseconds. Bars that don't say it count from 1.
  std::int32_t DisplayKey = 0;
};
// Has to stand in the same namespace as the struct, as Boost.Describe finds the description
// through it.
BOOST_DESCRIBE_STRUCT(FpsBarSettings, (), (BarRectTransform, DisplayKey))

// It also limits the frame rate.
class FpsServiceView final : public SamplingServicePanel {
 public:
  // Public because a free function in the source file clamps with both limits. The minimum must
  // not exceed the maximum, or std::clamp has no defined result.
  static constexpr std::int32_t MinDesiredFrameRate = 10;
  static constexpr std::int32_t MaxDesiredFrameRate = 120;
  // Goes into the text field unclamped, so it should stay between the two limits above.
  static constexpr std::int32_t DefaultDesiredFrameRate = 60;

  FpsServiceView();

  Lumen::Handle<Lumen::Label> _currentFpsText;
  Lumen::Handle<Lumen::Label> _averageFrameRateText;
  Lumen::Handle<Lumen::Label> _frameRateStandardDeviationText;
  Lumen::Handle<Lumen::Label> _totalDroppedFramesText;
  Lumen::Handle<Lumen::Label> _droppedFramesPerMinuteText;
  Lumen::Handle<Lumen::Label> _graphicsDeviceType;
  Lumen::Handle<Lumen::Object> _shownWhenFrameTimingsUnavailable;
  Lumen::Handle<Lumen::Object> _shownWhenFrameTimingsAvailable;
  Lumen::Handle<Lumen::Label> _cpuFrameText;
  Lumen::Handle<Lumen::Label> _gpuFrameText;
  Lumen::Handle<Lumen::Label> _cpuFrequencyText;
  Lumen::Handle<Lumen::Label> _gpuFrequencyText;
  Lumen::Handle<Lumen::Label> _targetFrameRateText;
  Lumen::Handle<Lumen::Toggle> _frameLimiterToggle;
  Lumen::Handle<Lumen::InputField> _targetFpsInputField;
  // The order matters for bars without a key, which are numbered by their position when the panel
  // is created.
  std::vector<FpsBarSettings> _fpsBars;

  void UpdateUi() override;
  // Takes its input from the toggle and the text field, so both have to hold the wanted values
  // before the call.
  void UpdateFrameLimiterValues();

 private:
  void WhenCreated() override;
  void HoldInRange(const std::string& text);
  void ShowBars();
  void ShowFrameTimings();
};

// ---- Garbage collection

class GarbageCollectionServiceView final : public SamplingServicePanel {
 public:
  GarbageCollectionServiceView();

  Lumen::Handle<Lumen::Label> _timesGarbageWasCollectedText;
  Lumen::Handle<Lumen::Label> _garbageCollectionsPerMinuteText;

  void UpdateUi() override;
};

// ---- Memory

class MemoryServiceView final : public SamplingServicePanel {
 public:
  MemoryServiceView();

  // These two colour the text of the full log button, by whether that log is being printed.
  Lumen::Color _serviceRunningColor = ToolColors::Running;
  Lumen::Color _serviceNotRunningColor = ToolColors::NotRunning;
  Lumen::Handle<Lumen::Button> _enableOrDisableFullLogButton;
  Lumen::Handle<Lumen::Label> _enableOrDisableFullLogButtonText;
  // Shown or hidden together when the panel is created, and not touched by UpdateUi.
  std::vector<Lumen::Handle<Lumen::Object>> _productionBuildWarnings;
  Lumen::Handle<Lumen::Label> _memoryLeakedPerSecondText;
  Lumen::Handle<Lumen::Label> _memoryAllocatedPerSecondText;
  Lumen::Handle<Lumen::Label> _frameToFrameMemoryIncrease;
  Lumen::Handle<Lumen::Label> _logNumberText;
  Lumen::Handle<Lumen::Label> _timeText;
  Lumen::Handle<Lumen::Label> _timeFullLogText;
  Lumen::Handle<Lumen::Label> _usedHeapText;
  Lumen::Handle<Lumen::Label> _monoHeapText;
  Lumen::Handle<Lumen::Label> _monoUsedText;
  Lumen::Handle<Lumen::Label> _allocatorText;
  Lumen::Handle<Lumen::Label> _totalMemoryAllocatedText;
  Lumen::Handle<Lumen::Label> _totalMemoryReservedText;
  Lumen::Handle<Lumen::Label> _totalMemoryReservedUnusedText;

  void UpdateUi() override;
  // Changes the service first and then calls UpdateUi, so the button shows the new state.
  void EnableOrDisableFullLogService();

 private:
  void WhenCreated() override;
};

}  // namespace Veltro
