/*
 * Tests the campaign service from the router to the listener, and the pieces its factory plugs in.
 * The first test builds the service by hand around the fixture's manager; the second lets the
 * factory build it from a context with a local server, a test shop and recorded analytics; the
 * others try the advert loader and the web pages on their own. Campaigns go in through the router
 * and come out as items in ready.
 */
#include "app/liveops/campaigns/service/CrmService.h"

#include <gmock/gmock.h>

#include "app/liveops/campaigns/TestCampaigns.h"
#include "app/liveops/campaigns/service/AdsLoader.h"
#include "app/liveops/campaigns/service/CrmServiceFactory.h"
#include "app/liveops/campaigns/service/DynamicCrm.h"
#include "app/payments/TestShop.h"
#include "backend/api/TestAnalyticsEvents.h"
#include "backend/transport/PingConnectivity.h"
#include "bridges/ads/TestAdverts.h"
#include "bridges/webview/TestWebViews.h"
#include "contracts/campaigns/PromotionCrm.h"
#include "core/log/LogTargets.h"
#include "lumen/device/Screen.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "platform/context/VeltroContext.h"
#include "platform/downloads/DownloaderService.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CrmServiceTest : public CampaignsTest {
 protected:
  const Ref<DataRouterService> router = MakeRef<DataRouterService>();
};

TEST_F(CrmServiceTest, TheFirstConfigurationThatFitsOpensTheDoor) {
  CrmService service(manager, router, configuration, nullptr);
  const auto listen = [&] {
    service.Subscribe<ICrmImagePopupDeliveryMethod, ICrmCoinsTarget>(
        [this](const Ref<ICrmItem>& item) { ready.push_back(item); });
  };
  listen();
  // Published while no configuration has been accepted, so it must leave no trace; the last line
  // of the test checks that.
  router->Publish<ICrm>(Crm("early", Method("image_popup")));
  router->Publish<IConfiguration>(MakeRef<ServerConfiguration>());
  // Neither an empty configuration nor a queue limit of 0 counts as fitting, and
  // SetIsEnabled(true) cannot make up for that.
  router->Publish<IConfiguration>(SettingsWith(0));
  service.SetIsEnabled(true);
  EXPECT_FALSE(service.IsEnabled());

  // The first fitting configuration wins: the limit stays 2 although 30 follows.
  router->Publish<IConfiguration>(SettingsWith(2));
  router->Publish<IConfiguration>(SettingsWith(30));
  EXPECT_EQ(manager->Configuration().QueueLimit, 2);
  EXPECT_TRUE(service.IsEnabled());
  listen();
  router->Publish<ICrm>(Crm("gift", Method("image_popup")));
  router->Publish<ICrm>(Crm("urgent", Method("image_popup"), R"(,"priority":1)"));
  router->Publish<IPromotionCrm>(
      MakeRef<IPromotionCrm>(Crm("link", Method("image_popup"), R"(,"priority":10)")));
  // Closes three times though two items are expected, so a campaign still queued would come up and
  // break the list. Under the limit of 2, gift and link are shown and urgent, with priority 1, is
  // not.
  for (int shown = 0; shown < 3; ++shown) {
    ready.back()->Closed(CrmAction::Primary);
    Pass(1);
  }
  EXPECT_THAT(Ready(), ElementsAre("gift", "link"));
  EXPECT_THAT(ToldOf("early"), IsEmpty());
}

TEST_F(CrmServiceTest, APurchaseEndsTheSpecialOfferIfTheBackendWantsThat) {
  const Lumen::TestFolders folders;
  Server server;
  server.Serve("/sale.png", [](const ServerRequest&) { return ServerAnswer{}; });
  PingConnectivity::Instance().Scheduler = Scheduler::Instance();
  VeltroContext context;
  const auto shop = MakeRef<TestShop>();
  const auto analytics = MakeRef<TestAnalyticsEvents>();
  context.SetRootPath(folders.Root());
  context.Register<ITime>(ServiceType::Public, MakeRef<Time>());
  context.Register<IDeferredCallFactory>(ServiceType::Public, MakeRef<DeferredCallFactory>());
  context.Register<IDataRouterService>(ServiceType::Public, router);
  context.Register<IDownloaderService>(ServiceType::Public,
                                       MakeRef<DownloaderService>(Scheduler::Instance()));
  context.Register<IAnalyticsEventService>(ServiceType::Public, analytics);
  context.Register<IPaymentsService>(ServiceType::Public, shop);
  // The context has no web views, so the factory leaves the provider null.
  const auto service = CrmServiceFactory::Create(context, false);
  EXPECT_FALSE(service->DynamicCrmProvider());

  const auto settings = SettingsWith(30);
  router->Publish<IConfiguration>(settings);
  service->Subscribe<ICrmInLobbyImageSpecialOfferBannerDeliveryMethod, ICrmCatalogTarget>(
      [this](const Ref<ICrmItem>& item) { ready.push_back(item); });
  // The target is a product, yet the item arrives at the listener for catalog targets.
  router->Publish<ICrm>(Crm("sale", Format(R"({"type":"in_lobby_image_special_offer_banner","url":"{0}",
                                               "target":{"type":"product"} })",
                                           server.Url("/sale.png"))));
  Lumen::StepUntil([&] { return !ready.empty(); });
  // The flag is still off, so this purchase sends nothing more. The handlers ignore their
  // argument, which is why nullptr will do.
  shop->OnPurchasedProduct.Raise(nullptr);
  EXPECT_THAT(analytics->Sent, ElementsAre("crm_received offer_id sale"));

  settings->AutoRemoveSpecialOffer = true;
  router->Publish<IConfiguration>(settings);
  // The first purchase removes and closes the offer; the second finds none waiting and adds no
  // event.
  shop->PurchaseRecovered.Raise("coins");
  shop->PurchaseRecovered.Raise("coins");
  EXPECT_THAT(analytics->Sent,
              ElementsAre("crm_received offer_id sale", "crm_removed offer_id sale", "closed offer_id sale"));
}

TEST_F(CrmServiceTest, AnAdvertThatCanNotBeLoadedFails) {
  const auto adverts = MakeRef<TestAdverts>();
  AdsLoader loader(adverts);
  // Without a promise from the adverts the loader still returns one, already failed, rather than
  // null.
  EXPECT_EQ(loader.LoadInterstitial()->State(), PromiseState::Failed);
  adverts->Interstitial = MakeRef<Promise<>>();
  EXPECT_EQ(loader.LoadInterstitial(), adverts->Interstitial);
}

TEST_F(CrmServiceTest, APageLiesInTheMiddleOfTheScreenAndSaysWhatThePlayerWants) {
  const auto webViews = MakeRef<TestWebViews>();
  CrmIframeLoader loader(webViews);
  // An image popup is no page, so loading fails before the web views are touched.
  EXPECT_EQ(loader.Load(Crm("gift", Method("image_popup")))->State(), PromiseState::Failed);
  EXPECT_FALSE(webViews->Loaded);
  loader.Load(Crm("page", R"({"type":"dynamic_crm","url":"u","popup_scale":0.5})"));
  EXPECT_EQ(webViews->Loaded->Url, "u");
  // At scale 0.5 the page is half as wide as the screen. Centred, it leaves half the height free,
  // a quarter above and a quarter below, so on a height of 800 Y is 200.
  EXPECT_EQ(webViews->Loaded->WebViewFrame->Width, static_cast<float>(Lumen::Screen::Width()) / 2);
  EXPECT_EQ(webViews->Loaded->WebViewFrame->Y, static_cast<float>(Lumen::Screen::Height()) / 4);

  const DynamicCrmProvider provider(webViews, nullptr);
  std::vector<TextMap> accepted;
  provider.Listener->WebViewPayload.Add([&](const TextMap& payload) { accepted.push_back(payload); });
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  provider.Listener->OnMessage("CTA", {{"a", "1"}});
  provider.Listener->OnMessage("close", {});
  provider.Listener->OnMessage("other", {{"a", "1"}, {"b", "2"}});
  EXPECT_EQ(accepted.size(), 1);
  EXPECT_EQ(webViews->Closings, 1);
  // Only the unknown verb is logged; the other two are acted on instead.
  EXPECT_THAT(log, ElementsAre(HasSubstr("path:other payload:a=1;b=2")));
}

}  // namespace
}  // namespace Veltro
