/*
 * Holds the session of one player. The plug-in's answers arrive in private handlers, which settle
 * the shared promises and renew the token and user that the public getters read. Initialize must
 * come before Login, which otherwise fails.
 */
#pragma once

#include "app/accounts/facebook/UnsharingFacebookClient.h"
#include "base/DateTime.h"
#include "base/Json.h"
#include "bridges/social/FacebookException.h"

namespace Veltro {

class IFacebookLoginNativeBridge;

// Logs the player in with the device's plug-in, and knows who that is. Without a plug-in nobody gets in.
class FacebookClient final : public Tracked, public UnsharingFacebookClient {
 public:
  // The network's pictures lie below that address.
  FacebookClient(Ref<IFacebookLoginNativeBridge> bridge, std::string graphUrl);

  void Initialize(const Ref<IFacebookApiConfiguration>& config, Facebook::LoginTrackingMode loginTrackingMode,
                  bool stayLoggedInOnTrackingModeChange, std::string_view appId) override;
  // The same promise for the client's whole life, so it may be waited on before Initialize.
  Ref<Promise<>> Initialized() const override { return initialized_; }
  bool IsInitialized() const override;
  void SetLoginTrackingMode(Facebook::LoginTrackingMode mode) override;

  Ref<Promise<>> Login() override;
  void Logout() override;
  bool IsSignedIn() const override;
  std::string FacebookToken() const override;

  void OnSessionReset() { SessionReset.Raise(); }
  void OnFacebookUserData(const Ref<IFacebookUser>& user);
  void OnFacebookAction(const std::string& name, const Text& result, const Text& error);

  // Pending until a user is read. Take it anew after a logout, which replaces a fulfilled one.
  Ref<Promise<Ref<IFacebookUser>>> Me() const override { return me_; }
  Text GetProfileImageUrl() const override;
  std::string GetProfileImageUrl(std::string_view userId) const override;

 private:
  // This and RequestLogin share a pending request instead of sending a second, and both need a
  // plug-in to be there.
  Ref<Promise<>> RequestStatus();
  Ref<Promise<>> RequestLogin();

  void OnLoginComplete(const Text& result, const Text& error);
  void OnRequestStatusComplete(const Text& result, const Text& error);
  void OnRequestUserDetailsComplete(const Text& result, const Text& error);
  void OnAccessTokenChanged(const Text& oldToken, const Text& newToken);

  // None when the answer tells who is logged in.
  Ref<const FacebookException> Take(const Text& result, const Text& error);
  void UpdateFrom(const JsonValue& result);
  void UpdateToken(const JsonValue& json);

  Ref<IFacebookUser> ReadUser(const JsonValue& json) const;
  std::string PictureOf(std::string_view userId) const;

  // May be null, and then stays so.
  const Ref<IFacebookLoginNativeBridge> bridge_;
  const std::string graphUrl_;
  Ref<IFacebookApiConfiguration> config_;
  const Ref<Promise<>> initialized_ = MakeRef<Promise<>>();
  Ref<Promise<Ref<IFacebookUser>>> me_ = MakeRef<Promise<Ref<IFacebookUser>>>();
  Ref<Promise<>> login_;   // the player is asked
  Ref<Promise<>> status_;  // the plug-in is
  // The latest user read, or null; me_ may still give an earlier one.
  Ref<IFacebookUser> user_;
  std::string token_;
  // Has a meaning only while token_ isn't empty, as a logout clears the token alone.
  DateTime tokenExpiry_;
};

}  // namespace Veltro
