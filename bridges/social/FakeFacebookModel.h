#pragma once

#include "bridges/social/IFacebookModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// Signs in the same person each time, at once and without a network.
class FakeFacebookModel final : public Model, public virtual IFacebookModel {
 public:
  // The first constant is what InitializeFacebook stores as the earlier login; the second is what
  // the promise of Login delivers.
  static constexpr bool SimulateHasExistingToken = false;
  static constexpr bool SimulateAccountMerge = false;

  explicit FakeFacebookModel(std::string profileImageUrl) : profileImageUrl_(std::move(profileImageUrl)) {}

  void Initialize() override;

  bool HasLoggedInBefore() const override { return hasLoggedInBefore_; }
  // Like the other setters, it changes one flag only: it raises no event and leaves the user
  // alone.
  void SetHasLoggedInBefore(bool value) { hasLoggedInBefore_ = value; }
  bool IsLoggedIn() const override { return isLoggedIn_; }
  void SetIsLoggedIn(bool value) { isLoggedIn_ = value; }
  bool IsLogoutSupported() const override { return isLogoutSupported_; }
  void SetIsLogoutSupported(bool value) { isLogoutSupported_ = value; }
  // Login doesn't touch this flag, so it changes only through the setter.
  bool IsAttemptingLogin() const override { return isAttemptingLogin_; }
  void SetIsAttemptingLogin(bool value) { isAttemptingLogin_ = value; }

  // Both stay after a logout.
  IBindableProperty<Ref<IFacebookUser>>& User() override { return user_; }
  IBindableProperty<Ref<Lumen::Texture>>& UserImage() override { return userImage_; }

  Ref<Promise<>> InitializeFacebook() override;
  Ref<Promise<bool>> Login() override;
  Ref<Promise<>> LogoutCurrentUser() override;
  // Succeeds without asking anyone; before the first Login the user is still null.
  void RefreshUser() override { UpdateSucceeded.Raise(); }
  void Logout() override { hasLoggedInBefore_ = isLoggedIn_ = false; }
  void ShareToWall(const Ref<IFacebookPost>& post) override;

 private:
  const std::string profileImageUrl_;
  bool hasLoggedInBefore_ = false;
  bool isLoggedIn_ = false;
  bool isLogoutSupported_ = false;
  bool isAttemptingLogin_ = false;
  MutableBindableProperty<Ref<IFacebookUser>> user_;
  MutableBindableProperty<Ref<Lumen::Texture>> userImage_;
};

}  // namespace Veltro
