/*
 * Stands in for a profile service with one fixed profile, made together with the model. Asking for
 * it directly or through a promise gives the same object, and the promises are already fulfilled
 * when they are returned.
 */
#pragma once

#include "app/economy/IProfileModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// The player has the same name for everybody yet.
class ProfileModel final : public Model, public virtual IProfileModel {
 public:
  Ref<Promise<>> InitProfile() override { return PromiseFactory::CreateFulfilledPromise(); }

  // There is no library, so callers get null.
  Ref<Veltro::PlayerAvatarLibrary> PlayerAvatarLibrary() const override { return nullptr; }
  Ref<PlayerProfileClient::IPlayerProfile> ProfileInfo() const override { return profile_; }
  Ref<Promise<Ref<PlayerProfileClient::IPlayerProfile>>> RetrieveProfile() override {
    return PromiseFactory::CreateFulfilledPromise(profile_);
  }

 private:
  const Ref<PlayerProfileClient::IPlayerProfile> profile_ =
      MakeRef<PlayerProfileClient::IPlayerProfile>(PlayerProfileClient::PlayerProfile{.Name = "You"});
};

}  // namespace Veltro
