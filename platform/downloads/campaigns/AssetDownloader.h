/*
 * Offers two ways to get the pictures of a delivery method, both built on download batches. One
 * keeps them in memory and asks the server each time; the other goes through a tile cache and
 * downloads only what that lacks. Either way the promise gives all pictures or fails as a whole.
 */
#pragma once

#include "platform/downloads/campaigns/ICrmAssetsDownloader.h"
#include "platform/downloads/campaigns/ICrmDownloadBatch.h"
#include "platform/downloads/campaigns/ICrmTileCache.h"

namespace Veltro {

// Into memory, each time anew. The streams stand where the writing ended.
class AssetDownloader final : public ICrmAssetsDownloader {
 public:
  explicit AssetDownloader(Ref<const ICrmDownloadBatchFactory> crmDownloadBatchFactory);

  Ref<Promise<List<Ref<Lumen::Stream>>>> Download(
      const Ref<ICrmDownloadableDeliveryMethod>& deliveryMethod) override;

 private:
  const Ref<const ICrmDownloadBatchFactory> batches_;
};

// Into files, from which the next request is served.
class AssetDownloaderFileStream final : public ICrmAssetsDownloader {
 public:
  // The cache deletes a folder of this name when it is initialized, so nothing else may be kept
  // there.
  static constexpr const char* CrmTileCacheFolderName = "crm_tile_cache";

  AssetDownloaderFileStream(Ref<const ICrmDownloadBatchFactory> crmDownloadBatchFactory,
                            Ref<ICrmTileCache> tileCache)
      : batches_(std::move(crmDownloadBatchFactory)), cache_(std::move(tileCache)) {}

  Ref<Promise<List<Ref<Lumen::Stream>>>> Download(
      const Ref<ICrmDownloadableDeliveryMethod>& deliveryMethod) override;

 private:
  const Ref<const ICrmDownloadBatchFactory> batches_;
  // Initialized by the first download that needs it, not by the constructor.
  const Ref<ICrmTileCache> cache_;
};

}  // namespace Veltro
