/*
 * Queues the payloads that the router publishes and uses them up one per call, whichever of the
 * three operations asks next. A resumption also updates the pending flag from its outcome.
 */
#include "app/payments/store/AppStoreFake.h"

#include "backend/routing/DataRouterService.h"

namespace Veltro {

AppStoreFake::AppStoreFake(const Ref<IDataRouterService>& router) {
  router->Subscribe<ScriptedAsyncPayload<>>(
      this, [this](const Ref<const ScriptedAsyncPayload<>>& answer) { answers_.Enqueue(answer); });
}

template <class T>
Ref<Promise<T>> AppStoreFake::NextAnswer() {
  const auto promise = MakeRef<Promise<T>>();
  answers_.Drive(*promise);
  return promise;
}

Ref<Promise<List<Ref<IAppStoreProduct>>>> AppStoreFake::RequestProducts(const std::vector<std::string>&) {
  return NextAnswer<List<Ref<IAppStoreProduct>>>();
}

Ref<Promise<Ref<IPaymentCreatedData>>> AppStoreFake::BuyProduct(const Text&, const Text&) {
  return NextAnswer<Ref<IPaymentCreatedData>>();
}

Ref<Promise<Ref<IResumeResult>>> AppStoreFake::Resume() {
  // A failed resumption, such as one without a queued answer, leaves purchases pending.
  return NextAnswer<Ref<IResumeResult>>()
      ->Then(
          this,
          [this](const Ref<IResumeResult>& result) { SetHasPendingPurchases(result->ArePurchasesPending()); })
      ->Fail(this, [this](const Failure&) { SetHasPendingPurchases(true); });
}

void AppStoreFake::SetHasPendingPurchases(bool value) {
  // The flag is stored before the event is raised, so listeners read the new value; true after
  // true raises nothing.
  if (std::exchange(hasPendingPurchases_, value) != value) DeferredPurchasesChanged.Raise(value);
}

}  // namespace Veltro
