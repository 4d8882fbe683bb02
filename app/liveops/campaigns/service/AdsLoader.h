#pragma once

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "bridges/ads/IIronSourceService.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// Lets a campaign that is an advert wait for one.
class AdsLoader final : public ICrmAdsLoader {
 public:
  explicit AdsLoader(Ref<IIronSourceService> adverts) : adverts_(std::move(adverts)) {}

  Ref<Promise<>> LoadInterstitial() override {
    const auto loaded = adverts_->LoadInterstitial(false);
    return loaded ? loaded : PromiseFactory::CreateFailedPromise("No interstitial can be loaded now");
  }

 private:
  const Ref<IIronSourceService> adverts_;
};

}  // namespace Veltro
