#pragma once

#include "games/packages/pictures/ITextureDownloaderService.h"
#include "lumen/scene/Routine.h"

namespace Veltro {

class TextureDownloaderService final : public ITextureDownloaderService {
 public:
  static constexpr std::int32_t MaximumRetryCount = 6;

  // What a download can fail with, besides the error of its last request.
  static const Failure InvalidDownloadUrlException;
  static const Failure DownloadedTextureNullException;

  ~TextureDownloaderService() override { running_.Stop(); }

  bool IsDownloading() const override { return !running_.Ended(); }
  Ref<Oxbel::Types::Promises::Promise<Ref<Lumen::Texture>>> Download(const Text& url) override;
  void Dispose() override { running_.Stop(); }

 private:
  Lumen::Routine running_;
};

}  // namespace Veltro
