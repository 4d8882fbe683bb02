#pragma once

#include "app/payments/store/StoreRecords.h"
#include "base/Event.h"

namespace Veltro {

// What a plug-in answers, from any thread. Without an error text it has done what it was asked.
class IAppStoreNativeCallbacks {
 public:
  virtual ~IAppStoreNativeCallbacks() = default;

  virtual void InitComplete(const Text& jsonError) = 0;
  virtual void FetchComplete(const Text& jsonProducts, const Text& jsonError) = 0;
  virtual void PurchaseComplete(const Text& jsonPayment, const Text& jsonError) = 0;
  virtual void FinishComplete(const Text& jsonError) = 0;
  virtual void ResyncComplete(const Text& jsonPayments, const Text& jsonError) = 0;
};

// Reads one platform's answers. An absent or blank text gives none; one that can't be read throws an
// AppStoreError.
class IAppStoreObjectFactory {
 public:
  virtual ~IAppStoreObjectFactory() = default;

  virtual List<Ref<IAppStoreProduct>> CreateProducts(const Text& json) const = 0;
  virtual Ref<IAppStoreTransaction> CreateTransaction(const Text& json) const = 0;
  virtual Ref<IAppStoreError> CreateError(const Text& json) const = 0;
};

// The same answers, read and on the main thread.
class IAppStoreEventNotifier {
 public:
  virtual ~IAppStoreEventNotifier() = default;

  Event<Ref<IAppStoreError>> OnInitComplete;
  Event<List<Ref<IAppStoreProduct>>, Ref<IAppStoreError>> OnFetchComplete;
  Event<Ref<IAppStoreTransaction>, Ref<IAppStoreError>> OnPurchaseComplete;
  Event<Ref<IAppStoreError>> OnFinishComplete;
  Event<> OnResyncComplete;
};

}  // namespace Veltro
