/*
 * Declares the reader of Google Play answers together with the response codes it understands.
 * FindErrorType is static, so a code can be classified without a factory.
 */
#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"

namespace Veltro {

// Reads what the plug-in for Google Play answers.
class GoogleStoreObjectFactory final : public IAppStoreObjectFactory {
 public:
  // The values up to 8 are those of Google Play Billing and must not be renumbered. The enum is
  // unscoped, so a raw integer can be compared with its names in a switch.
  enum ResponseCode : std::int32_t {
    SERVICE_TIMEOUT = -3,
    FEATURE_NOT_SUPPORTED = -2,
    SERVICE_DISCONNECTED = -1,
    USER_CANCELED = 1,
    SERVICE_UNAVAILABLE = 2,
    BILLING_UNAVAILABLE = 3,
    ITEM_UNAVAILABLE = 4,
    DEVELOPER_ERROR = 5,
    RESULT_ERROR = 6,
    ITEM_ALREADY_OWNED = 7,
    ITEM_NOT_OWNED = 8,
    // The plug-in's own.
    NOT_FOUND = 100,
    PURCHASE_PRODUCT_ID_NOT_FOUND = 101,
    ORDER_ID_NOT_FOUND = 102
  };
  static ErrorType FindErrorType(std::int32_t responseCode);

  List<Ref<IAppStoreProduct>> CreateProducts(const Text& json) const override;
  Ref<IAppStoreTransaction> CreateTransaction(const Text& json) const override;
  Ref<IAppStoreError> CreateError(const Text& json) const override;
};

}  // namespace Veltro
