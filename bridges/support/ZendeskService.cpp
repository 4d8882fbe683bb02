/*
 * Keeps the current player and the ticket fields and reports them to the help center. Initialise()
 * starts the center once and registers for player updates. It and OnPlayerUpdate() both go through
 * Identify(), which sends the user details itself but leaves sending fields_ to its caller.
 */
#include "bridges/support/ZendeskService.h"

#include "framework/app/ApplicationConfigurationStorage.h"

namespace Veltro {
namespace {

// These are keys of fields_. They must read as integers, or ZendeskHelpCenter leaves the field
// out.
constexpr const char* PlatformAccountField = "24206226";
constexpr const char* GameAccountField = "24161353";
constexpr const char* DeviceOsField = "24206246";
constexpr const char* PlatformField = "24161383";
constexpr const char* VersionField = "24161393";
constexpr const char* SocialUserNameField = "24206236";

// Turns an empty setting into null, which ZendeskHelpCenter refuses with an exception instead of
// passing it on.
Text IfAny(const std::string& setting) { return setting.empty() ? Text() : Text(setting); }

// Null entries say nothing.
List<std::string> Copy(const List<Text>& texts) {
  if (!texts) return nullptr;
  std::vector<std::string> copy;
  for (const Text& text : *texts) {
    if (text) copy.push_back(*text);
  }
  return MakeList(std::move(copy));
}

}  // namespace

ZendeskEnvironment ZendeskService::DefaultEnvironment() {
  const auto& configuration = ApplicationConfigurationStorage::Instance();
  return {IfAny(configuration.HelpCenterUrl), IfAny(configuration.HelpCenterApplicationId),
          IfAny(configuration.HelpCenterOAuthId)};
}

void ZendeskService::Initialise(const Ref<IZendeskMobileApi>& config, const Ref<IPlayer>& user,
                                const std::function<void(Listener<Ref<IPlayer>>)>& registerForPlayerUpdate,
                                const Text& deviceOs, const Text& platform, const Text& version,
                                const Ref<IZendeskEnvironment>& environment) {
  // Leaves isStarted_ untouched, so a later call with a help center still starts it.
  if (!Zendesk) return;
  if (!std::exchange(isStarted_, true)) {
    const ZendeskEnvironment own = environment ? *environment : DefaultEnvironment();
    Zendesk->Initialize(own.Url, own.ApplicationId, own.OAuthClientId);
    registerForPlayerUpdate({this, &ZendeskService::OnPlayerUpdate});
  }
  // The user must not be null here, unlike in OnPlayerUpdate(). The result is ignored because the
  // fields are sent below in any case.
  Identify(*user);
  fields_[DeviceOsField] = deviceOs;
  fields_[PlatformField] = platform;
  fields_[VersionField] = version;
  Zendesk->SetCustomFields(fields_);

  // Without a config the earlier article filters stay in use.
  if (!config) return;
  articleFilters_ = Copy(config->ArticleFilters);
  Zendesk->SetContactConfig(Copy(config->TicketTags), "", "");
}

void ZendeskService::ShowHelpCenter() {
  if (Zendesk) Zendesk->Show(articleFilters_);
}

void ZendeskService::OnPlayerUpdate(const Ref<IPlayer>& player) {
  if (Zendesk && player && Identify(*player)) Zendesk->SetCustomFields(fields_);
}

bool ZendeskService::Identify(const IPlayer& player) {
  fields_[PlatformAccountField] = player.PlatformAccountId;
  fields_[GameAccountField] = player.GameAccountId;
  // The null id is already in fields_, but user_ keeps the last known player and nothing is sent.
  if (!player.GameAccountId) return false;
  const bool isOther = !user_ || user_->Id != *player.GameAccountId;
  if (isOther) {
    user_ = User{.Id = *player.GameAccountId, .Email = "", .SocialUserName = {}};
    // Keeps the previous player's name off the new player's tickets.
    fields_.erase(SocialUserNameField);
  }
  const std::string name = player.Name.value_or("");
  // An empty name means unknown, not removed, so it does not clear the stored one. The same goes
  // for the email below.
  const bool isRenamed = !name.empty() && name != user_->SocialUserName;
  if (isRenamed) {
    // For account 42, "Guest" is stored as null and reported as "Guest-42"; "Mia" is stored and
    // also becomes a ticket field.
    user_->SocialUserName = name == "Guest" ? Text() : Text(name);
    if (!user_->IsGuest()) fields_[SocialUserNameField] = name;
  }
  const std::string email = player.EmailAddress.value_or("");
  const bool isMoved = !email.empty() && email != user_->Email;
  if (isMoved) user_->Email = email;

  if (isOther || isRenamed || isMoved) Zendesk->UpdateUserDetails(user_->Name(), user_->Email);
  // A new email alone returns false, since it is part of the user details and not of the fields. A
  // new account returns true even for a guest.
  return isOther || (isRenamed && !user_->IsGuest());
}

}  // namespace Veltro
