/*
 * A base for Facebook clients that don't share. It settles the calls for which a fixed answer will
 * do, and keeps the tracking mode as its only state. Initialize, Login, Logout, IsSignedIn, the
 * token and the profile stay pure virtual, so a derived class has to supply them before it can be
 * made.
 */
#pragma once

#include "app/accounts/facebook/IFacebookClient.h"

namespace Veltro {

// What is to be shared reaches nobody, and no friends are known.
class UnsharingFacebookClient : public IFacebookClient {
 public:
  bool IsBusy() const override { return false; }
  Facebook::LoginTrackingMode LoginTrackingMode() const override { return loginTrackingMode_; }
  // Only remembers the mode for the getter. A derived class that must act on a change has to
  // override this.
  void SetLoginTrackingMode(Facebook::LoginTrackingMode mode) override { loginTrackingMode_ = mode; }
  void ResetDriver() override {}
  bool WasSessionInvalidated() const override { return false; }
  List<std::string> GetPermissions() const override { return EmptyList(); }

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
