/*
 * Wires the campaign service out of what the platform context offers. The manager and the download
 * batches come first, then the tools are filled in, and last the service is made with all of them
 * and the router. Web views and payments are optional: without the first there is no page loader
 * or provider, without the second no purchase ends a special offer. The handlers left on events
 * hold references that keep the manager and the offer removal alive after Create has returned.
 */
#include "app/liveops/campaigns/service/CrmServiceFactory.h"

#include "app/liveops/campaigns/CrmManager.h"
#include "app/liveops/campaigns/CrmOfferConsumerExtension.h"
#include "app/liveops/campaigns/service/AdsLoader.h"
#include "app/liveops/campaigns/service/CrmCache.h"
#include "app/liveops/campaigns/service/CrmService.h"
#include "app/liveops/campaigns/service/DynamicCrm.h"
#include "app/payments/IPaymentsService.h"
#include "contracts/campaigns/CrmTarget.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/Log.h"
#include "platform/context/IInternalContext.h"
#include "platform/device/facts/DeviceOwner.h"
#include "platform/downloads/IDownloaderService.h"
#include "platform/downloads/campaigns/AssetDownloader.h"
#include "platform/downloads/campaigns/CrmDownloadBatch.h"
#include "platform/downloads/campaigns/CrmTileCache.h"
#include "platform/files/File.h"

namespace Veltro {
namespace {

// Ends the special offer in the lobby once the player has bought something.
class SpecialOfferRemoval final : public Tracked {
 public:
  SpecialOfferRemoval(ICrmManager& campaigns, IDataRouterService& router) {
    // Each call covers one pair of delivery and target, so a further kind of target needs its own
    // line here.
    WaitFor<ICrmShopTarget>(campaigns);
    WaitFor<ICrmProductTarget>(campaigns);
    WaitFor<ICrmCatalogTarget>(campaigns);
    router.Subscribe<IConfiguration>(this, [this](const Ref<IConfiguration>& configuration) {
      // The latest configuration counts, so the backend can switch this on or off while the game
      // runs. Until one arrives, isOn_ is false and purchases end nothing.
      isOn_ = configuration->AutoRemoveSpecialOffer;
    });
  }

  void WhenPurchased() {
    if (isOn_) offers_.ConsumeOffer(Banner);
  }

 private:
  static constexpr auto Banner = CrmDeliveryType::InLobbyImageSpecialOfferBanner;

  template <class TTarget>
  void WaitFor(ICrmManager& campaigns) {
    using Delivery = ICrmInLobbyImageSpecialOfferBannerDeliveryMethod;
    campaigns.AddListener(CrmMoment::HandedOver, {typeid(Delivery), typeid(TTarget)},
                          {this, [this](const Ref<ICrmItem>& item) { offers_.WaitForConsumption(item); }});
    // A banner that goes for another reason must not stay waiting, or the next purchase would
    // consume an offer that is no longer there.
    campaigns.SubscribeToRemoving<Delivery, TTarget>(
        this, [this](const Ref<ICrmItem>&) { offers_.CancelWaiting(Banner); });
  }

  CrmOfferConsumerExtension offers_;
  bool isOn_ = false;
};

}  // namespace

Ref<ICrmAdsLoader> CrmAdsLoaderFactory::Create(const IInternalContext& context) {
  const auto adverts = context.IronSource();
  return adverts ? MakeRef<AdsLoader>(adverts) : nullptr;
}

Ref<ICrmService> CrmServiceFactory::Create(const IInternalContext& context, bool keepsTilesInFiles) {
  const auto files = MakeRef<FileFactory>();
  const auto manager =
      MakeRef<CrmManager>(context.Get<ITime>(), MakeRef<CrmCache>(*files, context.RootPath()));
  // Both asset downloaders below share these batches, and with them the limit of 5 retries and the
  // timeout of 20 seconds.
  const auto batches =
      MakeRef<CrmDownloadBatchFactory>(context.Downloader(), MakeRef<MaxRetriesStrategy>(5),
                                       MakeRef<RequestTimeoutPolicy>(TimeSpan::FromSeconds(20)));

  Campaigns::CrmConfiguration tools;
  tools.AssetDownloader = MakeRef<AssetDownloader>(batches);
  if (keepsTilesInFiles) {
    tools.AssetDownloaderFileStream = MakeRef<AssetDownloaderFileStream>(
        batches, MakeRef<CrmTileCache>(files, MakeRef<CrmTileSystemDirectoryWrapper>()));
  }
  Log::Debug("CrmServiceFactory", "CRM tile caching strategies, {0}", keepsTilesInFiles ? "File" : "Memory");
  tools.AdsLoader = context.Get<ICrmAdsLoader>();
  tools.ActionLogger = MakeRef<CrmActionLogger>(context.AnalyticsEvents());
  tools.DeferredCall = context.Get<IDeferredCallFactory>();
  Ref<IDynamicCrmProvider> pages;
  if (context.Has<IWebViewService>()) {
    tools.IframeLoader = MakeRef<CrmIframeLoader>(context.WebViews());
    pages = MakeRef<DynamicCrmProvider>(context.WebViews(), MakeRef<CrmWebViewFrameFactory>());
  }

  // The service takes the tools by value, so a tool set after this line would not reach it.
  const auto service = MakeRef<CrmService>(manager, context.Router(), tools, pages);
  // Empties the manager when the device changes hands. The handler is filed under the service but
  // holds the manager itself.
  DeviceOwner::Changed.Add(service.Get(), [manager](const auto&...) { manager->Clear(); });
  if (const auto payments = context.Get<IPaymentsService>()) {
    // Lives as long as somebody can buy.
    const auto removal = MakeRef<SpecialOfferRemoval>(*manager, *context.Router());
    payments->OnPurchasedProduct.Add([removal](const Ref<IPaymentResult>&) { removal->WhenPurchased(); });
    payments->PurchaseRecovered.Add([removal](const Text&) { removal->WhenPurchased(); });
  }
  return service;
}

}  // namespace Veltro
