/*
 * Logs the loyalty state: whether it is enabled, whether a level up is pending, the progress, and
 * the levels around the current one. Nothing here changes the model. The level commands fetch the
 * level once and test it before they read its name, as each of the three may be missing.
 */
#include "app/economy/ILoyaltyModel.h"
#include "debug/console/DebugCommand.h"

namespace Veltro {
namespace {

class LoyaltyModelDebugCommand final : public DebugCommand {
 public:
  void PrintIsEnabled() { Log::Info(this, "IsEnabled: {0}", Model().IsEnabled()); }
  void PrintIsPendingLevelUp() { Log::Info(this, "IsPendingLevelUp: {0}", Model().IsPendingLevelUp()); }
  void PrintPercentToNextLevel() { Log::Info(this, "PercentToNextLevel: {0}", Model().PercentToNextLevel()); }
  // Without a previous level the message takes the place of the name, behind the same
  // "PreviousLevel:" label.
  void PrintPreviousLevel() {
    const auto level = Model().PreviousLevel();
    Log::Info(this, "PreviousLevel: {0}", level ? level->Name : "There is no previous level!");
  }
  // A missing current level is logged as a line of its own, without the label, and ends the
  // command.
  void PrintCurrentLevel() {
    const auto level = Model().CurrentLevel();
    if (!level) return Log::Info(this, "There was an issue getting the current level!");
    Log::Info(this, "CurrentLevel: {0}", level->Name);
  }
  // No next level is taken to mean that the top has been reached, so it isn't treated as an error.
  void PrintNextLevel() {
    const auto level = Model().NextLevel();
    Log::Info(this, "NextLevel: {0}", level ? level->Name : "You have reached the max level!");
  }

 private:
  ILoyaltyModel& Model() { return *Get<ILoyaltyModel>(); }
};

const CommandsOf<LoyaltyModelDebugCommand> loyaltyCommands{
    {"PrintIsEnabled", DebugGroups::Loyalty, "Is Loyalty Enabled", &LoyaltyModelDebugCommand::PrintIsEnabled},
    {"PrintIsPendingLevelUp", DebugGroups::Loyalty, "Is a loyalty level up pending",
     &LoyaltyModelDebugCommand::PrintIsPendingLevelUp},
    {"PrintPercentToNextLevel", DebugGroups::Loyalty, "Log the percentage until the next loyalty level",
     &LoyaltyModelDebugCommand::PrintPercentToNextLevel},
    {"PrintPreviousLevel", DebugGroups::Loyalty, "Log the previous loyalty level",
     &LoyaltyModelDebugCommand::PrintPreviousLevel},
    {"PrintCurrentLevel", DebugGroups::Loyalty, "Log the current loyalty level",
     &LoyaltyModelDebugCommand::PrintCurrentLevel},
    {"PrintNextLevel", DebugGroups::Loyalty, "Log the next loyalty level",
     &LoyaltyModelDebugCommand::PrintNextLevel}};

}  // namespace
}  // namespace Veltro
