#pragma once

#include <map>

#include "contracts/accounts/FacebookUser.h"

namespace Veltro {

namespace User {

enum class SocialAccount : std::int32_t { Facebook };

// What the player is on another network.
class ISocialAccount {
 public:
  virtual ~ISocialAccount() = default;
  virtual SocialAccount Type() const = 0;
};

}  // namespace User

class FacebookSocialAccount final : public User::ISocialAccount {
 public:
  explicit FacebookSocialAccount(Ref<IFacebookUser> details) : RawAccountDetails(std::move(details)) {}

  const Ref<IFacebookUser> RawAccountDetails;

  User::SocialAccount Type() const override { return User::SocialAccount::Facebook; }
};

// One account of each network: the last that was added.
class SocialAccountsManager {
 public:
  void Add(Ref<User::ISocialAccount> account) { accounts_[account->Type()] = std::move(account); }
  Ref<User::ISocialAccount> Find(User::SocialAccount type) const {
    const auto found = accounts_.find(type);
    return found == accounts_.end() ? nullptr : found->second;
  }

 private:
  std::map<User::SocialAccount, Ref<User::ISocialAccount>> accounts_;
};

}  // namespace Veltro
