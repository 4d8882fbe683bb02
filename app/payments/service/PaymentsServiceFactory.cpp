/*
 * Builds the payments service and ties it to the rest of the app with listeners that go on working
 * after the call. The store is made inside the service's constructor call, and TellAnalytics
 * attaches to its events there, before the service gets hold of it. Afterwards FollowExperiment,
 * the host and the token are subscribed with the service as owner, so these steps need the
 * finished service and come last.
 */
#include "app/payments/service/PaymentsServiceFactory.h"

#include "app/payments/service/AppStoreLogger.h"
#include "app/payments/service/ReceiptVerifier.h"
#include "app/payments/store/Tell.h"
#include "backend/api/IAnalyticsEventService.h"
#include "backend/api/IEbrixService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "contracts/configuration/ABTestExtensions.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/VeltroSingleton.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace {

// Pairs each event that carries one product id with its name in the analytics, so that one loop
// can subscribe to them through member pointers.
constexpr std::pair<Event<Text> IAppStore::*, const char*> PurchaseEvents[] = {
    {&IAppStore::PaymentDeferred, "payment_deferred"},   {&IAppStore::PaymentComplete, "payment_completed"},
    {&IAppStore::PaymentCancelled, "payment_cancelled"}, {&IAppStore::PaymentPending, "payment_pending"},
    {&IAppStore::PaymentFailed, "payment_failed"},       {&IAppStore::PaymentStarted, "payment_started"}};

constexpr std::pair<Event<std::int32_t, std::int32_t, std::int32_t> IAppStore::*, const char*>
    ResumptionEvents[] = {{&IAppStore::ResumptionCompleted, "resumption_completed"},
                          {&IAppStore::ResumptionFailed, "resumption_failed"}};

void TellAnalytics(IAppStore& store, const Ref<IAnalyticsEventService>& analytics) {
  // The lambda holds its own reference to the analytics, and each listener holds a copy of the
  // lambda, so nothing here points back into this call.
  const auto send = [analytics](const char* name, const char* itemType, const Text& itemId) {
    Guarded([&] { analytics->SendAnalyticsEvent(name, itemType, itemId); });
  };
  for (const auto& [event, name] : PurchaseEvents) {
    (store.*event).Add([send, name](const Text& productId) { send(name, "product", productId); });
  }
  // This event brings a list, which is sent as one text: two ids "a" and "b" become "[a, b]". A
  // null id stands as an empty text, and the list itself must not be null.
  store.PaymentRecovered.Add([send](const List<Text>& productIds) {
    std::vector<std::string> ids;
    for (const Text& id : *productIds) ids.push_back(id.value_or(""));
    send("payment_recovered", "product", "[" + Join(ids, ", ") + "]");
  });
  for (const auto& [event, name] : ResumptionEvents) {
    (store.*event).Add([send, name](std::int32_t open, std::int32_t closed, std::int32_t left) {
      // Doubled braces come out of Format as single ones. With 3 open, 2 closed and 1 left, the
      // text reads { "numOpen" : 3, "numClose" : 2, "invalidCount" : 1 }.
      send(name, "payment_resumption",
           Format("{{ \"numOpen\" : {0}, \"numClose\" : {1}, \"invalidCount\" : {2} }}", open, closed, left));
    });
  }
}

// While an experiment is on, the monitoring hears of unfinished transactions.
void FollowExperiment(const Ref<IDataRouterService>& router, Tracked* owner,
                      const Ref<INewRelicService>& monitoring) {
  constexpr const char* experiment = "lumen_iap_experiment";
  const Listener<Text> tell(owner, [monitoring, experiment](const Text& transactions) {
    monitoring->RecordEvent(experiment, {{"unfinished_transactions", transactions}});
  });
  // The lambda is mutable because it keeps the reporter from one publication to the next:
  // switching off needs the one that was switched on. Until the experiment has been on once there
  // is no reporter, and the listener returns early.
  router->Subscribe<Sequence<IAbTest>>(
      owner, [=, reporter = Lumen::Handle<TransactionReporter>()](const List<Ref<IAbTest>>& tests) mutable {
        const auto test = ABTestExtensions::Get(tests, experiment);
        const bool isOn = test && ToLower(test->Value.value_or("")) == "on";
        if (isOn) reporter = VeltroSingleton::GetMonoBehaviourSingletonObject<TransactionReporter>(true);
        if (!reporter) return;
        // Removed before it is added, so that two publications of "on" in a row leave one listener
        // and not two.
        reporter->UnfinishedTransactions.Remove(tell);
        if (!isOn) return reporter->StopReporting();
        reporter->UnfinishedTransactions.Add(tell);
        reporter->StartReporting();
      });
}

}  // namespace

Ref<PaymentsService> PaymentsServiceFactory::Create(const IVeltroContext& context,
                                                    const Ref<IIntentsApi>& intents,
                                                    const IAppStoreFactory& stores) {
  const auto app = context.App();
  const auto verifier =
      MakeRef<ReceiptVerifier>(context.Ebrix(), app->Platform(), MakeRef<DeferredCallFactory>());
  // The lambda captures the context and the stores by reference, so it may be called only while
  // Create runs.
  const auto service = MakeRef<PaymentsService>(
      context.Ebrix(), context.Router(), context.AnalyticsEvents(), context.FileManager(), intents, verifier,
      [&](const Lumen::Handle<IReceiptVerifier>& owner) {
        const auto store = stores.Create(app->Platform(), owner, MakeRef<AppStoreLogger>(context.NewRelic()));
        TellAnalytics(*store, context.AnalyticsEvents());  // they hear of everything first
        return store;
      });
  FollowExperiment(context.Router(), service.Get(), context.NewRelic());

  context.Ebrix()->HostChanged.Add(service.Get(),
                                   [intents](const std::string& host) { intents->Host = host; });
  // The token at hand is taken first; the event below brings the later ones. Its listener holds a
  // plain pointer, since a Ref there would have the subscription keep its own owner alive.
  service->ApiToken = app->ApiToken();
  context.User()->ApiTokenRefreshed.Add(
      service.Get(), [service = service.Get()](const Text& token) { service->ApiToken = token; });
  return service;
}

}  // namespace Veltro
