/*
 * Opens, hides and colours the panels of twelve measuring tools from one table, Rows. A click runs
 * a tool's wrapper, which calls Toggle with its number; the number finds the tool's row and its
 * place in panels_. A panel is made on first use and then kept, and Toggle leaves at most one of
 * them active. EachFrame recolours the labels from the state of the services and from panels_,
 * whether or not a panel is open.
 */
#include "debug/profiling/Vitalwatch.h"

#include "base/Classes.h"
#include "debug/profiling/BatteryService.h"
#include "debug/profiling/CounterService.h"
#include "debug/profiling/FileOutputService.h"
#include "debug/profiling/FpsService.h"
#include "debug/profiling/GarbageCollectionService.h"
#include "debug/profiling/MemoryService.h"
#include "debug/profiling/RuntimeTests.h"
#include "debug/profiling/ServerOutputService.h"
#include "debug/profiling/StopwatchService.h"
#include "debug/profiling/TimestampService.h"
#include "lumen/assets/Template.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(Vitalwatch, (Lumen::Component),
         (_serviceRunningColor, _serviceNotRunningColor, _objectsToDisableWhenHidden, _showOrHideButton,
          _showOrHideButtonText, _serviceViewsParent, _fileOutputServiceToggleButton,
          _fileOutputServiceToggleButtonText, _fileOutputServiceViewPrefab, _serverOutputServiceToggleButton,
          _serverOutputServiceToggleButtonText, _serverOutputServiceViewPrefab, _counterServiceToggleButton,
          _counterServiceToggleButtonText, _counterServiceViewPrefab, _timestampServiceToggleButton,
          _timestampServiceToggleButtonText, _timestampServiceViewPrefab, _stopwatchServiceToggleButton,
          _stopwatchServiceToggleButtonText, _stopwatchServiceViewPrefab, _memoryServiceToggleButton,
          _memoryServiceToggleButtonText, _memoryServiceViewPrefab, _fpsServiceToggleButton,
          _fpsServiceToggleButtonText, _fpsServiceViewPrefab, _batteryServiceToggleButton,
          _batteryServiceToggleButtonText, _batteryServiceViewPrefab, _garbageCollectionServiceToggleButton,
          _garbageCollectionServiceToggleButtonText, _garbageCollectionServiceViewPrefab,
          _performanceRuntimeTestToggleButton, _performanceRuntimeTestToggleButtonText,
          _performanceRuntimeTestViewPrefab, _deviceInfoToggleButton, _deviceInfoToggleButtonText,
          _deviceInfoViewPrefab, _sceneExplorerToggleButton, _sceneExplorerToggleButtonText,
          _sceneExplorerViewPrefab))

namespace {

// The overlay that was accepted, set by the first WhenCreated and used by Dispose. No line here
// empties it, so a later overlay is accepted only if the handle tests false once its object is
// gone.
Lumen::Handle<Vitalwatch> vitalwatch;

bool IsAlwaysRunning() { return true; }

template <class Service>
bool IsMeasuring() {
  // The order matters: ServiceRunning is read only once the service is initialized, and until then
  // the answer is false.
  return Service::IsInitialized() && Service::ServiceRunning;
}

}  // namespace

// One for each tool, in their order.
struct Vitalwatch::Row {
  // The handler gets no argument that tells the tool, so each row names a wrapper that passes the
  // number on.
  void (Vitalwatch::*Toggle)();
  Lumen::Handle<Lumen::Button> Vitalwatch::*Button;
  Lumen::Handle<Lumen::Label> Vitalwatch::*Label;
  Lumen::Handle<Lumen::Object> Vitalwatch::*PanelPrefab;
  bool (*IsRunning)() = nullptr;   // none: as soon as it has a panel
  void (*Initialize)() = nullptr;  // makes what the panel shows
};

// Must stay in the order of Tool, because Toggle and EachFrame use the number as the index:
// Tool::Memory is 5, and the sixth row is that of memory. The first two rows have no IsRunning,
// since the loop in EachFrame starts at Tool::Counter, which is 2.
const std::vector<Vitalwatch::Row> Vitalwatch::Rows{
    {&Vitalwatch::ToggleFileOutputService, &Vitalwatch::_fileOutputServiceToggleButton,
     &Vitalwatch::_fileOutputServiceToggleButtonText, &Vitalwatch::_fileOutputServiceViewPrefab},
    {&Vitalwatch::ToggleServerOutputService, &Vitalwatch::_serverOutputServiceToggleButton,
     &Vitalwatch::_serverOutputServiceToggleButtonText, &Vitalwatch::_serverOutputServiceViewPrefab},
    {&Vitalwatch::ToggleCounterService, &Vitalwatch::_counterServiceToggleButton,
     &Vitalwatch::_counterServiceToggleButtonText, &Vitalwatch::_counterServiceViewPrefab, &IsAlwaysRunning},
    {&Vitalwatch::ToggleTimestampService, &Vitalwatch::_timestampServiceToggleButton,
     &Vitalwatch::_timestampServiceToggleButtonText, &Vitalwatch::_timestampServiceViewPrefab,
     &IsAlwaysRunning},
    {&Vitalwatch::ToggleStopwatchService, &Vitalwatch::_stopwatchServiceToggleButton,
     &Vitalwatch::_stopwatchServiceToggleButtonText, &Vitalwatch::_stopwatchServiceViewPrefab,
     &IsAlwaysRunning},
    {&Vitalwatch::ToggleMemoryService, &Vitalwatch::_memoryServiceToggleButton,
     &Vitalwatch::_memoryServiceToggleButtonText, &Vitalwatch::_memoryServiceViewPrefab,
     &IsMeasuring<MemoryService>, &MemoryService::Initialize},
    {&Vitalwatch::ToggleFpsService, &Vitalwatch::_fpsServiceToggleButton,
     &Vitalwatch::_fpsServiceToggleButtonText, &Vitalwatch::_fpsServiceViewPrefab, &IsMeasuring<FpsService>,
     &FpsService::Initialize},
    {&Vitalwatch::ToggleBatteryService, &Vitalwatch::_batteryServiceToggleButton,
     &Vitalwatch::_batteryServiceToggleButtonText, &Vitalwatch::_batteryServiceViewPrefab,
     &IsMeasuring<BatteryService>, &BatteryService::Initialize},
    {&Vitalwatch::ToggleGarbageCollectionService, &Vitalwatch::_garbageCollectionServiceToggleButton,
     &Vitalwatch::_garbageCollectionServiceToggleButtonText, &Vitalwatch::_garbageCollectionServiceViewPrefab,
     &IsMeasuring<GarbageCollectionService>, &GarbageCollectionService::Initialize},
    {&Vitalwatch::TogglePerformanceRuntimeTest, &Vitalwatch::_performanceRuntimeTestToggleButton,
     &Vitalwatch::_performanceRuntimeTestToggleButtonText, &Vitalwatch::_performanceRuntimeTestViewPrefab,
     nullptr, &PerformanceRuntimeTest::Initialize},
    {&Vitalwatch::ToggleDeviceInfoView, &Vitalwatch::_deviceInfoToggleButton,
     &Vitalwatch::_deviceInfoToggleButtonText, &Vitalwatch::_deviceInfoViewPrefab},
    {&Vitalwatch::ToggleSceneExplorerView, &Vitalwatch::_sceneExplorerToggleButton,
     &Vitalwatch::_sceneExplorerToggleButtonText, &Vitalwatch::_sceneExplorerViewPrefab}};

void Vitalwatch::WhenCreated() {
  if (!vitalwatch) {
    vitalwatch = this;
    return;
  }
  constexpr const char* text = "Only one instance of Vitalwatch is allowed";
  Lumen::EngineLog::Information(text);
  Lumen::EngineLog::Warning(text);
  Owner().Destroy();
}

void Vitalwatch::WhenStarted() {
  SetVisible(true);
  _showOrHideButton->Clicked.Add(this, &Vitalwatch::ToggleVisibility);
  for (const Row& row : Rows) (this->*row.Button)->Clicked.Add(this, row.Toggle);
  // Starting colours. The first holds until LastFileWriteState has a value, as ShowFileOutput does
  // nothing before; the second begins to change with the first EachFrame.
  _fileOutputServiceToggleButtonText->SetColor(_serviceRunningColor);
  _serverOutputServiceToggleButtonText->SetColor(_serviceNotRunningColor);
  StopwatchService::Start(TimeSinceAppStartStopwatchName,
                          static_cast<float>(Lumen::FrameTime::RealElapsed().TotalSeconds()));
}

void Vitalwatch::SetVisible(bool visible) {
  objectsVisible_ = visible;
  for (const auto& object : _objectsToDisableWhenHidden) object->SetActive(visible);
}

void Vitalwatch::ToggleVisibility() {
  // The sign is chosen from the state before the flip: shown now means ">" and then hidden. After
  // SetVisible the two signs would be swapped.
  _showOrHideButtonText->SetText(objectsVisible_ ? ">" : "<");
  SetVisible(!objectsVisible_);
}

void Vitalwatch::Toggle(Tool tool) {
  const auto number = static_cast<std::size_t>(tool);
  const Row& row = Rows[number];
  Lumen::Handle<ToolPanel>& panel = panels_[number];
  if (panel) {
    panel->Owner().SetActive(!panel->Owner().Active());
    // Runs after either flip, so a reopened panel has fresh values without waiting for its next
    // update.
    panel->Refresh();
  } else {
    // Comes before the panel is made, because a panel shows its values as soon as it is created.
    // Later clicks find the panel and skip this.
    if (row.Initialize) row.Initialize();
    panel = Lumen::Instantiate(this->*row.PanelPrefab, &_serviceViewsParent->Owner())->Get<ToolPanel>();
  }
  for (const auto& other : panels_) {
    if (other && other != panel) other->Owner().SetActive(false);
  }
}

// ---- Colours

void Vitalwatch::EachFrame() {
  ShowFileOutput();
  ShowServerOutput();
  for (std::size_t number = static_cast<std::size_t>(Tool::Counter); number < Rows.size(); ++number) {
    const Row& row = Rows[number];
    // Without IsRunning the label goes by the handle alone, so the performance test, device info
    // and scene explorer count as running from their first opening on, also while their panel is
    // hidden.
    const bool isRunning = row.IsRunning ? row.IsRunning() : static_cast<bool>(panels_[number]);
    (this->*row.Label)->SetColor(isRunning ? _serviceRunningColor : _serviceNotRunningColor);
  }
}

// Whatever happens is seen for a frame and then fades.
void Vitalwatch::ShowFileOutput() {
  Lumen::Label& label = *_fileOutputServiceToggleButtonText;
  std::optional<FileWriteState>& state = FileOutputService::LastFileWriteState;
  if (!state) return;
  if (state == FileWriteState::NoChange) return ToolColors::Approach(label, ToolColors::Green);
  label.SetColor(state == FileWriteState::Failure ? ToolColors::Red : ToolColors::Yellow);
  // Marks the event as shown. A success in this frame gives yellow now, and from the next frame on
  // the branch above fades it to green, unless a new write comes in.
  state = FileWriteState::NoChange;
}

// Rests at green once the server has been tested, otherwise at black.
void Vitalwatch::ShowServerOutput() {
  Lumen::Label& label = *_serverOutputServiceToggleButtonText;
  ServerWriteState& state = ServerOutputService::LastServerWriteState;
  if (state == ServerWriteState::NoChange) {
    return ToolColors::Approach(label, ServerOutputService::IsTested() ? ToolColors::Green : Lumen::Black);
  }
  label.SetColor(state == ServerWriteState::Failure ? ToolColors::Red : ToolColors::Yellow);
  // A call in progress is left in place, so the label stays yellow in each frame until the service
  // sets another state. A failure is taken once: red for one frame, then the fade.
  if (state != ServerWriteState::InProgress) state = ServerWriteState::NoChange;
}

// Can be called without an overlay, since the handle is tested. A new overlay begins with empty
// panels_, so its first clicks call Initialize again.
void Vitalwatch::Dispose() {
  CounterService::Dispose();
  FileOutputService::Dispose();
  ServerOutputService::Dispose();
  StopwatchService::Dispose();
  TimestampService::Dispose();
  BatteryService::Dispose();
  FpsService::Dispose();
  GarbageCollectionService::Dispose();
  MemoryService::Dispose();
  PerformanceRuntimeTest::Dispose();
  if (vitalwatch) vitalwatch->Owner().Destroy();
}

}  // namespace Veltro
