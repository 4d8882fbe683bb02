/*
 * The contract between the game and a Facebook account: setting up, signing in, reading the
 * profile and sharing. Work that takes time comes back as a promise, while changes of the session
 * are told through the events, which live in this base class so that its implementations share
 * them.
 */
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/promises/Promise.h"

namespace Veltro {

// Declared only, as this interface merely refers to them. Code that looks inside needs their own
// headers.
struct FacebookApiConfiguration;
using IFacebookApiConfiguration = const FacebookApiConfiguration;
struct FacebookUser;
using IFacebookUser = const FacebookUser;

// Friends are counted, never described.
struct FacebookFriend {};

namespace Facebook {
enum class LoginTrackingMode : std::int32_t { Enabled, Limited };
}

// The player's Facebook account.
class IFacebookClient {
 public:
  virtual ~IFacebookClient() = default;

  virtual void Initialize(const Ref<IFacebookApiConfiguration>& config,
                          Facebook::LoginTrackingMode loginTrackingMode,
                          bool stayLoggedInOnTrackingModeChange, std::string_view appId) = 0;
  virtual Ref<Promise<>> Initialized() const = 0;
  virtual bool IsInitialized() const = 0;
  virtual bool IsBusy() const = 0;

  // Bears the same name as its type, which is why the type is written with Facebook:: throughout
  // this class.
  virtual Facebook::LoginTrackingMode LoginTrackingMode() const = 0;
  virtual void SetLoginTrackingMode(Facebook::LoginTrackingMode mode) = 0;

  virtual Ref<Promise<>> Login() = 0;
  virtual void Logout() = 0;
  virtual void ResetDriver() = 0;
  virtual bool IsSignedIn() const = 0;
  virtual bool WasSessionInvalidated() const = 0;
  virtual std::string FacebookToken() const = 0;  // empty without a valid one
  virtual List<std::string> GetPermissions() const = 0;

  Event<> SessionReset;
  Event<> OnSessionRevalidated;
  Event<std::string, Text, Text> FacebookAction;  // name, result and error
  Event<Ref<IFacebookUser>> FacebookUserData;

  virtual Ref<Promise<Ref<IFacebookUser>>> Me() const = 0;
  // Being a Text, this one can be absent. The overload for a given user returns a plain string,
  // which can only be empty.
  virtual Text GetProfileImageUrl() const = 0;
  virtual std::string GetProfileImageUrl(std::string_view userId) const = 0;
  virtual Ref<Promise<List<FacebookFriend>>> GetFriends() = 0;

  virtual Ref<Promise<std::string>> GetAppLink() = 0;
  virtual Ref<Promise<std::string>> ShowFacebookShareDialog(std::string_view url, std::string_view title,
                                                            std::string_view description,
                                                            std::string_view photoUrl) = 0;
  virtual Ref<Promise<>> ShowAppInvite(std::string_view appLink, std::string_view imageUrl) = 0;
  virtual Ref<Promise<>> PostAppScore(std::int32_t score) = 0;
  virtual Ref<Promise<>> PostImage(std::string_view title, std::string_view image) = 0;
};

}  // namespace Veltro
