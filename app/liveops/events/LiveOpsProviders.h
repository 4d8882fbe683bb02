/*
 * Draws the line between the live events and the rest of the app with small abstract classes that
 * have only the calls needed here. Where a type of the app serves as it is, an alias is enough.
 * The classes in LiveOpsFactory.cpp implement these interfaces by forwarding, so a changed
 * signature has to be changed there as well.
 */
#pragma once

#include "app/payments/IPaymentsService.h"
#include "backend/api/IEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "base/Format.h"
#include "base/TextMap.h"
#include "bridges/webview/IWebViewService.h"

// All that live events need of the rest of the app.
namespace Veltro {

// For constructors: the argument, or an exception that names it.
template <class T>
Ref<T> Needed(Ref<T> argument, const char* name) {
  // Given null and "service", this throws "Value cannot be null: service". Otherwise the Ref comes
  // back, so the check fits into an initialiser list.
  if (!argument) throw ArgumentException(Format("Value cannot be null: {0}", name));
  return argument;
}

using ILiveOpsDataRouterServiceProvider = IDataRouterService;

class ILiveOpsEbrixServiceProvider {
 public:
  virtual ~ILiveOpsEbrixServiceProvider() = default;
  virtual Answer<GameUpdate> GameUpdateCall(const Ref<GameUpdateRequest>& request) = 0;
};

using ILiveOpsWebViewListenerProvider = IWebViewListener;

// See IWebViewService.
class ILiveOpsWebViewServiceProvider {
 public:
  virtual ~ILiveOpsWebViewServiceProvider() = default;

  // An implementation must give the same lasting event at every call, or handlers added through
  // one call couldn't be removed through another.
  virtual Event<>& OnWebViewCreated() = 0;
  virtual Event<>& OnWebViewClosed() = 0;

  // Loading and showing are separate steps. Only loading reports back, through its promise.
  virtual Ref<Promise<>> Load(const Ref<IWebViewConfiguration>& configuration) = 0;
  virtual void Show() = 0;
  virtual void Close() = 0;
  virtual void Subscribe(std::string_view uri, const Ref<ILiveOpsWebViewListenerProvider>& listener) = 0;
  // Takes the same pair as Subscribe, so the caller has to keep the listener for as long as it may
  // want to remove it.
  virtual void Unsubscribe(std::string_view uri, const Ref<ILiveOpsWebViewListenerProvider>& listener) = 0;
  // The parameters are text, so the caller has to write out numbers and objects first.
  virtual void ExecuteJsMethod(std::string_view methodName, const std::vector<std::string>& methodParams) = 0;
  virtual Ref<Promise<>> VerifyJavascriptFunctions(const std::vector<std::string>& methodNames) = 0;
};

class ILiveOpsApplicationContextProvider {
 public:
  virtual ~ILiveOpsApplicationContextProvider() = default;

  // May be null, unlike the version below, which is a reference that must stay valid after the
  // call.
  virtual Text ApiToken() const = 0;
  virtual const std::string& Version() const = 0;
  virtual std::int32_t DeviceScreenWidth() const = 0;
  virtual std::int32_t DeviceScreenHeight() const = 0;
  virtual std::int32_t WebsocketDisconnectDelaySeconds() const = 0;
};

class ILiveOpsAnalyticsEventServiceProvider {
 public:
  virtual ~ILiveOpsAnalyticsEventServiceProvider() = default;
  // Default arguments go by the static type of the caller's pointer and aren't inherited by an
  // override. The last three can be left out only in calls through this interface.
  virtual Ref<Promise<>> SendAnalyticsEvent(const Text& name, const Text& type, const Text& id,
                                            const Text& argumentType = {},
                                            std::optional<std::int32_t> argumentChange = {},
                                            std::optional<std::int32_t> argumentNewValue = {}) = 0;
};

class ILiveOpsLumenLifecycleProvider {
 public:
  virtual ~ILiveOpsLumenLifecycleProvider() = default;
  virtual Event<bool>& OnPause() = 0;
};

class ILiveOpsPaymentsStoreReader {
 public:
  virtual ~ILiveOpsPaymentsStoreReader() = default;
  // The vector is the caller's own, but the products in it are shared. LiveOpsPaymentsAdapter
  // treats an empty one as a failure.
  virtual std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType catalogType) const = 0;
};

using ILiveOpsPaymentResult = IPaymentResult;

// See IPaymentsService.
class ILiveOpsPaymentsProvider {
 public:
  virtual ~ILiveOpsPaymentsProvider() = default;

  virtual Ref<ILiveOpsPaymentsStoreReader> StoreReader() const = 0;
  // LiveOpsPaymentsAdapter calls this before every purchase and reload, so it has to bear being
  // called again after it has succeeded.
  virtual Ref<Promise<>> Initialize() = 0;
  // Takes the same arguments as Purchase, but the promise brings a payment result and not the
  // transaction.
  virtual Ref<Promise<Ref<ILiveOpsPaymentResult>>> PurchaseProduct(const Ref<IProduct>& item,
                                                                   const Ref<ICatalog>& catalog,
                                                                   const Ref<ICatalog>& upsaleCatalog,
                                                                   const Text& offerId) = 0;
  // LiveOpsPaymentsAdapter passes null for the upsale catalog and no offer, so an implementation
  // has to accept both.
  virtual Ref<Promise<Ref<IPaymentTransaction>>> Purchase(const Ref<IProduct>& item,
                                                          const Ref<ICatalog>& catalog,
                                                          const Ref<ICatalog>& upsaleCatalog,
                                                          const Text& offerId) = 0;
  // The promise only tells that the reload is done, and the products are then read through
  // StoreReader. The location may be null.
  virtual Ref<Promise<>> ReloadCatalogs(const Text& location, const std::vector<CatalogType>& types,
                                        const List<std::string>& tags) = 0;
  // While this is true, LiveOpsPaymentsAdapter refuses new purchases with PaymentNotAllowed.
  virtual bool IsResumptionRequired() const = 0;
};

}  // namespace Veltro
