/*
 * Works out what the screens need from a payment or from resumed purchases: whole coins, the won
 * multiplier, a product to offer next.
 */
#include "app/payments/screens/Transactions.h"

#include <algorithm>

#include "app/economy/IWalletModel.h"

namespace Veltro {

std::int64_t WholeCoins(double amount) {
  // Clamped before the cast, which is undefined beyond the 64-bit range. The fraction is cut, so
  // 60,000.5 becomes 60,000.
  return static_cast<std::int64_t>(std::clamp(amount, -0x1p62, 0x1p62));
}

namespace Data {

PaymentTransaction::PaymentTransaction(const Ref<IPaymentTransaction>& payment, std::int64_t loyaltyPoints,
                                       Ref<IStoreProduct> storeProduct)
    : TransactionOf(payment, WholeCoins(payment->Amount), loyaltyPoints),
      StoreProduct(std::move(storeProduct)) {}

Ref<IUpsaleWheelMultiplier> PaymentTransaction::FindMultiplier(const IWalletModel& wallet) const try {
  return MultiplierId() ? wallet.GetUpsaleWheelMultiplierById(MultiplierId()) : nullptr;
} catch (const FormatException&) {
  // An id that isn't a number counts as no multiplier.
  return nullptr;
}

bool PaymentTransaction::TryGetUpsaleProduct(Ref<IStoreProduct>& product) const {
  product = StoreProduct ? StoreProduct->UpsaleProduct() : nullptr;
  return product && product->IsProductAvailable();
}

}  // namespace Data

bool ResumedTransaction::RequiresClosing() const {
  const auto receipts = Data->DeliveredReceipts();
  // One receipt that fails the test is enough. An empty list gives false, like none.
  return receipts && !std::ranges::all_of(*receipts, &ITransaction::TransactionWas);
}

}  // namespace Veltro
