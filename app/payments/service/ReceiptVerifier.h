#pragma once

#include "app/payments/store/IAppStore.h"
#include "core/threads/IDeferredCall.h"
#include "core/utilities/Environment.h"

namespace Veltro {

class IEbrixService;

// Hands receipts to the backend, which credits what was paid. It tries nothing again: what fails is still
// held by the platform's store.
class ReceiptVerifier final : public IReceiptVerifier {
 public:
  ReceiptVerifier(Ref<IEbrixService> ebrix, Platform platform, Ref<IDeferredCallFactory> deferredCalls)
      : ebrix_(std::move(ebrix)), platform_(platform), deferredCalls_(std::move(deferredCalls)) {}

  bool ShouldPreventVerification = false;  // for debugging: purchases are paid and never credited

  Ref<Promise<Ref<IPaymentCreatedData>>> VerifyTransaction(const Ref<IAppStoreProduct>& product,
                                                           const Ref<IAppStoreTransaction>& transaction,
                                                           const Ref<IProductMetadata>& metadata) override;
  Ref<Promise<Ref<IPaymentsConsumedData>>> VerifyResumedTransaction(
      const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
      const Ref<IProductMetadata>& metadata) override;

 private:
  template <class Call>
  auto Verify(const IAppStoreTransaction& transaction, const Call& call) const -> decltype(call());

  const Ref<IEbrixService> ebrix_;
  const Platform platform_;
  const Ref<IDeferredCallFactory> deferredCalls_;
};

}  // namespace Veltro
