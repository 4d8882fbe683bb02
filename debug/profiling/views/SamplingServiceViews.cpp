/*
 * Shows what the battery, frame rate, garbage collection and memory services have measured, and
 * lets the user control them. Each panel hands its service's print, reset and switch actions to
 * SamplingServicePanel, and its UpdateUi calls the base version before it reads the service's
 * current values into the labels. The measurements stay in the services; the views hold only their
 * widgets and settings. The frame rate panel also acts on the app: its toggle and text field set
 * the target rate. The memory panel additionally switches the printing of the full log to a file.
 */
#include "debug/profiling/views/SamplingServiceViews.h"

#include <algorithm>
#include <optional>

#include "base/Classes.h"
#include "base/RoundedText.h"
#include "base/Text.h"
#include "debug/profiling/BatteryService.h"
#include "debug/profiling/FpsService.h"
#include "debug/profiling/GarbageCollectionService.h"
#include "debug/profiling/MemoryService.h"
#include "lumen/device/App.h"
#include "lumen/device/Facts.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/InputField.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/Layout.h"
#include "lumen/ui/RectTransform.h"
#include "lumen/ui/Toggle.h"

namespace Veltro {

// Names the base and public members of each view, which have to agree with the header. The private
// batteryViews_ is not listed, as it holds rows made while running.
DESCRIBE(BatteryView, (ToolRow), (_level, _dateTime, _secondsSinceStart, _secondsSinceChange))
DESCRIBE(BatteryServiceView, (SamplingServicePanel),
         (_serviceRunningTimeText, _currentBatteryLevelText, _currentBatteryStateText,
          _timeSinceLastLevelChangeText, _batteryLogParent, _batteryLogLayoutGroup, _batteryLogPrefab))
DESCRIBE(FpsServiceView, (SamplingServicePanel),
         (_currentFpsText, _averageFrameRateText, _frameRateStandardDeviationText, _totalDroppedFramesText,
          _droppedFramesPerMinuteText, _graphicsDeviceType, _shownWhenFrameTimingsUnavailable,
          _shownWhenFrameTimingsAvailable, _cpuFrameText, _gpuFrameText, _cpuFrequencyText, _gpuFrequencyText,
          _targetFrameRateText, _frameLimiterToggle, _targetFpsInputField, _fpsBars))
DESCRIBE(GarbageCollectionServiceView, (SamplingServicePanel),
         (_timesGarbageWasCollectedText, _garbageCollectionsPerMinuteText))
DESCRIBE(MemoryServiceView, (SamplingServicePanel),
         (_serviceRunningColor, _serviceNotRunningColor, _enableOrDisableFullLogButton,
          _enableOrDisableFullLogButtonText, _productionBuildWarnings, _memoryLeakedPerSecondText,
          _memoryAllocatedPerSecondText, _frameToFrameMemoryIncrease, _logNumberText, _timeText,
          _timeFullLogText, _usedHeapText, _monoHeapText, _monoUsedText, _allocatorText,
          _totalMemoryAllocatedText, _totalMemoryReservedText, _totalMemoryReservedUnusedText))

namespace {

// The nearest one that is allowed, if the text is a number.
std::optional<int> DesiredFrameRate(std::string_view text) {
  // Returns nothing for text that is no number, so callers can tell it from a rate. The clamp
  // works in 64 bits and comes before the cast to int, so a large number can't wrap around: 5
  // gives 10, 75 stays 75 and 5000 gives 120.
  const auto desired = ParseInteger(text);
  if (!desired) return {};
  return static_cast<int>(std::clamp<std::int64_t>(*desired, FpsServiceView::MinDesiredFrameRate,
                                                   FpsServiceView::MaxDesiredFrameRate));
}

}  // namespace

// ---- Battery

void BatteryView::UpdateWithValues(const BatteryLog& log) {
  _level->SetText(ToText(log.Level));
  _dateTime->SetText(log.Date.GeneralText());
  _secondsSinceStart->SetText(RoundedText(log.SecondsSinceLoggingStarted, 1));
  _secondsSinceChange->SetText(RoundedText(log.SecondsSinceLastLog, 1));
}

// The file action is wrapped in a lambda because it needs an argument, while the other actions
// take none and are passed directly.
BatteryServiceView::BatteryServiceView()
    : SamplingServicePanel({[] { BatteryService::PrintBatteryToFile(FileSaveAction::PrintFilePath); },
                            &BatteryService::PrintBatteryToServer, &BatteryService::ResetBatteryLogs},
                           BatteryService::ServiceRunning, &BatteryService::EnableOrDisableService) {}

void BatteryServiceView::UpdateUi() {
  SamplingServicePanel::UpdateUi();
  // batteryViews_ outlives the call, so ShowRows gets the same list of rows at each update. The
  // lambda fills one row from one log.
  ShowRows({_batteryLogPrefab, _batteryLogLayoutGroup, _batteryLogParent}, batteryViews_,
           BatteryService::BatteryLogs(),
           [](BatteryView& row, const BatteryLog& log) { row.UpdateWithValues(log); });
  // The labels above the list come from the current log, not from the last row, though both use
  // the same two time fields.
  const BatteryLog& now = BatteryService::CurrentBatteryLog();
  _serviceRunningTimeText->SetText(RoundedText(now.SecondsSinceLoggingStarted, 1));
  _currentBatteryLevelText->SetText(ToText(now.Level));
  _currentBatteryStateText->SetText(ToText(now.Status));
  _timeSinceLastLevelChangeText->SetText(RoundedText(now.SecondsSinceLastLog, 1));
}

// ---- Frame rate

FpsServiceView::FpsServiceView()
    : SamplingServicePanel(
          {[] { FpsService::PrintFpsToFile(FileSaveAction::PrintFilePath); },
           [] { FpsService::PrintFpsToServer(ServerSuccessAction::PrintUrl); }, &FpsService::ResetService},
          FpsService::ServiceRunning, [] { FpsService::ServiceRunning = !FpsService::ServiceRunning; }) {}

void FpsServiceView::WhenCreated() {
  // A target of -1 means that no limit is set. The field then offers 60 as a starting value,
  // without applying it.
  const int target = Lumen::FrameTime::TargetRate();
  _targetFpsInputField->SetText(ToText(target == -1 ? DefaultDesiredFrameRate : target));
  _targetFpsInputField->Ended.Add(this, &FpsServiceView::HoldInRange);
  // The toggle gets its first state before its handler is added, so opening the panel doesn't
  // itself set the target rate or turn off vertical sync.
  _frameLimiterToggle->SetOn(target != -1);
  _frameLimiterToggle->Changed.Add(this, [this](bool) { UpdateFrameLimiterValues(); });
  for (std::size_t i = 0; i < _fpsBars.size(); ++i) {
    // A key of 0 means that none was given, and the bar takes its place in the list, counted from
    // 1. Keys of 0, 0, 8, 0 become 1, 2, 8, 4: a given key doesn't shift those after it.
    if (_fpsBars[i].DisplayKey == 0) _fpsBars[i].DisplayKey = static_cast<std::int32_t>(i) + 1;
  }
  SamplingServicePanel::WhenCreated();
}

// Runs when editing ends and writes the clamped number back, so typing 250 leaves 120 in the
// field. Text that is no number stays as typed, and the limit doesn't change.
void FpsServiceView::HoldInRange(const std::string& text) {
  const auto desired = DesiredFrameRate(text);
  if (!desired) return;
  _targetFpsInputField->SetText(ToText(*desired));
  UpdateFrameLimiterValues();
}

void FpsServiceView::UpdateFrameLimiterValues() {
  // With the limiter off, the target is -1 and the text doesn't matter. With it on, the text is
  // parsed and clamped again, since the toggle can call this while the field holds something
  // HoldInRange didn't accept; such text leaves both the rate and vertical sync as they were.
  const auto target = _frameLimiterToggle->On() ? DesiredFrameRate(_targetFpsInputField->Text()) : -1;
  if (!target) return;
  Lumen::FrameTime::SetTargetRate(*target);
  // Vertical sync is turned off whenever a target is set, also when that target is -1.
  Lumen::FrameTime::SetVerticalSync(0);
}

void FpsServiceView::UpdateUi() {
  SamplingServicePanel::UpdateUi();
  const int target = Lumen::FrameTime::TargetRate();
  // Dropped frames are shown only against a target of at least 1. With -1 or 0 both labels get a
  // dash, while the target label still shows the number itself.
  const bool hasTarget = target >= 1;
  _currentFpsText->SetText(ToText(FpsService::CurrentFps));
  _averageFrameRateText->SetText(RoundedText(FpsService::AverageFps, 3));
  _frameRateStandardDeviationText->SetText(RoundedText(FpsService::FpsStandardDeviation, 3));
  _totalDroppedFramesText->SetText(hasTarget ? ToText(FpsService::DroppedFrames) : "-");
  _droppedFramesPerMinuteText->SetText(hasTarget ? RoundedText(FpsService::DroppedFramesPerMinute, 3) : "-");
  _graphicsDeviceType->SetText(Lumen::Facts::Find("Graphics Device Type"));
  _targetFrameRateText->SetText(ToText(target));
  ShowBars();
  ShowFrameTimings();
}

void FpsServiceView::ShowBars() {
  constexpr float width = 10;
  constexpr float mostHeight = 200;
  for (const auto& [bar, length] : _fpsBars) {
    // Uses find, as the index operator of a standard map would add an entry for each missing
    // length. A length without an entry gets a bar of height 0.
    const auto frames = FpsService::FramesWithFrameTime.find(length);
    const bool counted = frames != FpsService::FramesWithFrameTime.end();
    // Heights are relative to MostFramesInALength: with 120 there, a count of 30 gives 30 / 120 *
    // 200 = 50, and a count of 120 reaches the full 200. The casts keep the division from dropping
    // the fraction.
    bar->SetSize({width, counted ? static_cast<float>(frames->second) /
                                       static_cast<float>(FpsService::MostFramesInALength) * mostHeight
                                 : 0});
  }
}

void FpsServiceView::ShowFrameTimings() {
  constexpr double least = 0.0001;
  // One value is enough to count as available. The times must exceed a small threshold, so that a
  // figure of almost zero is taken as none, while the frequencies are compared with 0 exactly.
  const bool available = FpsService::CpuFrameTime > least || FpsService::GpuFrameTime > least ||
                         FpsService::CpuFrequency != 0 || FpsService::GpuFrequency != 0;
  // Without timings the four labels keep their last text, and the objects switched below tell the
  // two cases apart.
  if (available) {
    _cpuFrameText->SetText(ToText(FpsService::CpuFrameTime));
    _gpuFrameText->SetText(ToText(FpsService::GpuFrameTime));
    _cpuFrequencyText->SetText(std::to_string(FpsService::CpuFrequency));
    _gpuFrequencyText->SetText(std::to_string(FpsService::GpuFrequency));
  }
  // Both objects are set in each update with opposite values, so exactly one of them is made
  // active.
  _shownWhenFrameTimingsAvailable->SetActive(available);
  _shownWhenFrameTimingsUnavailable->SetActive(!available);
}

// ---- Garbage collection

GarbageCollectionServiceView::GarbageCollectionServiceView()
    : SamplingServicePanel(
          {[] { GarbageCollectionService::PrintGarbageCollectionToFile(FileSaveAction::PrintFilePath); },
           [] { GarbageCollectionService::PrintGarbageCollectionToServer(ServerSuccessAction::PrintUrl); },
           &GarbageCollectionService::Reset},
          GarbageCollectionService::ServiceRunning,
          [] { GarbageCollectionService::ServiceRunning = !GarbageCollectionService::ServiceRunning; }) {}

// The count comes from a function and the rate from a static member; both are read again at each
// update.
void GarbageCollectionServiceView::UpdateUi() {
  SamplingServicePanel::UpdateUi();
  _timesGarbageWasCollectedText->SetText(
      ToText(GarbageCollectionService::NumberOfTimesGarbageWasCollected()));
  _garbageCollectionsPerMinuteText->SetText(
      RoundedText(GarbageCollectionService::GarbageCollectionsPerMinute, 3));
}

// ---- Memory

MemoryServiceView::MemoryServiceView()
    : SamplingServicePanel({&MemoryService::PrintMemorySnapshotToFile,
                            &MemoryService::PrintMemorySnapshotToServer, &MemoryService::ResetService},
                           MemoryService::ServiceRunning, [] {
                             // Switching goes through the service's own functions, whereas the
                             // frame rate and garbage collection panels just flip the
                             // ServiceRunning flag.
                             MemoryService::ServiceRunning ? MemoryService::DisableService()
                                                           : MemoryService::EnableService();
                           }) {}

void MemoryServiceView::WhenCreated() {
  _enableOrDisableFullLogButton->Clicked.Add(this, &MemoryServiceView::EnableOrDisableFullLogService);
  // The warnings belong to builds that are not development builds; the list may be empty.
  for (const auto& warning : _productionBuildWarnings) {
    warning->SetActive(!Lumen::App::About().DevelopmentBuild);
  }
  SamplingServicePanel::WhenCreated();
}

void MemoryServiceView::UpdateUi() {
  SamplingServicePanel::UpdateUi();
  // For plain figures, with a unit where one is given; sizes in bytes go through showSize below.
  const auto show = [](const Lumen::Handle<Lumen::Label>& label, double value, const char* unit = "") {
    label->SetText(RoundedText(value, 0) + unit);
  };
  show(_memoryLeakedPerSecondText, MemoryService::MemoryLeakedPerSecond());
  show(_memoryAllocatedPerSecondText, MemoryService::MemoryIncreasePerSecond());
  show(_frameToFrameMemoryIncrease, MemoryService::FrameToFrameMemoryIncrease());
  show(_timeText, MemoryService::MemoryMeasurementTime(), "s");
  show(_timeFullLogText, MemoryService::MemoryFullLogTime(), "s");

  const MemoryLog& last = MemoryService::LastMemoryLog();
  // Converts to double before dividing, so fractions of a megabyte survive: 1572864 bytes become
  // 1.5. A megabyte is 1024 * 1024 bytes here.
  const auto showSize = [](const Lumen::Handle<Lumen::Label>& label, std::int64_t bytes) {
    label->SetText(RoundedText(static_cast<double>(bytes) / (1024 * 1024), 2) + "MB");
  };
  _logNumberText->SetText(ToText(last.LogNumber));
  showSize(_usedHeapText, last.UsedHeapSizeLong);
  showSize(_monoHeapText, last.MonoHeapSizeLong);
  showSize(_monoUsedText, last.MonoUsedSizeLong);
  showSize(_allocatorText, last.TempAllocatorSize);
  showSize(_totalMemoryAllocatedText, last.TotalAllocatedMemoryLong);
  showSize(_totalMemoryReservedText, last.TotalReservedMemoryLong);
  showSize(_totalMemoryReservedUnusedText, last.TotalUnusedReservedMemoryLong);

  // The text names what a click will do, while the colour tells the present state: while the log
  // is being printed, the button offers to disable it in the running colour.
  const bool isLogged = MemoryService::PrintLogToFileEnabled();
  _enableOrDisableFullLogButtonText->SetText(isLogged ? "Disable Printing Full Log to File"
                                                      : "Enable Printing Full Log to File");
  _enableOrDisableFullLogButtonText->SetColor(isLogged ? _serviceRunningColor : _serviceNotRunningColor);
}

// Asks the service for its state instead of keeping a copy, so the click is right even if printing
// was switched elsewhere.
void MemoryServiceView::EnableOrDisableFullLogService() {
  if (MemoryService::PrintLogToFileEnabled()) {
    MemoryService::DisablePrintLogToFile();
  } else {
    MemoryService::EnablePrintLogToFile();
  }
  // Redraws at once, so the button's text and colour follow the click without waiting for the next
  // update.
  UpdateUi();
}

}  // namespace Veltro
