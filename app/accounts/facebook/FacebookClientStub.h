/*
 * Gives the editor a client without a session: the getters answer inline with false or empty
 * values, and Login and Me return failed promises. It adds no state of its own.
 */
#pragma once

#include "app/accounts/facebook/UnsharingFacebookClient.h"

namespace Veltro {

// The editor's client: nobody signs in.
class FacebookClientStub final : public UnsharingFacebookClient {
 public:
  void Initialize(const Ref<IFacebookApiConfiguration>& config, Facebook::LoginTrackingMode loginTrackingMode,
                  bool stayLoggedInOnTrackingModeChange, std::string_view appId) override;
  Ref<Promise<>> Initialized() const override;
  // False even after Initialize, though the promise of Initialized() is fulfilled.
  bool IsInitialized() const override { return false; }

  Ref<Promise<>> Login() override;
  void Logout() override {}
  bool IsSignedIn() const override { return false; }
  std::string FacebookToken() const override { return {}; }

  Ref<Promise<Ref<IFacebookUser>>> Me() const override;
  Text GetProfileImageUrl() const override { return ""; }
  std::string GetProfileImageUrl(std::string_view) const override { return {}; }
};

}  // namespace Veltro
