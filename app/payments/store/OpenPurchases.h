#pragma once

#include <algorithm>
#include <vector>

#include "app/payments/store/StoreRecords.h"

namespace Veltro {

// A transaction that the platform's store has taken money for and not finished yet.
struct OpenPurchase {
  Ref<IAppStoreProduct> Product;  // none while the platform's store hasn't told it
  Ref<IAppStoreTransaction> Transaction;
  bool IsHeld = false;  // waits for a resumption; else it is being verified or finished
};

// All of them. One leaves only when the platform's store has answered the order to finish it.
class OpenPurchases {
 public:
  Ref<OpenPurchase> Add(const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction) {
    return all_.emplace_back(MakeRef<OpenPurchase>(product, transaction));
  }
  void Remove(const Ref<OpenPurchase>& purchase) { std::erase(all_, purchase); }
  // Behind those that are held already.
  void Hold(const Ref<OpenPurchase>& purchase) {
    Remove(purchase);
    all_.push_back(purchase);
    purchase->IsHeld = true;
  }

  // Without an id, two transactions can't be told to be the same.
  bool Has(const Text& transactionId) const {
    return transactionId && !transactionId->empty() && std::ranges::any_of(all_, [&](const auto& purchase) {
             return purchase->Transaction->TransactionId == transactionId;
           });
  }

  std::vector<Ref<OpenPurchase>> Held() const {
    std::vector<Ref<OpenPurchase>> held;
    std::ranges::copy_if(all_, std::back_inserter(held),
                         [](const auto& purchase) { return purchase->IsHeld; });
    return held;
  }

 private:
  std::vector<Ref<OpenPurchase>> all_;
};

}  // namespace Veltro
