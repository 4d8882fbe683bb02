#pragma once

#include "app/payments/screens/Transactions.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Leads a purchase to its next popup, of which an upright game has another one. It has no view.
class PaymentOrientationSelector final : public PresenterBehaviour,
                                         public IStateComponentWithStartState,
                                         public IStateComponentWithPayload<Ref<IStoreProduct>>,
                                         public IStateComponentWithPayload<Ref<Data::PaymentTransaction>> {
 public:
  Trigger<> Landscape, Portrait;
  Trigger<Ref<IStoreProduct>> LandscapeWithStoreProduct, PortraitWithStoreProduct;
  Trigger<Ref<Data::PaymentTransaction>> LandscapeWithPaymentTransaction, PortraitWithPaymentTransaction;

  // The later one counts: what is paid mustn't be bought again.
  void SetPayload(const Ref<IStoreProduct>& product) override;
  void SetPayload(const Ref<Data::PaymentTransaction>& transaction) override;
  void OnStartState() override;

 private:
  Ref<IStoreProduct> storeProduct_;
  Ref<Data::PaymentTransaction> paymentTransaction_;
};

}  // namespace Veltro
