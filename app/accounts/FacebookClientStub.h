/*
 * Lets the game run without a Facebook session: state queries answer inline that nobody is signed
 * in, and requests return promises that are settled at once. The only state is the tracking mode,
 * which the setter stores and the getter returns.
 */
#pragma once

#include "app/accounts/IFacebookClient.h"

namespace Veltro {

// The editor's client: nobody signs in, and what is shared reaches nobody.
class FacebookClientStub final : public IFacebookClient {
 public:
  // The arguments are ignored, the mode among them: after Initialize with Limited,
  // LoginTrackingMode() still gives Enabled unless the setter was called.
  void Initialize(const Ref<IFacebookApiConfiguration>& config, Facebook::LoginTrackingMode loginTrackingMode,
                  bool stayLoggedInOnTrackingModeChange, std::string_view appId) override;
  Ref<Promise<>> Initialized() const override;
  // Stays false after Initialize, although the promise of Initialized() is fulfilled. Who waits
  // for the promise goes on; who checks this flag finds no client to use.
  bool IsInitialized() const override { return false; }
  bool IsBusy() const override { return false; }

  Facebook::LoginTrackingMode LoginTrackingMode() const override { return loginTrackingMode_; }
  void SetLoginTrackingMode(Facebook::LoginTrackingMode mode) override { loginTrackingMode_ = mode; }

  Ref<Promise<>> Login() override;
  void Logout() override {}
  void ResetDriver() override {}
  bool IsSignedIn() const override { return false; }
  bool WasSessionInvalidated() const override { return false; }
  std::string FacebookToken() const override { return {}; }
  List<std::string> GetPermissions() const override { return MakeList<std::string>({}); }

  Ref<Promise<Ref<IFacebookUser>>> Me() const override;
  // Present but empty, so a test for none alone doesn't catch it.
  Text GetProfileImageUrl() const override { return ""; }
  std::string GetProfileImageUrl(std::string_view) const override { return {}; }
  Ref<Promise<List<FacebookFriend>>> GetFriends() override;

  Ref<Promise<std::string>> GetAppLink() override;
  Ref<Promise<std::string>> ShowFacebookShareDialog(std::string_view url, std::string_view title,
                                                    std::string_view description,
                                                    std::string_view photoUrl) override;
  Ref<Promise<>> ShowAppInvite(std::string_view appLink, std::string_view imageUrl) override;
  Ref<Promise<>> PostAppScore(std::int32_t score) override;
  Ref<Promise<>> PostImage(std::string_view title, std::string_view image) override;

 private:
  Facebook::LoginTrackingMode loginTrackingMode_ = Facebook::LoginTrackingMode::Enabled;
};

}  // namespace Veltro
