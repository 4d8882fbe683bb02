/*
 * Turns the JSON answers of the Google Play plug-in into products, transactions and errors. Each
 * Create method hands a reading function to Parser::ToObject and gives null if the answer holds
 * nothing. Numeric response codes pass through FindErrorType, which maps them to the error types
 * that the app shares between stores. Nothing is remembered from one call to the next.
 */
#include "app/payments/bridges/GoogleStoreObjectFactory.h"

#include "app/payments/bridges/JsonParser.h"

namespace Veltro {
namespace {

// Google Play tells prices in millionths of the currency's unit: 4990000 is 4.99.
constexpr double MicrosPerUnit = 1'000'000;

// The number and the shown text are separate fields of the answer, so the price needs no reading
// of a localised text.
Ref<IAppStoreProduct> ReadGoogleProduct(const JsonValue& json) {
  return MakeRef<IAppStoreProduct>(AppStoreProduct{
      .ProductId = json["sku"].AsText(),
      .LocalizedPrice = json["priceAmountMicros"].AsDouble() / MicrosPerUnit,
      .LocalizedPriceString = json["price"].AsText(),
      .LocalizedCurrencyCode = json["priceCurrencyCode"].AsText(),
      .LocalizedDescription = json["description"].AsText(),
      .OriginalJson = json["originalJson"].AsText(),
  });
}

}  // namespace

List<Ref<IAppStoreProduct>> GoogleStoreObjectFactory::CreateProducts(const Text& json) const {
  return Json::Parser::ToObject(json, [](const JsonValue& message) -> List<Ref<IAppStoreProduct>> {
    // Products come as an array. An object, whatever it holds, and an array without items both
    // count as no products.
    if (message.IsObject() || message.Size() == 0) return nullptr;
    std::vector<Ref<IAppStoreProduct>> products;
    for (const JsonValue item : message.EachItem()) products.push_back(ReadGoogleProduct(item));
    return MakeList(std::move(products));
  });
}

Ref<IAppStoreTransaction> GoogleStoreObjectFactory::CreateTransaction(const Text& json) const {
  return Json::Parser::ToObject(json, [](const JsonValue& message) -> Ref<IAppStoreTransaction> {
    if (Json::Parser::IsEmptyObject(message)) return nullptr;
    // This is the text that Google Play has signed. It is passed on exactly as received, since
    // even another order of fields or spacing would no longer match the signature.
    const Text receipt = message["originalJson"].AsText();
    return MakeRef<IAppStoreTransaction>(AppStoreTransaction{
        .TransactionId = message["orderId"].AsText(),
        .ProductId = message["sku"].AsText(),
        .Receipt = receipt,
        .ReceiptSignature = message["signature"].AsText(),
        .OriginalTransaction = {},
        .ReceiptProvider = ReceiptProvider::GooglePlay,
        .OriginalJson = receipt,
    });
  });
}

// A code of 1 gives UserCancelled, and the 1 itself goes into the error too, because several codes
// share one type and couldn't be told apart afterwards. Without a debug message the text is empty.
Ref<IAppStoreError> GoogleStoreObjectFactory::CreateError(const Text& json) const {
  return Json::Parser::ToObject(json, [&](const JsonValue& message) -> Ref<IAppStoreError> {
    if (Json::Parser::IsEmptyObject(message)) return nullptr;
    const std::int32_t code = message["responseCode"].AsInt();
    return MakeRef<IAppStoreError>(message["debugMessage"].AsText().value_or(""), FindErrorType(code), json,
                                   code, ErrorContext::GooglePlayNative);
  });
}

// Takes a plain integer, so a code that the enum doesn't know is allowed and ends in the default
// branch.
ErrorType GoogleStoreObjectFactory::FindErrorType(std::int32_t responseCode) {
  switch (responseCode) {
    // These failures have different causes, from a lost connection to an unknown order, but share
    // one type.
    case SERVICE_TIMEOUT:
    case SERVICE_DISCONNECTED:
    case SERVICE_UNAVAILABLE:
    case BILLING_UNAVAILABLE:
    case RESULT_ERROR:
    case ITEM_NOT_OWNED:
    case ORDER_ID_NOT_FOUND:
      return ErrorType::ActionFailed;
    case FEATURE_NOT_SUPPORTED:
      return ErrorType::NotSupported;
    case USER_CANCELED:
      return ErrorType::UserCancelled;
    case ITEM_UNAVAILABLE:
      return ErrorType::ProductNotAvailable;
    case DEVELOPER_ERROR:
      return ErrorType::InvalidArgument;
    // Has a type of its own, so a caller can tell a product that the player already has from a
    // purchase that merely failed.
    case ITEM_ALREADY_OWNED:
      return ErrorType::ItemAlreadyOwned;
    case PURCHASE_PRODUCT_ID_NOT_FOUND:
      return ErrorType::PaymentNotAllowed;
    // 0 ends here, as does NOT_FOUND.
    default:
      return ErrorType::Unknown;
  }
}

}  // namespace Veltro
