#pragma once

#include "app/liveops/campaigns/ICrmItem.h"
#include "core/threads/IDeferredCall.h"
#include "platform/downloads/campaigns/ICrmAssetsDownloader.h"

namespace Veltro {

// Tells what becomes of campaigns.
class ICrmActionLogger {
 public:
  virtual ~ICrmActionLogger() = default;

  // What the player does goes to the backend, with the token of the campaign's target.
  virtual Ref<Promise<Ref<ICrmActionLoggedData>>> Log(const Text& eventName, const Text& offerId,
                                                      const Ref<TextMap>& details, const Text& token) = 0;
  virtual Ref<Promise<>> LogEvent(const Text& eventName, const Text& offerId) = 0;
};

class ICrmAdsLoader {
 public:
  virtual ~ICrmAdsLoader() = default;
  virtual Ref<Promise<>> LoadInterstitial() = 0;  // done once there is an advert to show
};

class ICrmIframeLoader {
 public:
  virtual ~ICrmIframeLoader() = default;
  virtual Ref<Promise<>> Load(const Ref<ICrm>& crm) = 0;
};

namespace Campaigns {

// What the campaigns of this app work with. Only the timer has to be there.
struct CrmConfiguration {
  std::int32_t Interval = 1;     // seconds between one popup and the next
  std::int32_t QueueLimit = 30;  // popups that can wait
  bool IsEnabled = true;
  std::optional<std::int32_t> AvailableFor;  // seconds in which a campaign that is due can still be shown

  Ref<ICrmAssetsDownloader> AssetDownloader;
  Ref<ICrmAssetsDownloader> AssetDownloaderFileStream;  // for tiles; without it the other one brings them
  Ref<ICrmAdsLoader> AdsLoader;
  Ref<ICrmIframeLoader> IframeLoader;
  Ref<ICrmActionLogger> ActionLogger;
  Ref<IDeferredCallFactory> DeferredCall;
};

}  // namespace Campaigns
}  // namespace Veltro
