#pragma once

#include "app/payments/IResumeResult.h"
#include "app/payments/store/StoreRecords.h"
#include "base/TextMap.h"
#include "core/promises/Promise.h"

namespace Veltro {

// What the backend needs to know of a purchase besides its receipt.
struct ProductMetadata {
  Text CatalogId;
  Text OfferId;
  Text InternalProductId;
  Text IntentId;
};
using IProductMetadata = const ProductMetadata;

// Has the backend credit what the platform's store has sold. The product may be none.
class IReceiptVerifier {
 public:
  virtual ~IReceiptVerifier() = default;
  virtual Ref<Promise<Ref<IPaymentCreatedData>>> VerifyTransaction(
      const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
      const Ref<IProductMetadata>& metadata) = 0;
  virtual Ref<Promise<Ref<IPaymentsConsumedData>>> VerifyResumedTransaction(
      const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
      const Ref<IProductMetadata>& metadata) = 0;
};

// Where the store's diagnostics go.
class IAppStoreLogger {
 public:
  virtual ~IAppStoreLogger() = default;
  virtual void RecordEvent(const std::string& name, const TextMap& eventPayload) = 0;
  virtual void RecordException(const Failure& exception) = 0;
};

// Buys from the platform's store, one product at a time, and holds what is paid and not yet credited.
class IAppStore {
 public:
  virtual ~IAppStore() = default;

  // With the product's id in the platform's store.
  Event<Text> PaymentDeferred, PaymentComplete, PaymentCancelled, PaymentPending, PaymentFailed,
      PaymentStarted;
  Event<List<Text>> PaymentRecovered;
  // How many were open, were closed and are invalid.
  Event<std::int32_t, std::int32_t, std::int32_t> ResumptionCompleted, ResumptionFailed;
  Event<bool> DeferredPurchasesChanged;

  virtual Ref<Promise<List<Ref<IAppStoreProduct>>>> RequestProducts(
      const std::vector<std::string>& productIds) = 0;
  // Fulfilled once the backend has credited it.
  virtual Ref<Promise<Ref<IPaymentCreatedData>>> BuyProduct(const Text& productId, const Text& payload) = 0;
  virtual Ref<Promise<Ref<IResumeResult>>> Resume() = 0;
  virtual bool HasPendingPurchases() const = 0;
};

}  // namespace Veltro
