/*
 * Declares the model that publishes the player's experience as a bindable property and keeps the
 * platform account. Listeners hear of experience through the property, while the account has to be
 * asked for.
 */
#pragma once

#include "app/economy/IUserModel.h"
#include "app/economy/VersionGate.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class UserModel final : public Model, public virtual IUserModel {
 public:
  void Initialize() override;

  IBindableProperty<Ref<IPlayerExperience>>& UserExperience() override { return userExperience_; }
  Text PlatformAccountId() const override { return platformAccountId_; }
  void ResetUser() override;

 private:
  void OnPlayer(const Ref<IPlayer>& player);
  void OnUserChanged(const Ref<IPlayer>&);

  MutableBindableProperty<Ref<IPlayerExperience>> userExperience_;
  // The gate starts at 0, so version 1 is the first numbered one to pass.
  VersionGate experienceGate_{0};
  Text platformAccountId_;
  VersionGate platformAccountIdGate_{0};
};

}  // namespace Veltro
