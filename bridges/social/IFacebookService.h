#pragma once

#include "contracts/accounts/FacebookUser.h"
#include "core/promises/Promise.h"

namespace Veltro {

// A session with the social network.
class IFacebookService {
 public:
  virtual ~IFacebookService() = default;

  virtual bool IsSignedIn() const = 0;
  virtual bool IsFacebookLogoutSupported() const = 0;

  virtual Ref<Promise<>> Initialized() = 0;
  virtual Ref<Promise<Ref<IFacebookUser>>> Me() = 0;
  virtual Ref<Promise<bool>> Login() = 0;  // whether two game accounts became one
  virtual Ref<Promise<>> LogoutCurrentUser() = 0;
  virtual void Logout() = 0;
  // Done when the player has posted it.
  virtual Ref<Promise<std::string>> ShowFacebookShareDialog(const Text& clickUrl, const Text& title,
                                                            const Text& description,
                                                            const Text& imageUrl) = 0;
};

}  // namespace Veltro
