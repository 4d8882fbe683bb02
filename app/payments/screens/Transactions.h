#pragma once

#include "app/payments/IResumeResult.h"
#include "app/payments/IStoreProduct.h"
#include "contracts/store/Payments.h"

// What the screens of a purchase hand on to each other.
namespace Veltro {

class IWalletModel;

// The backend's amount is a real, and could be more than a balance holds.
std::int64_t WholeCoins(double amount);

namespace Data {

struct Transaction {
  std::int64_t Balance = 0;  // the coins that it brought
  std::int64_t LoyaltyPoints = 0;
};

// With what the store answered.
template <class TTransaction>
struct TransactionOf : Transaction {
  TransactionOf(Ref<TTransaction> data, std::int64_t balance, std::int64_t loyaltyPoints)
      : Transaction{balance, loyaltyPoints}, Data(std::move(data)) {}

  Ref<TTransaction> Data;
};

struct PaymentTransaction : TransactionOf<IPaymentTransaction> {
  PaymentTransaction(const Ref<IPaymentTransaction>& payment, std::int64_t loyaltyPoints,
                     Ref<IStoreProduct> storeProduct);

  const Text& ProductId() const { return Data->ProductId; }
  const Text& MultiplierId() const { return Data->MultiplierId; }  // which the upsale wheel has won
  // None without an id, and for one that the wallet doesn't know.
  Ref<IUpsaleWheelMultiplier> FindMultiplier(const IWalletModel& wallet) const;
  // True when there is one to offer now. One that can't be bought is still handed out.
  bool TryGetUpsaleProduct(Ref<IStoreProduct>& product) const;

  Ref<IStoreProduct> StoreProduct;  // may be none
};

}  // namespace Data

// Purchases that had been paid before, and are finished now.
struct ResumedTransaction : Data::TransactionOf<IResumeResult> {
  using TransactionOf::TransactionOf;

  bool ArePurchasesPending() const { return Data->ArePurchasesPending(); }
  bool HasResumptionFailed() const { return Data->NumberOfClosedUndeliveredReceipts() > 0; }
  bool RequiresClosing() const;  // the backend hadn't credited all of them before
};

}  // namespace Veltro
