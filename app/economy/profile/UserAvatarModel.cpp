#include "app/economy/profile/UserAvatarModel.h"

#include "app/accounts/signin/ISocialSignInModel.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

Ref<Promise<>> UserAvatarModel::PreloadAvatar() {
  const auto accounts = Get<ISocialSignInModel>();
  if (!accounts->IsAnyAccountConnected()) return PromiseFactory::CreateFulfilledPromise();
  userAvatarUrl_ = accounts->GetFacebookPicture(PreferredUserAvatarWidth, PreferredUserAvatarHeight);
  if (userAvatarUrl_.value_or("").empty()) return PromiseFactory::CreateFulfilledPromise();

  const Ref<Promise<Ref<Lumen::Texture>>> picture = textureDownloader_.Download(userAvatarUrl_);
  picture->Then(this, [this](const Ref<Lumen::Texture>& texture) { userAvatar_.SetValue(texture); })
      ->Fail(this, [this](const Failure& why) {
        Log::Warn(this, "Failed to load user avatar with exception: {0}", why);
      });
  return OutcomeOf(picture);
}

}  // namespace Veltro
