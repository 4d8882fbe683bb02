/*
 * Logs the Facebook user and login state, logs the user out, and tries out the shortening of
 * display names. The user commands go through the model, whereas the two display name commands
 * pass their arguments straight to FacebookUserUtility and so need nobody logged in.
 */
#include "bridges/social/FacebookUserUtility.h"
#include "bridges/social/IFacebookModel.h"
#include "debug/console/DebugCommand.h"

namespace Veltro {
namespace {

// Shared by the three calls of GetDisplayName, so that the commands apply the same limit.
constexpr std::int32_t LongestDisplayName = 20;

class FacebookModelDebugCommand final : public DebugCommand {
 public:
  // Throws if the model has no user, before any field is read.
  void PrintUser() {
    const auto user = Get<IFacebookModel>()->User().Value();
    if (!user) throw InvalidOperationException("Nobody is logged in");
    // The location is optional. A default one stands in for it, so that its two rows can be built
    // without a further test.
    const FacebookLocation location = user->Location ? *user->Location : FacebookLocation();
    // The values are Text, which can be null, so a profile with gaps still fits the table. The
    // time zone has to be converted with ToText first.
    const std::pair<const char*, Text> facts[] = {
        {"Id", user->Id},
        {"Name", user->Name},
        {"FirstName", user->FirstName},
        {"LastName", user->LastName},
        {"Link", user->Link},
        {"Gender", user->Gender},
        {"Email", user->EMail},
        {"Locale", user->Locale},
        {"Bio", user->Bio},
        {"Birthday", user->Birthday},
        {"ProfileImageUrl", user->ProfileImageUrl},
        {"LargeProfileImageUrl", user->LargeProfileImageUrl},
        {"TimeZone", ToText(user->TimeZone)},
        {"Location Id", location.Id},
        {"Location Name", location.Name},
        {"Display Name", FacebookUserUtility::GetDisplayName(*user, LongestDisplayName)}};
    // The rows are joined into one message, so other log lines can't come between them: "Id: 7", a
    // line break, "Name: Ann" and so on.
    std::vector<std::string> lines;
    for (const auto& [name, value] : facts) lines.push_back(Format("{0}: {1}", name, value));
    Log::Info(this, "User: {0}", Join(lines, "\n"));
  }
  void PrintIsLoggedIn() { Log::Info(this, "IsLoggedIn: {0}", Get<IFacebookModel>()->IsLoggedIn()); }
  void FacebookLogout() { Get<IFacebookModel>()->Logout(); }
  // A missing argument counts as an empty name, so the command can be tried with just one of the
  // two.
  void PrintDisplayName(const Text& firstName, const Text& lastName) {
    Log::Info(this, "DisplayName: {0}",
              FacebookUserUtility::GetDisplayName(firstName.value_or(""), lastName.value_or(""),
                                                  LongestDisplayName));
  }
  void PrintDisplayNameFull(const Text& fullName) {
    Log::Info(this, "DisplayName: {0}",
              FacebookUserUtility::GetDisplayName(fullName.value_or(""), LongestDisplayName));
  }
};

const CommandsOf<FacebookModelDebugCommand> facebookCommands{
    {"PrintUser", DebugGroups::Facebook, "Logs the current users facebook information",
     &FacebookModelDebugCommand::PrintUser},
    {"PrintIsLoggedIn", DebugGroups::Facebook, "Is the user logged in",
     &FacebookModelDebugCommand::PrintIsLoggedIn},
    {"FacebookLogout", DebugGroups::Facebook, "Logs the user out of facebook",
     &FacebookModelDebugCommand::FacebookLogout},
    {"PrintDisplayName", DebugGroups::Facebook,
     "Formats a full name to a display name, requires a first and last name",
     &FacebookModelDebugCommand::PrintDisplayName},
    {"PrintDisplayNameFull", DebugGroups::Facebook,
     "Formats a full name to a display name, requires a full name",
     &FacebookModelDebugCommand::PrintDisplayNameFull}};

}  // namespace
}  // namespace Veltro
