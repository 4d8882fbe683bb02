/*
 * Lets the debug console read and change the state of the application model. A command fetches the
 * model through Model(), calls it and, except for restart and quit, logs the outcome; the class
 * has no fields of its own. The table at the end ties a command name, a group and a description to
 * a method, so a new method needs a row there. The toggles reuse the matching print method to
 * report their result.
 */
#include "debug/console/DebugCommand.h"
#include "framework/app/IApplicationModel.h"

namespace Veltro {
namespace {

class ApplicationModelDebugCommand final : public DebugCommand {
 public:
  void PrintServerTime() { Log::Info(this, "ServerTime: {0}", Model().ServerTime()); }
  void PrintTermsAndConditionsUrl() {
    Log::Info(this, "TermsAndConditionsUrl: {0}", Model().TermsAndConditionsUrl());
  }
  void PrintPrivatePolicyUrl() { Log::Info(this, "PrivatePolicyUrl: {0}", Model().PrivatePolicyUrl()); }
  void PrintReinitInterval() { Log::Info(this, "ReinitInterval: {0}", Model().ReinitInterval()); }
  void PrintInputEnabled() { Log::Info(this, "InputEnabled: {0}", Model().InputEnabled().Value()); }
  void PrintUIEnabled() { Log::Info(this, "UIEnabled: {0}", Model().UIEnabled().Value()); }
  void PrintPreviousLocation() {
    Log::Info(this, "PreviousLocation: {0}", Model().PreviousLocation().Value());
  }
  void PrintCurrentLocation() { Log::Info(this, "CurrentLocation: {0}", Model().CurrentLocation().Value()); }
  // A missing test name is looked up as an empty string. Null and empty variants take the same
  // path, so the warning covers an unknown test as well as one without a value; a variant "B" logs
  // "GetAbTestByKey: B".
  void PrintABTestValue(const Text& test) {
    const Text variant = Model().GetAbTestByKey(test.value_or(""));
    if (variant.value_or("").empty()) {
      Log::Warn(this, "Warning: Test of name {0} either doesn't exist is of null value", test);
    } else {
      Log::Info(this, "GetAbTestByKey: {0}", variant);
    }
  }

  // The flag decides which one of the two calls runs. The print afterwards asks the model again,
  // so the log shows the state it holds then, not the one that was requested.
  void ToggleInputEnabled() {
    auto& model = Model();
    model.InputEnabled().Value() ? model.DisableInput() : model.EnableInput();
    PrintInputEnabled();
  }
  void ToggleUIEnabled() {
    auto& model = Model();
    model.UIEnabled().Value() ? model.DisableUI() : model.EnableUI();
    PrintUIEnabled();
  }
  void RestartApplication() { Model().RestartApplication(); }
  void QuitApplication() { Model().QuitApplication(); }

 private:
  // Looks the model up on each call. The reference owns nothing, so use it within the command and
  // don't keep it.
  IApplicationModel& Model() { return *Get<IApplicationModel>(); }
};

// The command name is a separate string: renaming a method leaves it as it was.
const CommandsOf<ApplicationModelDebugCommand> applicationCommands{
    {"PrintServerTime", DebugGroups::Settings, "Prints the Server Time",
     &ApplicationModelDebugCommand::PrintServerTime},
    {"PrintTermsAndConditionsUrl", DebugGroups::Settings, "Prints the Terms And Conditions Url",
     &ApplicationModelDebugCommand::PrintTermsAndConditionsUrl},
    {"PrintPrivatePolicyUrl", DebugGroups::Settings, "Prints the Privacy Policy Url",
     &ApplicationModelDebugCommand::PrintPrivatePolicyUrl},
    {"PrintReinitInterval", DebugGroups::Settings, "Prints the Reinit Interval",
     &ApplicationModelDebugCommand::PrintReinitInterval},
    {"PrintInputEnabled", DebugGroups::Settings, "Logs if Input is enabled",
     &ApplicationModelDebugCommand::PrintInputEnabled},
    {"PrintUIEnabled", DebugGroups::Settings, "Logs if UI is enabled",
     &ApplicationModelDebugCommand::PrintUIEnabled},
    {"PrintPreviousLocation", DebugGroups::Settings, "Prints the previous analytical location",
     &ApplicationModelDebugCommand::PrintPreviousLocation},
    {"PrintCurrentLocation", DebugGroups::Settings, "Prints the current analytical location",
     &ApplicationModelDebugCommand::PrintCurrentLocation},
    {"PrintABTestValue", DebugGroups::Settings,
     "Prints the current variant of any AB Test, requires the test name",
     &ApplicationModelDebugCommand::PrintABTestValue},
    {"ToggleInputEnabled", DebugGroups::Settings, "Toggle Input Enabled",
     &ApplicationModelDebugCommand::ToggleInputEnabled},
    {"ToggleUIEnabled", DebugGroups::Settings, "Toggle UI Enabled",
     &ApplicationModelDebugCommand::ToggleUIEnabled},
    {"RestartApplication", DebugGroups::Settings, "Restarts the application (simulates a reinit)",
     &ApplicationModelDebugCommand::RestartApplication},
    {"QuitApplication", DebugGroups::Settings, "Quits the application",
     &ApplicationModelDebugCommand::QuitApplication}};

}  // namespace
}  // namespace Veltro
