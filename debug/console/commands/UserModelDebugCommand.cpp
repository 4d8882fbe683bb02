#include "app/economy/IUserModel.h"
#include "debug/console/DebugCommand.h"
#include "framework/app/ApplicationModel.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "framework/app/IPersistentStoreModel.h"
#include "lumen/device/App.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

class UserModelDebugCommand final : public DebugCommand {
 public:
  void PrintPlatformAccountId() {
    Log::Info(this, "PlatformAccountId: {0}", Get<IUserModel>()->PlatformAccountId());
  }
  void PrintUserExperience() {
    const auto experience = Get<IUserModel>()->UserExperience().Value();
    if (!experience) throw InvalidOperationException("The backend hasn't told of the player yet");
    Log::Info(this, "UserExperience: Level: {0} Xp: {1}", experience->Level, experience->Xp);
  }
  void OpenPlatformAccountPage() {
    std::string host = Get<IApplicationConfigurationModel>()->EbrixHost();
    if (!host.ends_with('/')) host += '/';
    const std::string account = Get<IUserModel>()->PlatformAccountId().value_or("");
    Lumen::App::OpenUrl(Format("{0}admin/platform_accounts/{1}/edit", host, EscapeUrl(account)));
  }
  void ResetUser() {
    Get<IUserModel>()->ResetUser();
    ResetApiToken();
    Log::Warn(this, "Warning: User Reset, Please restart app!");
  }
  void ResetApiToken() {
    GetVeltroContext()->App()->SetApiToken({});
    Get<IPersistentStoreModel>()->RemoveKey(ApplicationModel::ApiTokenKey);
  }
};

const CommandsOf<UserModelDebugCommand> userCommands{
    {"PrintPlatformAccountId", DebugGroups::User, "", &UserModelDebugCommand::PrintPlatformAccountId},
    {"PrintUserExperience", DebugGroups::User, "", &UserModelDebugCommand::PrintUserExperience},
    {"OpenPlatformAccountPage", DebugGroups::User, "", &UserModelDebugCommand::OpenPlatformAccountPage},
    {"ResetUser", DebugGroups::User, "", &UserModelDebugCommand::ResetUser},
    {"ResetApiToken", DebugGroups::User, "", &UserModelDebugCommand::ResetApiToken}};

}  // namespace
}  // namespace Veltro
