#pragma once

#include "app/liveops/campaigns/CrmConfiguration.h"
#include "bridges/ads/IIronSourceService.h"
#include "core/promises/PromiseFactory.h"

namespace Veltro {

// Lets a campaign that is an advert wait for one.
class AdsLoader final : public ICrmAdsLoader {
 public:
  explicit AdsLoader(Ref<IIronSourceService> adverts) : adverts_(std::move(adverts)) {}

  // One that is there may have been loaded for a campaign that has gone since, and would block all others.
  Ref<Promise<>> LoadInterstitial() override {
    const auto loaded = adverts_->LoadInterstitial(adverts_->IsInterstitialAvailable());
    return loaded ? loaded : PromiseFactory::CreateFailedPromise("No interstitial can be loaded now");
  }

 private:
  const Ref<IIronSourceService> adverts_;
};

}  // namespace Veltro
