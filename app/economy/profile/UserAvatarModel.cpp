/*
 * Fetches the picture of the connected social account and shows it through a bindable property.
 * PreloadAvatar waits for the list of accounts and then hands over to LoadAvatar, which asks for
 * the address and downloads it. A change of user clears both address and picture.
 */
#include "app/economy/profile/UserAvatarModel.h"

#include "app/accounts/signin/ISocialSignInModel.h"
#include "backend/routing/SamePlayer.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void UserAvatarModel::Initialize() {
  VeltroContext()->User()->UserChanged.Add(this, &UserAvatarModel::OnUserChanged);
}

void UserAvatarModel::OnUserChanged(const Ref<IPlayer>&) {
  userAvatarUrl_.reset();
  userAvatar_.SetValue(nullptr);
}

Ref<Promise<>> UserAvatarModel::PreloadAvatar() {
  const auto outcome = MakeRef<Promise<>>();
  // The list may arrive later, so the caller gets a promise of its own now, which then follows the
  // load.
  Get<ISocialSignInModel>()->Listed()->Then(this, [this, outcome] { Follow(LoadAvatar(), outcome); });
  return outcome;
}

Ref<Promise<>> UserAvatarModel::LoadAvatar() {
  const auto accounts = Get<ISocialSignInModel>();
  if (!accounts->IsAnyAccountConnected()) return PromiseFactory::CreateFulfilledPromise();
  userAvatarUrl_ = accounts->GetFacebookPicture(PreferredUserAvatarWidth, PreferredUserAvatarHeight);
  // No picture counts as success, whether the address is null or empty.
  if (userAvatarUrl_.value_or("").empty()) return PromiseFactory::CreateFulfilledPromise();

  const Ref<Promise<Ref<Lumen::Texture>>> picture = textureDownloader_.Download(userAvatarUrl_);
  const auto show = [this](const Ref<Lumen::Texture>& texture) { userAvatar_.SetValue(texture); };
  // The user may change during the download, after OnUserChanged has cleared the avatar, hence the
  // guard around show.
  picture->Then(this, WhileSamePlayer(VeltroContext()->User(), show))->Fail(this, [this](const Failure& why) {
    Log::Warn(this, "Failed to load user avatar with exception: {0}", why);
  });
  return OutcomeOf(picture);
}

}  // namespace Veltro
