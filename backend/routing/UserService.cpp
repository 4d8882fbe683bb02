/*
 * Passes what the router publishes on to the user manager, and raises the manager's events again
 * with the token or the player attached. The language goes its own way: it is looked up once in
 * the store or the system, then answered from memory, and written back when it is set.
 */
#include "backend/routing/UserService.h"

#include <filesystem>

#include "backend/routing/DataRouterService.h"
#include "core/log/Log.h"
#include "platform/device/facts/ILanguageUtils.h"
#include "platform/files/IPersistentStore.h"

namespace Veltro {
namespace {

constexpr const char* LanguageKey = "user_language";

}  // namespace

UserService::UserService(Ref<UserManager> manager, const Ref<IDataRouterService>& router,
                         Ref<IPersistentStore> store, Ref<ILanguageUtils> languages)
    : manager_(std::move(manager)), store_(std::move(store)), languages_(std::move(languages)) {
  // Without a router no records arrive, but the events and the language still work.
  if (router) {
    router->Subscribe<DataContracts::IPlayerProfile>(
        this, [this](const auto& profile) { manager_->SetPlayerProfile(profile); });
    router->Subscribe<IPlayer>(this, [this](const auto& player) { manager_->Update(player); });
    router->Subscribe<IFacebookUser>(this, [this](const auto& user) {
      manager_->SocialAccounts().Add(MakeRef<FacebookSocialAccount>(user));
    });
  }
  manager_->Updated.Add(this, &UserService::WhenUpdated);
  manager_->ApiTokenRefreshed.Add(this, &UserService::WhenApiTokenRefreshed);
  manager_->UserChanged.Add(this, &UserService::WhenUserChanged);
  manager_->LanguageUpdated.Add(this, &UserService::WhenLanguageUpdated);
}

std::string UserService::LanguageCode() const {
  // The first call decides and later ones repeat it, so a change made directly in the store goes
  // unnoticed. A stored entry without a value gives an empty code, not the system's language.
  if (!languageCode_) {
    const auto stored = store_->Strings.find(LanguageKey);
    languageCode_ =
        stored == store_->Strings.end() ? languages_->GetIETFSystemLanguage() : stored->second.value_or("");
  }
  return *languageCode_;
}

void UserService::SetLanguageCode(std::string code) {
  // Set before the store is touched, so the choice counts for this run even if the commit fails.
  languageCode_ = code;
  store_->Strings[LanguageKey] = std::move(code);
  try {
    store_->Commit();
  } catch (const std::filesystem::filesystem_error& error) {
    Log::Warn(this, "The language can't be stored yet: {0}", FullText(error));
  }
}

void UserService::WhenUpdated() {
  Log::Debug(this, "Updated");
  Updated.Raise();
}

void UserService::WhenApiTokenRefreshed() {
  Log::Debug(this, "ApiTokenRefreshed");
  ApiTokenRefreshed.Raise(ApiToken());
}

void UserService::WhenUserChanged() {
  Log::Debug(this, "UserChanged");
  UserChanged.Raise(Player());
}

void UserService::WhenLanguageUpdated() {
  Log::Debug(this, "LanguageUpdated");
  const Text& language = Player()->Language;
  // A player without a language, or with an empty one, leaves the present choice alone.
  if (language && !language->empty()) SetLanguageCode(*language);
}

}  // namespace Veltro
