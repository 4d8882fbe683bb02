#pragma once

#include <cstdint>
#include <string>

#include "lumen/assets/Template.h"

namespace Veltro {

class DebugConsole;
enum class LogLevel : std::int32_t;
enum class NewRelicLogLevel : std::int32_t;
class VeltroContext;

namespace Framework {

// Starts the app from the first scene: log, debug tools, services, main scene. When that fails, the process
// ends with a failure code.
class ApplicationBootstrapper : public Lumen::Component {
 public:
  std::int32_t MainSceneIndex = 1;
  Ref<Lumen::Template> DebugConsolePrefab;
  Ref<Lumen::Template> StatisticsMonitorPrefab;

 protected:
  void WhenCreated() override;

  virtual std::string AppVersion() const;  // as the services know it
  virtual NewRelicLogLevel MonitoringLevel() const;
  virtual void AdjustLogLevel(VeltroContext&) const {}
  virtual void AdjustConsole(DebugConsole&) const {}

 private:
  void Start() const;
};

}  // namespace Framework

namespace Orimbo {

// The services know the app's full version, and keep logging in production when the debug console is on;
// there the monitoring tells less of itself. The app can be played below the open console.
class ApplicationBootstrapper : public Framework::ApplicationBootstrapper {
 protected:
  std::string AppVersion() const override;
  NewRelicLogLevel MonitoringLevel() const override;
  void AdjustLogLevel(VeltroContext& context) const override;
  void AdjustConsole(DebugConsole& console) const override;
};

}  // namespace Orimbo
}  // namespace Veltro
