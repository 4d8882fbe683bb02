/*
 * Picks one of six triggers by the orientation of the current game and by the payload, which it
 * passes on. A payload has to be set before OnStartState, or the trigger without one fires.
 */
#include "app/payments/screens/PaymentOrientationSelector.h"

#include "app/ingame/GameOrientation.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

DESCRIBE(PaymentOrientationSelector, (PresenterBehaviour),
         (Landscape, Portrait, LandscapeWithStoreProduct, PortraitWithStoreProduct,
          LandscapeWithPaymentTransaction, PortraitWithPaymentTransaction))

void PaymentOrientationSelector::SetPayload(const Ref<IStoreProduct>& product) {
  storeProduct_ = product;
  paymentTransaction_ = nullptr;
}

void PaymentOrientationSelector::SetPayload(const Ref<Data::PaymentTransaction>& transaction) {
  paymentTransaction_ = transaction;
  // OnStartState looks at the product first, so one left here would win over the newer
  // transaction.
  storeProduct_ = nullptr;
}

void PaymentOrientationSelector::OnStartState() {
  // Asked when the state starts, not when the payload arrives.
  const bool upright = IsUpright(Get<IPavexModel>()->CurrentGameSession());
  if (storeProduct_) {
    (upright ? PortraitWithStoreProduct : LandscapeWithStoreProduct).Fire(storeProduct_);
  } else if (paymentTransaction_) {
    (upright ? PortraitWithPaymentTransaction : LandscapeWithPaymentTransaction).Fire(paymentTransaction_);
  } else {
    (upright ? Portrait : Landscape).Fire();
  }
}

}  // namespace Veltro
