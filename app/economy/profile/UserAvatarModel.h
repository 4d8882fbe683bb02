/*
 * Declares the model that holds the player's avatar as a texture to bind to and as the address it
 * came from. Both are empty until a picture is found, and the address is known before the texture
 * is.
 */
#pragma once

#include "app/economy/IUserAvatarModel.h"
#include "framework/mvp/Model.h"
#include "games/packages/pictures/TextureDownloaderService.h"

namespace Veltro {

struct Player;

class UserAvatarModel final : public Model, public virtual IUserAvatarModel {
 public:
  // The size asked for when the picture's address is requested.
  static constexpr std::int32_t PreferredUserAvatarWidth = 128;
  static constexpr std::int32_t PreferredUserAvatarHeight = 128;

  void Initialize() override;
  // Disposes of the downloader only; the address and the texture stay as they are.
  void Reset() override { textureDownloader_.Dispose(); }

  Ref<Promise<>> PreloadAvatar() override;
  IBindableProperty<Ref<Lumen::Texture>>& UserAvatar() override { return userAvatar_; }
  Text UserAvatarUrl() const override { return userAvatarUrl_; }

 private:
  Ref<Promise<>> LoadAvatar();  // of the account that is connected
  void OnUserChanged(const Ref<const Player>&);

  MutableBindableProperty<Ref<Lumen::Texture>> userAvatar_;
  TextureDownloaderService textureDownloader_;
  Text userAvatarUrl_;
};

}  // namespace Veltro
