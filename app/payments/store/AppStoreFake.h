/*
 * Declares a store whose answers are scripted from outside: requests, purchases and resumptions
 * draw on one shared queue, so a test has to publish in the order in which it calls.
 */
#pragma once

#include "app/payments/store/IAppStore.h"
#include "core/promises/PromiseResultDriver.h"

namespace Veltro {

class IDataRouterService;

// Answers with what is published for it, as ScriptedAsyncPayload of the channel "Payments".
class AppStoreFake final : public IAppStore, public Tracked {
 public:
  explicit AppStoreFake(const Ref<IDataRouterService>& router);

  Ref<Promise<List<Ref<IAppStoreProduct>>>> RequestProducts(
      const std::vector<std::string>& productIds) override;
  Ref<Promise<Ref<IPaymentCreatedData>>> BuyProduct(const Text& productId, const Text& payload) override;
  Ref<Promise<Ref<IResumeResult>>> Resume() override;
  bool HasPendingPurchases() const override { return hasPendingPurchases_; }

 private:
  template <class T>
  Ref<Promise<T>> NextAnswer();
  void SetHasPendingPurchases(bool value);

  PromiseResultDriver answers_{"Payments"};
  // Changed by the outcome of Resume alone; product requests and purchases leave it as it is.
  bool hasPendingPurchases_ = false;
};

}  // namespace Veltro
