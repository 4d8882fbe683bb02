#pragma once

#include "app/accounts/SocialAccounts.h"
#include "core/promises/Promise.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// Connects the player's accounts elsewhere with her game account.
class ISocialSignInModel : public virtual IModel {
 public:
  virtual bool IsAnyAccountConnected() const = 0;
  virtual List<Ref<ISocialAccount>> ConnectedAccounts() const = 0;
  virtual List<Ref<IMigratedAccount>> AccountsToMigrate()
      const = 0;  // of the last conflict, the local one first

  virtual bool IsAccountSupported(AccountType type) const = 0;  // on this device
  virtual bool IsConnected(AccountType type) const = 0;
  // The address of the connected account's picture in that size, or none.
  Text GetFacebookPicture(std::int32_t width, std::int32_t height) const;
  virtual Ref<Promise<Ref<ISignInResponse>>> SignIn(AccountType type) = 0;
  virtual Ref<Promise<std::int64_t>> Migrate(const Ref<IMigratedAccount>& account) = 0;  // brings a bonus
};

}  // namespace Veltro
