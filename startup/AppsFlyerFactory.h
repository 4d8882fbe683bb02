#pragma once

#include "app/payments/IPaymentsService.h"
#include "bridges/attribution/AppsFlyerService.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

class IAppsFlyer;
struct InitData;

// Makes AppsFlyer's service, starts it with the first session that has settings for it, and tells it what the
// player buys.
class AppsFlyerFactory final : public Tracked {
 public:
  AppsFlyerFactory(const IVeltroContext& context, const Ref<IAppsFlyer>& appsFlyer);

  Ref<IAppsFlyerService> Create();

 private:
  void WhenSessionStarts(const Ref<const InitData>& session);
  void StartTrackingPayments(const Lumen::Handle<IAppsFlyerTracker>& tracker);
  void TrackPayment(IAppsFlyerTracker& tracker, const Text& productId);

  const Ref<IDataRouterService> router_;
  const Ref<IPaymentsService> payments_;
  const Ref<AppsFlyerService> service_;
};

}  // namespace Veltro
