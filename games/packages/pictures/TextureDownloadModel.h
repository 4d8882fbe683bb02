/*
 * Declares the model that shares pictures by address. Its map holds the live ones, and each
 * picture's own event takes it out again.
 */
#pragma once

#include <map>

#include "framework/mvp/Model.h"
#include "games/packages/pictures/CachedTexture.h"

namespace Veltro {

namespace Downloader {
class IDownloader;
}

class TextureDownloadModel final : public Model, public virtual ITextureDownloadModel {
 public:
  explicit TextureDownloadModel(Ref<Downloader::IDownloader> downloader)
      : downloader_(std::move(downloader)) {}

  bool HasDownloadedTexture(const std::string& url) const override;
  Ref<ICachedTexture> GetTexture(const std::string& url) override;

 private:
  Ref<Promise<Ref<Lumen::Texture>>> LoadFromCacheOrDownload(const std::string& url) const;
  // The address belongs to the picture that is erased, which lives on because the one who raises
  // the event still holds it.
  void CachedTextureDestroyed(const Ref<CachedTexture>& texture) { cachedTextures_.erase(texture->Url()); }

  const Ref<Downloader::IDownloader> downloader_;
  std::map<std::string, Ref<CachedTexture>> cachedTextures_;  // by address
};

}  // namespace Veltro
