/*
 * Three commands that log what the error model reports and change nothing in it. Each looks the
 * model up when it runs, so the answer is that of the moment.
 */
#include "debug/console/DebugCommand.h"
#include "framework/errors/IErrorModel.h"

namespace Veltro {
namespace {

class ErrorModelDebugCommand final : public DebugCommand {
 public:
  void PrintIsErrorDisplayed() {
    Log::Info(this, "IsErrorDisplayed: {0}", Get<IErrorModel>()->IsDisplayingError().Value());
  }
  void PrintIsNetworkLossDisplayed() {
    Log::Info(this, "IsNetworkLossDisplayed: {0}", Get<IErrorModel>()->IsDisplayingNetworkLoss().Value());
  }
  // IsEnable gives its answer directly, while the two display flags above come as objects that
  // have to be read through Value().
  void PrintErrorsAreEnabled() { Log::Info(this, "IsEnable: {0}", Get<IErrorModel>()->IsEnable()); }
};

const CommandsOf<ErrorModelDebugCommand> errorCommands{
    {"PrintIsErrorDisplayed", DebugGroups::Settings, "Is an error being displayed",
     &ErrorModelDebugCommand::PrintIsErrorDisplayed},
    {"PrintIsNetworkLossDisplayed", DebugGroups::Settings, "Is a network loss message being displayed",
     &ErrorModelDebugCommand::PrintIsNetworkLossDisplayed},
    {"PrintErrorsAreEnabled", DebugGroups::Settings, "Are errors enabled",
     &ErrorModelDebugCommand::PrintErrorsAreEnabled}};

}  // namespace
}  // namespace Veltro
