/*
 * Wraps services of the app in thin classes that have the narrow interfaces of the live events,
 * and builds one LiveOpsService from them. The wrappers forward their calls and keep hardly any
 * state of their own. Their common base holds the wrapped service and refuses a null one. Events
 * are passed on by reference, so whoever subscribes through a wrapper subscribes at the service
 * behind it.
 */
#include "app/liveops/events/LiveOpsFactory.h"

#include "app/liveops/events/LiveOpsPaymentsAdapter.h"
#include "app/liveops/events/LiveOpsService.h"
#include "app/liveops/events/LiveOpsWebsocketFactory.h"
#include "backend/api/IAnalyticsEventService.h"
#include "backend/api/IEbrixService.h"
#include "bridges/webview/IWebViewService.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/LumenHelper.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"
#include "platform/device/facts/IDeviceDataProvider.h"

namespace Veltro {
namespace {

// Reaches the live events through ApplicationProvider.
constexpr std::int32_t DisconnectDelaySeconds = 5;

// What the live events need of a service of the app.
template <class Interface, class Service>
class Provider : public Interface {
 public:
  // Needed throws on null, so a missing service shows while Create runs and not at the first call.
  // After that service_ can't be null or change, which is why the derived classes use it
  // unchecked.
  explicit Provider(Ref<Service> service) : service_(Needed(std::move(service), "service")) {}

 protected:
  const Ref<Service> service_;
};

// Narrows the service to the one call that the live events make. The answer is handed on as it
// comes, without waiting for it.
class EbrixProvider final : public Provider<ILiveOpsEbrixServiceProvider, IEbrixService> {
 public:
  using Provider::Provider;
  Answer<GameUpdate> GameUpdateCall(const Ref<GameUpdateRequest>& request) override {
    return service_->GameUpdateCall(request);
  }
};

class WebViewProvider final : public Provider<ILiveOpsWebViewServiceProvider, IWebViewService> {
 public:
  using Provider::Provider;

  // The service has this event as a member and gives the next one through a call. Both go out by
  // reference, so handlers are added to the service's events and not to copies.
  Event<>& OnWebViewCreated() override { return service_->OnWebViewCreated; }
  Event<>& OnWebViewClosed() override { return service_->OnWebViewClosed(); }
  Ref<Promise<>> Load(const Ref<IWebViewConfiguration>& configuration) override {
    return service_->Load(configuration);
  }
  void Show() override { service_->Show(); }
  void Close() override { service_->Close(); }
  // The listener type is only another name for IWebViewListener, so the listener goes on without a
  // wrapper. Unsubscribe therefore reaches the service with the very object that was subscribed.
  void Subscribe(std::string_view uri, const Ref<ILiveOpsWebViewListenerProvider>& listener) override {
    service_->Subscribe(uri, listener);
  }
  void Unsubscribe(std::string_view uri, const Ref<ILiveOpsWebViewListenerProvider>& listener) override {
    service_->Unsubscribe(uri, listener);
  }
  void ExecuteJsMethod(std::string_view methodName, const std::vector<std::string>& methodParams) override {
    service_->ExecuteJsMethod(methodName, methodParams);
  }
  Ref<Promise<>> VerifyJavascriptFunctions(const std::vector<std::string>& methodNames) override {
    return service_->VerifyJavascriptFunctions(methodNames);
  }
};

// Asks the store reader anew at each call and caches nothing, so products that a reload has
// brought are seen without making a new wrapper.
class StoreReaderProvider final : public Provider<ILiveOpsPaymentsStoreReader, IStoreReader> {
 public:
  using Provider::Provider;
  std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType catalogType) const override {
    return service_->GetProductsFromCatalog(catalogType);
  }
};

// Besides forwarding, this wraps the service's store reader, so that the live events see only the
// narrow interface of that too.
class PaymentsProvider final : public Provider<ILiveOpsPaymentsProvider, IPaymentsService> {
 public:
  using Provider::Provider;

  Ref<ILiveOpsPaymentsStoreReader> StoreReader() const override { return reader_; }
  Ref<Promise<>> Initialize() override { return service_->Initialize(); }
  // No conversion of the promise is needed, since ILiveOpsPaymentResult is an alias of
  // IPaymentResult.
  Ref<Promise<Ref<ILiveOpsPaymentResult>>> PurchaseProduct(const Ref<IProduct>& item,
                                                           const Ref<ICatalog>& catalog,
                                                           const Ref<ICatalog>& upsaleCatalog,
                                                           const Text& offerId) override {
    return service_->PurchaseProduct(item, catalog, upsaleCatalog, offerId);
  }
  Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& item, const Ref<ICatalog>& catalog,
                                                  const Ref<ICatalog>& upsaleCatalog,
                                                  const Text& offerId) override {
    return service_->Purchase(item, catalog, upsaleCatalog, offerId);
  }
  Ref<Promise<>> ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                const List<std::string>& tags) override {
    return service_->ReloadCatalogs(location, types, tags);
  }
  bool IsResumptionRequired() const override { return service_->IsResumptionRequired(); }

 private:
  // The base class is constructed before this initialiser runs, so service_ is already set and
  // checked here. The reader is fetched once, and a payments service that gives none makes the
  // construction throw. Moving service_ into this class, below reader_, would break that order.
  const Ref<ILiveOpsPaymentsStoreReader> reader_ = MakeRef<StoreReaderProvider>(service_->StoreReader());
};

// Joins two sources: the application context, and a version text that Create takes from the Ebrix
// service.
class ApplicationProvider final : public Provider<ILiveOpsApplicationContextProvider, IApplicationContext> {
 public:
  ApplicationProvider(Ref<IApplicationContext> application, std::string version)
      : Provider(std::move(application)), version_(std::move(version)) {}

  // Asked anew at each call, so a token that changes while the service lives is picked up. The
  // version, by contrast, is fixed at construction.
  Text ApiToken() const override { return service_->ApiToken(); }
  const std::string& Version() const override { return version_; }
  // The device is looked up at each call too, so no size is kept that could grow old.
  std::int32_t DeviceScreenWidth() const override { return service_->Device()->ScreenWidth(); }
  std::int32_t DeviceScreenHeight() const override { return service_->Device()->ScreenHeight(); }
  std::int32_t WebsocketDisconnectDelaySeconds() const override { return DisconnectDelaySeconds; }

 private:
  // Kept as a member because Version returns a reference, which has to stay valid after the call.
  const std::string version_;
};

class AnalyticsProvider final
    : public Provider<ILiveOpsAnalyticsEventServiceProvider, IAnalyticsEventService> {
 public:
  using Provider::Provider;
  Ref<Promise<>> SendAnalyticsEvent(const Text& name, const Text& type, const Text& id,
                                    const Text& argumentType, std::optional<std::int32_t> argumentChange,
                                    std::optional<std::int32_t> argumentNewValue) override {
    return service_->SendAnalyticsEvent(name, type, id, argumentType, argumentChange, argumentNewValue);
  }
};

class LifecycleProvider final
    : public Provider<ILiveOpsLumenLifecycleProvider, Infrastructure::ILumenLifecycle> {
 public:
  using Provider::Provider;
  Event<bool>& OnPause() override { return service_->ApplicationPaused; }
};

}  // namespace

// Takes the services out of the context during this call and doesn't hand the context itself on.
// Those that get wrapped must be there by now, as a null one makes its wrapper throw.
Ref<LiveOpsService> LiveOpsFactory::Create(const IVeltroContext& context,
                                           const Ref<Infrastructure::ILumenLifecycle>& lifecycle) {
  // Made once and shared, so the websocket factory and the service get their deferred calls from
  // the same object.
  const auto deferredCalls = MakeRef<DeferredCallFactory>();
  return MakeRef<LiveOpsService>(
      MakeRef<EbrixProvider>(context.Ebrix()), context.Router(), MakeRef<WebViewProvider>(context.WebViews()),
      MakeRef<LiveOpsPaymentsAdapter>(MakeRef<PaymentsProvider>(context.Payments())),
      MakeRef<ApplicationProvider>(context.App(), context.Ebrix()->Version()),
      MakeRef<AnalyticsProvider>(context.AnalyticsEvents()), LiveOpsWebsocketFactory::Create(deferredCalls),
      MakeRef<CurrentEventApi>(context.RestRequestFactory()), deferredCalls,
      MakeRef<LifecycleProvider>(lifecycle), MakeRef<Time>());
}

}  // namespace Veltro
