/*
 * Lets the shop be tried without paying. Buying a shown product picks a random multiplier, builds
 * a transaction from both and returns a promise, which a coroutine fulfils ten seconds later. The
 * other ways to buy, and resuming, give back promises that have already failed.
 */
#include "app/economy/FakeWalletModel.h"

#include "app/payments/IPaymentsService.h"
#include "core/log/Log.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/Random.h"

namespace Veltro {
namespace {

constexpr double PurchaseTime = 10;  // seconds of game time

using Bought = Ref<IPaymentTransaction>;

// Takes both by value: the coroutine's frame then owns them through the wait, when Purchase has
// long returned.
Lumen::Routine Deliver(Ref<Promise<Bought>> purchase, Bought transaction) {
  co_yield Lumen::Seconds{PurchaseTime};
  purchase->Dispatch(transaction);
}

// As an exception it would start the app anew.
template <class T>
Ref<Promise<T>> Refuse(const char* why) {
  return PromiseFactory::CreateFailedPromise<T>(MakeFailure<NotImplementedException>(why));
}

}  // namespace

PaymentTransaction::PaymentTransaction(const IStoreProduct& product, IUpsaleWheelMultiplier& multiplier) {
  Amount = static_cast<double>(product.GameAmount);
  MultiplierId = std::to_string(multiplier.Id);
  Awards = product.Awards;
  // The same for each purchase, so it can't tell two of them apart.
  TransactionId = "faketransaction1";
  ProductId = product.ProductId;
  TransactionWas = true;
  if (product.Price) {
    AmountInCents = product.Price->Amount;
    Currency = product.Price->Currency;
  }
  ProductType = product.Type;
  Sandbox = true;
}

void FakeWalletModel::Initialize() {
  Log::Warn(this, "Using FakeWalletModel, Payments will not work!");
  WalletModel::Initialize();
}

Ref<Promise<>> FakeWalletModel::ReloadCatalog() { return Payments()->ReloadCatalog({}, {}); }

Ref<Promise<Bought>> FakeWalletModel::Purchase(const Ref<IStoreProduct>& product) {
  const auto multipliers = UpsaleWheelMultipliers();
  // The list is null until the first multipliers arrive, and an empty one would leave no index to
  // choose.
  if (!multipliers || multipliers->empty()) {
    return PromiseFactory::CreateFailedPromise<Bought>(
        MakeFailure<ArgumentException>("There are no multipliers yet"));
  }
  // Counts on Between leaving out its upper bound: with three multipliers the index may be 0, 1 or
  // 2.
  const auto& multiplier = (*multipliers)[Lumen::Random::Between<std::size_t>(0, multipliers->size())];
  const auto purchase = MakeRef<Promise<Bought>>();
  // Comes before the coroutine is submitted, so the promise is handed over before it can be
  // fulfilled.
  FollowPurchase(purchase);
  Scheduler::Instance()->SubmitCoroutine(
      Deliver(purchase, MakeRef<PaymentTransaction>(*product, *multiplier)));
  return purchase;
}

Ref<Promise<Bought>> FakeWalletModel::Purchase(const Ref<IProduct>&, const Ref<ICatalog>&,
                                               const Ref<ICatalog>&, const Text&) {
  return Refuse<Bought>("FakeWalletModel sells only what the shop shows");
}
Ref<Promise<Bought>> FakeWalletModel::Purchase(const Text&) {
  return Refuse<Bought>("FakeWalletModel sells no product by its id");
}
Ref<Promise<Ref<IResumeResult>>> FakeWalletModel::Resume() {
  return Refuse<Ref<IResumeResult>>("FakeWalletModel has nothing to resume");
}

}  // namespace Veltro
