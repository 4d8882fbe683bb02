#pragma once

#include <cstdint>
#include <string>

#include "lumen/assets/Template.h"

namespace Veltro {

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

 private:
  void Start() const;
};

}  // namespace Framework

namespace Orimbo {

// The services know the app's full version, and keep logging in production when the debug console is on;
// there the monitoring tells less of itself.
class ApplicationBootstrapper : public Framework::ApplicationBootstrapper {
 protected:
  std::string AppVersion() const override;
  NewRelicLogLevel MonitoringLevel() const override;
  void AdjustLogLevel(VeltroContext& context) const override;
};

}  // namespace Orimbo
}  // namespace Veltro
