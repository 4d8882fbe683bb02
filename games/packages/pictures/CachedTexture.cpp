/*
 * Holds one shared picture together with its download and the listeners that wait for it. A
 * finished download stores the texture and tells the listeners; the release that brings the count
 * to zero destroys the texture and tells the owner.
 */
#include "games/packages/pictures/CachedTexture.h"

namespace Veltro {

void CachedTexture::SetDownload(Ref<Promise<Ref<Lumen::Texture>>> download) {
  download_ = std::move(download);
  // A picture from the cache folder comes in a promise that is already fulfilled, so texture_ is
  // then set before this returns.
  download_->Then(this, &CachedTexture::WhenDownloaded);
}

void CachedTexture::WhenDownloaded(const Ref<Lumen::Texture>& texture) {
  texture_ = texture;
  downloadCompleted_.Raise(texture);
}

void CachedTexture::Release() {
  if (--referenceCount_ <= 0) DestroyTexture();
}

void CachedTexture::DestroyTexture() {
  if (download_->State() == PromiseState::Pending) return;
  const auto self = Ref<CachedTexture>(shared_from_this());  // listeners let go of it
  downloadCompleted_.RemoveAll();
  if (texture_) texture_->Destroy();
  TextureDestroyed.Raise(self);
  TextureDestroyed.RemoveAll();
}

void CachedTexture::AddTextureLoadedCallback(const Listener<Ref<Lumen::Texture>>& callback) {
  downloadCompleted_.Add(callback);
  const auto texture = texture_;  // the callback may release all that is here
  if (texture && !texture->Destroyed()) callback(texture);
}

void CachedTexture::RemoveTextureLoadedCallback(const Listener<Ref<Lumen::Texture>>& callback) {
  downloadCompleted_.Remove(callback);
}

}  // namespace Veltro
