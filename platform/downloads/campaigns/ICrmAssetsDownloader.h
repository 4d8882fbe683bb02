#pragma once

#include "contracts/campaigns/CrmDeliveryMethod.h"
#include "core/promises/Promise.h"
#include "lumen/device/Stream.h"

namespace Veltro {

// Brings the pictures of a campaign, the main one first. One that can't be had fails them all.
class ICrmAssetsDownloader {
 public:
  virtual ~ICrmAssetsDownloader() = default;

  virtual Ref<Promise<List<Ref<Lumen::Stream>>>> Download(
      const Ref<ICrmDownloadableDeliveryMethod>& deliveryMethod) = 0;
};

}  // namespace Veltro
