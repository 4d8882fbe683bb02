#pragma once

#include <cstdint>

#include "base/Exception.h"
#include "base/Ref.h"
#include "base/Text.h"

namespace Veltro {

// How the platform's store describes a product.
struct AppStoreProduct {
  Text ProductId;
  double LocalizedPrice = 0;
  Text LocalizedPriceString;
  Text LocalizedCurrencyCode;
  Text LocalizedDescription;
  Text OriginalJson;
};
using IAppStoreProduct = const AppStoreProduct;

enum class ReceiptProvider : std::int32_t { Unknown, AppStore, GooglePlay, Amazon };

// A purchase that the platform's store has taken money for.
struct AppStoreTransaction {
  Text TransactionId;
  Text ProductId;
  Text Receipt;  // never to be logged, nor its signature and its source
  Text ReceiptSignature;
  Ref<const AppStoreTransaction> OriginalTransaction;
  Veltro::ReceiptProvider ReceiptProvider = Veltro::ReceiptProvider::Unknown;
  Text OriginalJson;
};
using IAppStoreTransaction = const AppStoreTransaction;

enum class ErrorType : std::int32_t {
  Unknown,
  PluginNotInitialised,
  ActionFailed,
  InvalidArgument,
  ParsingException,
  UserCancelled,
  PaymentNotAllowed,
  ProductNotAvailable,
  ItemAlreadyOwned,
  NotSupported
};

enum class ErrorContext : std::int32_t { Bridge, GooglePlayNative, IosNative, AmazonNative };

// What the platform's store refuses. A Ref of it is a Failure, too.
class AppStoreError final : public Exception {
 public:
  AppStoreError(std::string message, ErrorType type, Text originalJson, std::int32_t platformErrorCode,
                ErrorContext context, Failure inner = {})
      : Exception(std::move(message), std::move(inner)),
        Context(context),
        Type(type),
        PlatformErrorCode(platformErrorCode),
        OriginalJson(std::move(originalJson)) {}

  // What a bridge to the plug-in has thrown.
  static Ref<const AppStoreError> From(const Failure& thrown) {
    if (const auto error = dynamic_pointer_cast<const AppStoreError>(thrown)) return error;
    return MakeRef<const AppStoreError>(thrown->what(), ErrorType::ActionFailed, Text(), 0,
                                        ErrorContext::Bridge, thrown);
  }

  const ErrorContext Context;
  const ErrorType Type;
  const std::int32_t PlatformErrorCode;
  const Text OriginalJson;
};
using IAppStoreError = const AppStoreError;

// The backend hasn't credited a purchase: because its receipt is no good, or for any other reason.
class ReceiptVerificationException final : public Exception {
 public:
  explicit ReceiptVerificationException(const Failure& inner) : Exception(inner->what(), inner) {}
};
class PaymentVerificationException final : public Exception {
 public:
  PaymentVerificationException(const Failure& inner, Text transactionId)
      : Exception(inner->what(), inner), TransactionId(std::move(transactionId)) {}

  const Text TransactionId;
};

}  // namespace Veltro
