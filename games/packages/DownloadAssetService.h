/*
 * Declares the service that downloads package archives one at a time and lets repeated requests
 * share a running download.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/packages/IDownloadAssetService.h"

namespace Veltro::PavexWrapper {

class DownloadAssetService final : public Model, public virtual IDownloadAssetService {
 public:
  Ref<Promise<>> DownloadAsset(const Ref<IGameZipAsset>& asset) override;

 private:
  Ref<Promise<>> DownloadAssetInternal(const Ref<IGameZipAsset>& asset);
  void OnDownloadFailed(const IGameZipAsset& asset, const Failure& why);
  void LogAssetLoadFailed(const IGameZipAsset& asset, std::string_view error);

  // The package that outcome_ is about; both are null until a download has begun.
  Ref<IGameZipAsset> current_;
  Ref<Promise<>> outcome_;
};

}  // namespace Veltro::PavexWrapper
