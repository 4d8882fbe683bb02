/*
 * Links the AppsFlyer service to the rest of the app: Create subscribes to session starts, the
 * first session with whole settings initialises the service, and the tracker that the service
 * hands back is hooked to the shop's events. Create returns the service before it is initialised,
 * so its users may hold it for some time before a session starts it.
 */
#include "startup/AppsFlyerFactory.h"

#include "backend/routing/DataRouterService.h"
#include "bridges/attribution/AppsFlyerTrackers.h"
#include "contracts/player/Player.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"

namespace Veltro {

AppsFlyerFactory::AppsFlyerFactory(const IVeltroContext& context, const Ref<IAppsFlyer>& appsFlyer)
    : router_(context.Router()),
      payments_(context.Payments()),
      service_(MakeRef<AppsFlyerService>(
          MakeRef<AppsFlyerTrackerFactory>(appsFlyer),
          [this](const auto& tracker) { StartTrackingPayments(tracker); }, context.Ebrix(), context.Router(),
          context.User(), context.Notifications())) {}

Ref<IAppsFlyerService> AppsFlyerFactory::Create() {
  router_->Subscribe<IInitData>(this, &AppsFlyerFactory::WhenSessionStarts);
  return service_;
}

void AppsFlyerFactory::WhenSessionStarts(const Ref<IInitData>& session) {
  const auto& settings = session->Settings->AppsFlyer;
  const bool hasKey = !settings->DeveloperKey.value_or("").empty();
  const bool hasAppId = !settings->AppId.value_or("").empty();
  // Only whether they are there goes to the log, not the key itself.
  Log::Info(this, "Appsflyer settings: with key {0}, with app id {1}", hasKey, hasAppId);
  // Incomplete settings keep the subscription, so a later session can still start the service: key
  // "k1" without an app id is passed over, "k2" with one is taken.
  if (!hasKey || !hasAppId) return;
  // From here on no further session initialises the service again.
  router_->Unsubscribe<IInitData>(this, &AppsFlyerFactory::WhenSessionStarts);
  service_->Initialise(session->User->PlatformAccountId, settings);
}

void AppsFlyerFactory::StartTrackingPayments(const Lumen::Handle<IAppsFlyerTracker>& tracker) {
  if (!payments_) return;
  // The code is read when the event comes, not when the handler is added.
  payments_->StoreReader()->CurrencyCodeUpdated.Add(
      this, [this, tracker] { tracker->SetCurrencyCode(payments_->StoreReader()->CurrencyCode()); });
  payments_->OnPurchasedProduct.Add(this, [this, tracker](const Ref<IPaymentResult>& bought) {
    TrackPayment(*tracker, bought->ProductId);
  });
}

void AppsFlyerFactory::TrackPayment(IAppsFlyerTracker& tracker, const Text& productId) {
  Log::Info(this, "Track payment");
  const auto product = payments_->StoreReader()->GetProduct(productId);
  if (!product || !product->Price) {
    return Log::Warn(this, "Product not found for id {0}. Will not track to Apps Flyer", productId);
  }
  tracker.TrackPayment(product->Price->Currency.value_or(""), ToText(product->Price->Amount), 1);
}

}  // namespace Veltro
