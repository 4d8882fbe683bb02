#pragma once

#include "app/economy/IUserAvatarModel.h"
#include "core/promises/PromiseFactory.h"
#include "framework/mvp/Model.h"

namespace Veltro {

// No account is connected yet that would have a picture.
class UserAvatarModel final : public Model, public virtual IUserAvatarModel {
 public:
  Ref<Promise<>> PreloadAvatar() override { return PromiseFactory::CreateFulfilledPromise(); }
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar() override { return avatar_; }

 private:
  MutableBindableProperty<Ref<Lumen::Texture>> avatar_;
};

}  // namespace Veltro
