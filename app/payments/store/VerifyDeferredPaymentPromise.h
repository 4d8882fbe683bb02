#pragma once

#include <deque>
#include <map>

#include "app/payments/store/IAppStore.h"
#include "app/payments/store/IPurchasingClient.h"
#include "app/payments/store/OpenPurchases.h"

namespace Veltro {

// One resumption: has the backend verify each purchase that is held, one after the other, and then the
// platform's store finish those that were credited. It ends with what was credited and whether some are still
// held, and never fails.
class VerifyDeferredPaymentPromise final : public Promise<List<Ref<ITransaction>>, bool>,
                                           public IResumeResult,
                                           public Tracked {
 public:
  VerifyDeferredPaymentPromise(Ref<IPurchasingClient> client, Lumen::Handle<IReceiptVerifier> verifier,
                               Ref<OpenPurchases> purchases);

  void Verify();  // once

  List<Ref<ITransaction>> DeliveredReceipts() const override { return MakeList(delivered_); }
  std::int32_t NumberOfClosedUndeliveredReceipts() const override { return closedUndelivered_; }
  bool ArePurchasesPending() const override { return !purchases_->Held().empty(); }

 private:
  void GoOn();
  void DoNext();
  void VerifyOne(const Ref<OpenPurchase>& purchase);
  bool TryDeliver(const Ref<OpenPurchase>& purchase);
  void FinishOne(const Ref<OpenPurchase>& purchase);

  const Ref<IPurchasingClient> client_;
  const Lumen::Handle<IReceiptVerifier> verifier_;
  const Ref<OpenPurchases> purchases_;

  bool isStarted_ = false;
  int stepsDue_ = 0;
  std::deque<Ref<OpenPurchase>> toVerify_;
  std::deque<Ref<OpenPurchase>> toFinish_;
  std::map<Text, Ref<ITransaction>> credited_;  // by transaction, until it is its turn
  std::vector<Ref<ITransaction>> delivered_;
  std::int32_t closedUndelivered_ = 0;
};

}  // namespace Veltro
