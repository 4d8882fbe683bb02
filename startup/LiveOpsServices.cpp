/*
 * Registers the services for campaigns, live events and web views in the VeltroContext. Each Row
 * pairs a place from ServiceOrder with a function that receives the context. A service whose
 * feature is switched off isn't registered here at all, so whoever looks it up has to reckon with
 * its absence. The lifecycle comes from the context, too, and must be there before the rows that
 * ask for it run.
 */
#include "app/liveops/campaigns/service/CrmServiceFactory.h"
#include "app/liveops/events/LiveOpsFactory.h"
#include "app/liveops/events/LiveOpsService.h"
#include "base/Rows.h"
#include "bridges/webview/WebViewFactory.h"
#include "bridges/webview/WebViewService.h"
#include "core/threads/LumenHelper.h"
#include "platform/context/VeltroContext.h"
#include "platform/context/VeltroFeatures.h"
#include "startup/Order.h"

namespace Veltro {
namespace {

const Row<VeltroContext> campaignAdverts(ServiceOrder::CampaignAdverts, [](VeltroContext& context) {
  // The factory may give nothing, and then no loader is registered.
  if (const auto loader = CrmAdsLoaderFactory::Create(context)) {
    context.Register<ICrmAdsLoader>(ServiceType::Internal, loader);
  }
});

const Row<VeltroContext> webViews(ServiceOrder::WebViews, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().WebViewPlugin3) return;
  context.Register<IWebViewService>(
      ServiceType::Public,
      MakeRef<WebViewService>(MakeRef<WebViewFactory>(), context.Get<Infrastructure::ILumenLifecycle>(),
                              context.NetworkReachability(), context.DeferredCallFactory()));
});

const Row<VeltroContext> liveEvents(ServiceOrder::LiveOps, [](VeltroContext& context) {
  if (!VeltroFeatures::Instance().LiveOps) return;
  const auto service = LiveOpsFactory::Create(context, context.Get<Infrastructure::ILumenLifecycle>());
  // The plain pointer serves as key and capture, so the callback doesn't keep the service alive.
  // Every level but None counts as debugging: Warn sets the websocket to Debug, None sets it to
  // Info.
  context.LogLevelSet.Add(service.Get(), [service = service.Get()](LogLevel level) {
    const bool isDebug = level != LogLevel::None;
    service->SetWebsocketLogLevel(isDebug ? Websocket::LogLevel::Debug : Websocket::LogLevel::Info);
    service->SetIsDebug(isDebug);
  });
  context.Register<ILiveOpsService>(ServiceType::Public, service);
});

const Row<VeltroContext> campaigns(ServiceOrder::Campaigns, [](VeltroContext& context) {
  const auto& features = VeltroFeatures::Instance();
  if (!features.Crms) return;
  context.Register<ICrmService>(ServiceType::Public,
                                CrmServiceFactory::Create(context, features.CrmTileFileCaching));
});

}  // namespace
}  // namespace Veltro
