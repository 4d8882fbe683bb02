#pragma once

#include "core/promises/Promise.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Lumen {
class Texture;
}

namespace Veltro {

// The player's picture, from an account that she has connected.
class IUserAvatarModel : public virtual IModel {
 public:
  virtual Ref<Promise<>> PreloadAvatar() = 0;  // nothing to do where there is none

  virtual IBindableProperty<Ref<Lumen::Texture>>& UserAvatar() = 0;
  virtual Text UserAvatarUrl() const = 0;  // of the last picture that was asked for
};

}  // namespace Veltro
