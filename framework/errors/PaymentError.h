/*
 * Gives failures of payments and the catalog a class of their own, with shared instances to post.
 */
#pragma once

#include "framework/errors/Error.h"

namespace Veltro {

// Of the shop.
class PaymentError : public Error {
 public:
  using Error::Error;
  // Keeps the class when a callback is attached, as the copy is made here.
  Ref<Error> Clone() const override { return CloneAs<PaymentError>(); }

  static inline const Ref<const Error> ShopNotInitialized =
      MakeRef<PaymentError>("ERROR_PAYMENT_SHOP_NOT_INITIALIZED");
  static inline const Ref<const Error> LoadCatalog = MakeRef<PaymentError>("ERROR_PAYMENT_LOAD_CATALOG");
  static inline const Ref<const Error> PaymentNotConsumed =
      MakeRef<PaymentError>("ERROR_PAYMENT_NOT_CONSUMED");
  static inline const Ref<const Error> PaymentFailed = MakeRef<PaymentError>("ERROR_PAYMENT_FAILED");
  static inline const Ref<const Error> ResumptionIncomplete =
      MakeRef<PaymentError>("ERROR_PAYMENT_RESUMPTION_INCOMPLETE");
  static inline const Ref<const Error> ResumptionFailed =
      MakeRef<PaymentError>("ERROR_PAYMENT_RESUMPTION_FAILED");
  // Has a title of its own. IsEqual compares titles too, so an error with this description under
  // the generic title would count as a different one.
  static inline const Ref<const Error> PaymentUserCanceled =
      MakeRef<PaymentError>("ERROR_PAYMENT_TRANSACTION_CANCELED", "ERROR_PAYMENT_TRANSACTION_CANCELED_TITLE");
  static inline const Ref<const Error> ShopNotAvaliable =
      MakeRef<PaymentError>("ERROR_PAYMENT_SHOP_NOT_AVAILABLE_ANDROID");
};

}  // namespace Veltro
