#pragma once

#include "app/payments/IStoreProduct.h"
#include "contracts/store/Payments.h"

namespace Veltro {

// What the player has bought. Each of the lists may be none.
struct PaymentResult {
  Text ProductId;
  List<Ref<const Award>> Awards;
  List<Ref<IUpsaleAwardsInfo>> UpsaleAwards;
  List<Ref<Purchasables::IUpsaleOffer>> UpsaleOffers;
};
using IPaymentResult = const PaymentResult;

namespace Payments {

enum class PaymentError : std::int32_t { UnknownError, NotInitialised, MissingProduct };

}  // namespace Payments

class PaymentException final : public Exception {
 public:
  PaymentException(Payments::PaymentError error, std::string message, Failure inner = {})
      : Exception(std::move(message), std::move(inner)), Error(error) {}

  const Payments::PaymentError Error;
};

}  // namespace Veltro
