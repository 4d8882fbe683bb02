#pragma once

#include "backend/routing/IUserService.h"
#include "backend/routing/UserManager.h"

namespace Veltro {

class IDataRouterService;
class ILanguageUtils;
class IPersistentStore;

// Takes the player's records from the router, and keeps the player's language.
class UserService final : public Tracked, public IUserService {
 public:
  // The system's language counts until the player has one.
  UserService(Ref<UserManager> manager, const Ref<IDataRouterService>& router, Ref<IPersistentStore> store,
              Ref<ILanguageUtils> languages);

  Ref<IPlayer> Player() const override { return manager_->GameAccount(); }
  std::string LanguageCode() const override;
  void SetLanguageCode(std::string code) override;
  Text ApiToken() const override { return Player()->ApiToken; }
  Text PlatformAccountId() const override { return Player()->PlatformAccountId; }

 private:
  void WhenUpdated();
  void WhenApiTokenRefreshed();
  void WhenUserChanged();
  void WhenLanguageUpdated();

  const Ref<UserManager> manager_;
  const Ref<IPersistentStore> store_;
  const Ref<ILanguageUtils> languages_;
  mutable Text languageCode_;
};

}  // namespace Veltro
