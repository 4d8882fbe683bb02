/*
 * Swaps the Faye configuration for one that leads nowhere, puts the real one back, and switches
 * the service's debug flag. The swap works by publishing on the data router, just as the restoring
 * does, so subscribers take both in the same way. The real configuration comes from the Faye
 * model.
 */
#include "backend/realtime/IFayeService.h"
#include "backend/routing/DataRouterService.h"
#include "bridges/realtime/IFayeModel.h"
#include "core/threads/VeltroSingleton.h"
#include "debug/console/DebugCommand.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// Leads nowhere.
Ref<IFayeConfiguration> FayeConfigurationDemo() {
  const auto demo = MakeRef<FayeConfiguration>();
  demo->Url = "http://nowhere.invalid:43000/faye";
  demo->SecureUrl = "https://nowhere.invalid:35000/faye";
  demo->Channel = "/test";
  demo->Enabled = true;
  demo->ClientChannel = "/client/test";
  return demo;
}

class FayeDebugCommand final : public DebugCommand {
 public:
  // Reaches the same subscribers as that of the service context.
  static Ref<DataRouterService> Service() { return VeltroSingleton::GetSingletonObject<DataRouterService>(); }

  // Published under the same interface as in RestoreFayeUrl; with another type argument the two
  // commands would no longer be counterparts.
  void CorruptFayeUrl() { Service()->Publish<IFayeConfiguration>(FayeConfigurationDemo()); }
  // The flag is read back from the service for the log line, after the switch.
  void ToggleFayeServiceIsDebug() {
    const auto pushes = GetVeltroContext()->Faye();
    pushes->SetIsDebug(!pushes->IsDebug());
    Log::Info(this, "FAYE Service IsDebug: {0}", pushes->IsDebug());
  }
  // Throws before publishing if the model has nothing to restore, so subscribers aren't sent a
  // null configuration.
  void RestoreFayeUrl() {
    const auto configuration = Get<IFayeModel>()->FayeConfiguration();
    if (!configuration) throw InvalidOperationException("The backend hasn't given a configuration yet");
    Service()->Publish<IFayeConfiguration>(configuration);
  }
};

const CommandsOf<FayeDebugCommand> pushCommands{
    {"CorruptFayeUrl", DebugGroups::Faye, "Corrupts the Url we are using for Faye",
     &FayeDebugCommand::CorruptFayeUrl},
    {"ToggleFayeServiceIsDebug", DebugGroups::Faye, "Toggle the FAYE Service IsDebug Flag",
     &FayeDebugCommand::ToggleFayeServiceIsDebug},
    {"RestoreFayeUrl", DebugGroups::Faye, "Fixes a corrupted Url if set by the Corrupt Faye Url command",
     &FayeDebugCommand::RestoreFayeUrl}};

}  // namespace
}  // namespace Veltro
