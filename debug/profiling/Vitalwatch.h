/*
 * Joins the buttons, labels and panel prefabs of the scene to the tools they belong to. The
 * handles of buttons and labels have to be set before the overlay starts, since WhenStarted adds
 * click handlers and EachFrame sets colours without testing them. Each tool has a number in Tool,
 * which leads to its row in Rows and its panel in panels_; the Toggle wrappers turn a plain click
 * into that number.
 */
#pragma once

#include <array>
#include <vector>

#include "debug/profiling/ToolPanel.h"

namespace Veltro {

// The developers' overlay for measuring: a button for each tool, which opens its panel and tells by its
// colour whether the tool is at work. What is measured lives on its own, also while the overlay is hidden.
class Vitalwatch final : public Lumen::Component {
 public:
  static constexpr const char* VitalwatchVersion = "v2.0.0 - Harbour";
  // The name under which WhenStarted starts its stopwatch.
  static constexpr const char* TimeSinceAppStartStopwatchName = "TimeSinceAppStart";

  // These two colour the labels from Counter on. Those of file and server output only start with
  // them and then follow ToolColors.
  Lumen::Color _serviceRunningColor = ToolColors::Running;
  Lumen::Color _serviceNotRunningColor = ToolColors::NotRunning;
  // SetVisible switches just these objects. _showOrHideButton must not be among them or under one,
  // or nothing would be left to click to bring them back.
  std::vector<Lumen::Handle<Lumen::Object>> _objectsToDisableWhenHidden;
  Lumen::Handle<Lumen::Button> _showOrHideButton;
  Lumen::Handle<Lumen::Label> _showOrHideButtonText;
  // Parent of each panel that Toggle makes.
  Lumen::Handle<Lumen::RectTransform> _serviceViewsParent;
  // From here on three handles per tool: the button to click, the label that carries its colour,
  // and the prefab, which must have a ToolPanel on it for Toggle to keep.
  Lumen::Handle<Lumen::Button> _fileOutputServiceToggleButton;
  Lumen::Handle<Lumen::Label> _fileOutputServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _fileOutputServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _serverOutputServiceToggleButton;
  Lumen::Handle<Lumen::Label> _serverOutputServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _serverOutputServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _counterServiceToggleButton;
  Lumen::Handle<Lumen::Label> _counterServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _counterServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _timestampServiceToggleButton;
  Lumen::Handle<Lumen::Label> _timestampServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _timestampServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _stopwatchServiceToggleButton;
  Lumen::Handle<Lumen::Label> _stopwatchServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _stopwatchServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _memoryServiceToggleButton;
  Lumen::Handle<Lumen::Label> _memoryServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _memoryServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _fpsServiceToggleButton;
  Lumen::Handle<Lumen::Label> _fpsServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _fpsServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _batteryServiceToggleButton;
  Lumen::Handle<Lumen::Label> _batteryServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _batteryServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _garbageCollectionServiceToggleButton;
  Lumen::Handle<Lumen::Label> _garbageCollectionServiceToggleButtonText;
  Lumen::Handle<Lumen::Object> _garbageCollectionServiceViewPrefab;
  Lumen::Handle<Lumen::Button> _performanceRuntimeTestToggleButton;
  Lumen::Handle<Lumen::Label> _performanceRuntimeTestToggleButtonText;
  Lumen::Handle<Lumen::Object> _performanceRuntimeTestViewPrefab;
  Lumen::Handle<Lumen::Button> _deviceInfoToggleButton;
  Lumen::Handle<Lumen::Label> _deviceInfoToggleButtonText;
  Lumen::Handle<Lumen::Object> _deviceInfoViewPrefab;
  Lumen::Handle<Lumen::Button> _sceneExplorerToggleButton;
  Lumen::Handle<Lumen::Label> _sceneExplorerToggleButtonText;
  Lumen::Handle<Lumen::Object> _sceneExplorerViewPrefab;

  // All but the button that does it.
  void SetVisible(bool visible);
  void ToggleVisibility();

  // Each opens its tool's panel in place of the present one, or closes it.
  void ToggleFileOutputService() { Toggle(Tool::FileOutput); }
  void ToggleServerOutputService() { Toggle(Tool::ServerOutput); }
  void ToggleCounterService() { Toggle(Tool::Counter); }
  void ToggleTimestampService() { Toggle(Tool::Timestamp); }
  void ToggleStopwatchService() { Toggle(Tool::Stopwatch); }
  void ToggleMemoryService() { Toggle(Tool::Memory); }
  void ToggleFpsService() { Toggle(Tool::Fps); }
  void ToggleBatteryService() { Toggle(Tool::Battery); }
  void ToggleGarbageCollectionService() { Toggle(Tool::GarbageCollection); }
  void TogglePerformanceRuntimeTest() { Toggle(Tool::PerformanceTest); }
  void ToggleDeviceInfoView() { Toggle(Tool::DeviceInfo); }
  void ToggleSceneExplorerView() { Toggle(Tool::SceneExplorer); }

  // Ends the overlay with all that measures for it.
  static void Dispose();

 private:
  // The values are indices, so the order is that of Rows. A new tool goes before Count, which
  // gives panels_ its size, and gets its row at the same place.
  enum class Tool {
    FileOutput,
    ServerOutput,
    Counter,
    Timestamp,
    Stopwatch,
    Memory,
    Fps,
    Battery,
    GarbageCollection,
    PerformanceTest,
    DeviceInfo,
    SceneExplorer,
    Count
  };
  struct Row;
  static const std::vector<Row> Rows;

  void WhenCreated() override;
  void WhenStarted() override;
  void EachFrame() override;
  void Toggle(Tool tool);
  void ShowFileOutput();
  void ShowServerOutput();

  // Empty until a tool is first opened; then the panel stays here, active or not.
  std::array<Lumen::Handle<ToolPanel>, static_cast<std::size_t>(Tool::Count)> panels_;
  // What ToggleVisibility flips; SetVisible keeps it in step with the objects.
  bool objectsVisible_ = true;
};

}  // namespace Veltro
