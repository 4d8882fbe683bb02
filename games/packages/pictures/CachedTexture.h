/*
 * Declares the shared picture that the download model hands out. The model gives it a download and
 * listens for its end, while holders see the ICachedTexture side alone.
 */
#pragma once

#include <memory>

#include "core/promises/Promise.h"
#include "games/packages/pictures/ITextureDownloadModel.h"

namespace Veltro {

class CachedTexture final : public Tracked,
                            public ICachedTexture,
                            public std::enable_shared_from_this<CachedTexture> {
 public:
  Event<Ref<CachedTexture>> TextureDestroyed;

  explicit CachedTexture(std::string url) : url_(std::move(url)) {}

  const Ref<Lumen::Texture>& Texture() const override { return texture_; }
  const std::string& Url() const override { return url_; }
  void Retain() override { ++referenceCount_; }
  void Release() override;
  void AddTextureLoadedCallback(const Listener<Ref<Lumen::Texture>>& callback) override;
  void RemoveTextureLoadedCallback(const Listener<Ref<Lumen::Texture>>& callback) override;

  // Needs SetDownload first, since download_ starts out empty and is read unchecked, here and on
  // the last release.
  bool DownloadFailed() const { return download_->State() == PromiseState::Failed; }
  void SetDownload(Ref<Promise<Ref<Lumen::Texture>>> download);

 private:
  void WhenDownloaded(const Ref<Lumen::Texture>& texture);
  void DestroyTexture();

  const std::string url_;
  Ref<Lumen::Texture> texture_;
  // Starts at zero, because getting the picture doesn't count as holding it: each holder calls
  // Retain itself.
  std::int32_t referenceCount_ = 0;
  Ref<Promise<Ref<Lumen::Texture>>> download_;
  Event<Ref<Lumen::Texture>> downloadCompleted_;
};

}  // namespace Veltro
