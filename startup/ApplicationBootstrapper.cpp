/*
 * Brings the app up in one pass when the first scene's component is created: logging, a check of
 * the configuration, debug tools, the context with its services, then the main scene. The steps
 * share the configuration storage, which is read here and is then given the context. Orimbo's
 * class changes only the virtual steps that Start calls, so the order stays the same for both.
 */
#include "startup/ApplicationBootstrapper.h"

#include <cstdlib>

#include "base/Classes.h"
#include "bridges/telemetry/INewRelicService.h"
#include "core/threads/LumenHelper.h"
#include "core/threads/VeltroSingleton.h"
#include "debug/console/DebugConsole.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/World.h"
#include "platform/context/VeltroContext.h"
#include "startup/VeltroLoggerComponent.h"

namespace Veltro {
namespace Framework {

DESCRIBE(ApplicationBootstrapper, (Lumen::Component),
         (MainSceneIndex, DebugConsolePrefab, StatisticsMonitorPrefab))

void ApplicationBootstrapper::WhenCreated() {
  try {
    Start();
  } catch (...) {
    // Comes before the rethrow, since nothing after that runs here; the exit code is set before
    // the engine gets the exception.
    Lumen::App::Quit(EXIT_FAILURE);
    throw;  // the engine logs it
  }
}

void ApplicationBootstrapper::Start() const {
  VeltroLoggerComponent::StartupLogger();

  auto& configuration = ApplicationConfigurationStorage::Instance();
  if (!configuration.HasConfiguration) throw InvalidOperationException(configuration.Problem);
  // A readable file can still name an unknown environment, such as "prod" for "production".
  if (configuration.Environment == EnvironmentType::Invalid) {
    throw InvalidOperationException(
        Format("Bad or non configured environment in {0}", configuration.ApplicationConfigurationFileName));
  }

  if (configuration.DebugConsoleEnabled) {
    for (const auto& tool : {DebugConsolePrefab, StatisticsMonitorPrefab}) {
      if (tool) Lumen::Instantiate(tool);
    }
    if (const auto console = DebugConsole::Instance()) AdjustConsole(*console);
  } else {
    Lumen::EngineLog::SetPlainLines(false);
  }

  const auto context = MakeRef<VeltroContext>();
  const Ref<LumenHelper> helper =
      VeltroSingleton::GetMonoBehaviourSingletonObject<LumenHelper>(false)->Shared<LumenHelper>();
  // Two versions go in: with Orimbo's override they can differ, as 3.41.2 for the app and 3.41.0
  // for Ebrix.
  context->Init(Lumen::App::About().Name, AppVersion(), configuration.EbrixVersion, configuration.EbrixHost,
                configuration.Environment, helper);
  configuration.SetVeltroContext(context);
  AdjustLogLevel(*context);
  context->NewRelic()->Start(configuration.NewRelicToken, MonitoringLevel(), true);

  // Last, so a failure above leaves by exception and the main scene never meets a half-made
  // context.
  Lumen::World::Load(MainSceneIndex);
}

std::string ApplicationBootstrapper::AppVersion() const {
  return ApplicationConfigurationStorage::Instance().EbrixVersion;
}

NewRelicLogLevel ApplicationBootstrapper::MonitoringLevel() const { return NewRelicLogLevel::VERBOSE; }

}  // namespace Framework

namespace Orimbo {

DESCRIBE(ApplicationBootstrapper, (Framework::ApplicationBootstrapper), ())

std::string ApplicationBootstrapper::AppVersion() const { return Lumen::App::About().Version; }

NewRelicLogLevel ApplicationBootstrapper::MonitoringLevel() const {
  return ApplicationConfigurationStorage::Instance().Environment == EnvironmentType::Production
             ? NewRelicLogLevel::WARNING
             : NewRelicLogLevel::VERBOSE;
}

// Without the console the level stays as the context has it, which is None in production.
void ApplicationBootstrapper::AdjustLogLevel(VeltroContext& context) const {
  if (ApplicationConfigurationStorage::Instance().DebugConsoleEnabled) context.SetLogLevel(LogLevel::Debug);
}

void ApplicationBootstrapper::AdjustConsole(DebugConsole& console) const { console.DisablesUi = false; }

}  // namespace Orimbo
}  // namespace Veltro
