#pragma once

#include <deque>

#include "app/payments/store/AppStoreStateMachine.h"
#include "app/payments/store/VerifyDeferredPaymentPromise.h"

namespace Veltro {

// Does one thing at a time. A purchase is finished in the platform's store only after the backend has
// credited it; until then it is held, and nothing else can be bought.
class AppStore final : public IAppStore, public Tracked, public std::enable_shared_from_this<AppStore> {
 public:
  // The verifier isn't kept alive, because it owns the store.
  AppStore(Ref<IPurchasingClient> client, Lumen::Handle<IReceiptVerifier> verifier,
           Ref<IAppStoreLogger> appStoreLogger, Ref<IAppStoreStateMachine> stateMachine = {});

  Ref<Promise<List<Ref<IAppStoreProduct>>>> RequestProducts(
      const std::vector<std::string>& productIds) override;
  Ref<Promise<Ref<IPaymentCreatedData>>> BuyProduct(const Text& productId, const Text& payload) override;
  Ref<Promise<Ref<IResumeResult>>> Resume() override;
  bool HasPendingPurchases() const override;

 private:
  class Purchase;
  struct ProductRequest {
    std::vector<std::string> ProductIds;
    Ref<Promise<List<Ref<IAppStoreProduct>>>> Outcome;
  };

  void Initialise();
  void FailWaiting(const Failure& why);
  void End(const std::function<void()>& tellOutcome = [] {});
  void BeginNext();

  void Fetch(const std::vector<std::string>& productIds, const std::string& eventName,
             const IPurchasingClient::Fetched& tellOutcome);
  void FetchAndStart(const Ref<Purchase>& purchase, const std::string& eventName);
  void Start(const Ref<Purchase>& purchase);

  void WhenPurchased(const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
                     const Ref<IAppStoreError>& error);
  Ref<Purchase> PurchaseMeantBy(const Ref<IAppStoreTransaction>& transaction) const;
  void Fail(const Ref<Purchase>& purchase, const Ref<IAppStoreProduct>& product,
            const Ref<IAppStoreError>& error, TextMap payload);
  void Verify(const Ref<Purchase>& purchase, const Ref<OpenPurchase>& paid);
  void Deliver(const Ref<Purchase>& purchase, const Ref<OpenPurchase>& paid,
               const Ref<IPaymentCreatedData>& answer);
  void Defer(const Ref<Purchase>& purchase, const Ref<OpenPurchase>& paid, const Failure& why);
  void HoldUnclaimed(const Ref<OpenPurchase>& paid);
  void FetchProductOf(const Ref<OpenPurchase>& paid);
  void WhenResumed(const Ref<Promise<Ref<IResumeResult>>>& outcome, std::int32_t open,
                   const List<Ref<ITransaction>>& delivered, bool pending);

  void LogEvent(const std::string& name, const TextMap& payload = {}) const;
  void LogException(const Failure& exception) const;

  const Ref<IPurchasingClient> client_;
  const Lumen::Handle<IReceiptVerifier> verifier_;
  const Ref<IAppStoreLogger> appStoreLogger_;
  const Ref<IAppStoreStateMachine> stateMachine_;

  const Ref<OpenPurchases> purchases_ = MakeRef<OpenPurchases>();
  Ref<VerifyDeferredPaymentPromise> resumption_;

  // What waits until nothing else runs. The purchase was asked for before the store was initialised.
  Ref<Purchase> firstPurchase_;
  std::deque<ProductRequest> requests_;
};

}  // namespace Veltro
