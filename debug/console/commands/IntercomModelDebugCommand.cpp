/*
 * Controls Intercom from the debug console: it switches visibility and internal debugging, logs
 * the flags and opens the conversation list or the message composer. All of it goes through the
 * model, and the class keeps no copy of a flag. A toggle therefore reads, writes and reads again
 * through its print method.
 */
#include "bridges/support/IIntercomModel.h"
#include "debug/console/DebugCommand.h"

namespace Veltro {
namespace {

class IntercomModelDebugCommand final : public DebugCommand {
 public:
  // Sets the opposite of the flag's present value. The log line comes from a second read, so it
  // shows what the model holds after the call. IsEnabled is a separate flag that this leaves
  // alone.
  void ToggleIntercomVisible() {
    Model().SetIsVisible(!Model().IsVisible());
    PrintIntercomVisible();
  }
  void ToggleIntercomDebug() {
    Model().SetIsDebug(!Model().IsDebug());
    PrintIntercomDebug();
  }
  void PrintIntercomEnabled() { Log::Info(this, "IsEnabled: {0}", Model().IsEnabled()); }
  void PrintIntercomVisible() { Log::Info(this, "IsVisible: {0}", Model().IsVisible()); }
  void PrintIntercomDebug() { Log::Info(this, "IsDebug: {0}", Model().IsDebug()); }
  void ShowIntercomConversationList() { Model().ShowConversationsList(); }
  void ShowIntercomMessageComposer() { Model().ShowMessageComposer(); }

 private:
  // Fetched anew for each use, even twice within a toggle; the reference is meant for immediate
  // use only.
  IIntercomModel& Model() { return *Get<IIntercomModel>(); }
};

const CommandsOf<IntercomModelDebugCommand> intercomCommands{
    {"ToggleIntercomVisible", DebugGroups::Intercom,
     "Hide or Show Intercom notifications (Intercom must be enabled)",
     &IntercomModelDebugCommand::ToggleIntercomVisible},
    {"ToggleIntercomDebug", DebugGroups::Intercom, "Toggle internal debugging within Intercom",
     &IntercomModelDebugCommand::ToggleIntercomDebug},
    {"PrintIntercomEnabled", DebugGroups::Intercom, "Is Intercom enabled",
     &IntercomModelDebugCommand::PrintIntercomEnabled},
    {"PrintIntercomVisible", DebugGroups::Intercom, "Is Intercom able to show notifications",
     &IntercomModelDebugCommand::PrintIntercomVisible},
    {"PrintIntercomDebug", DebugGroups::Intercom, "Is Intercom internal debugging enabled",
     &IntercomModelDebugCommand::PrintIntercomDebug},
    {"ShowIntercomConversationList", DebugGroups::Intercom,
     "Show the Intercom conversation list (Intercom must be enabled)",
     &IntercomModelDebugCommand::ShowIntercomConversationList},
    {"ShowIntercomMessageComposer", DebugGroups::Intercom,
     "Show the Intercom message composer (Intercom must be enabled)",
     &IntercomModelDebugCommand::ShowIntercomMessageComposer}};

}  // namespace
}  // namespace Veltro
