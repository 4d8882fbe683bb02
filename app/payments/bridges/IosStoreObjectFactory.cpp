/*
 * Turns the JSON text that the App Store plug-in answers into products, transactions and errors of
 * the shop. Each Create method hands its text to Parser::ToObject, which gives none for blank text
 * and throws an AppStoreError where reading fails, so the readers here work on parsed values. An
 * object without its identifying member becomes null, or is left out of the list of products. An
 * error also passes through GetErrorType, which sorts the plug-in's number or the store's error
 * name into an ErrorType. Nothing is kept between calls.
 */
#include "app/payments/bridges/IosStoreObjectFactory.h"

#include "app/payments/bridges/JsonParser.h"

namespace Veltro {
namespace {

using Json::Parser;

// CreateProducts has already checked that there is a productIdentifier. The other members may be
// absent: 4.99 with the symbol "$" gives the text "$4.99", and without both the price is 0 and its
// text "0".
Ref<IAppStoreProduct> ReadIosProduct(const JsonValue& json) {
  const auto price = Parser::Value<double>(json, "price");
  return MakeRef<IAppStoreProduct>(AppStoreProduct{
      .ProductId = json["productIdentifier"].AsText(),
      .LocalizedPrice = price,
      .LocalizedPriceString = Parser::Value<Text>(json, "currencySymbol").value_or("") + NumberText(price),
      .LocalizedCurrencyCode = Parser::Value<Text>(json, "currencyCode"),
      .LocalizedDescription = Parser::Value<Text>(json, "localizedDescription"),
      .OriginalJson = json.Compact(),
  });
}

Ref<IAppStoreTransaction> ReadIosTransaction(const JsonValue& json) {
  // This also ends the recursion below: an absent originalTransaction is read as an empty
  // JsonValue, which has no identifier and so becomes null.
  if (!json.Has("transactionIdentifier")) return nullptr;
  return MakeRef<IAppStoreTransaction>(AppStoreTransaction{
      .TransactionId = json["transactionIdentifier"].AsText(),
      .ProductId = Parser::Value<Text>(json, "productIdentifier"),
      .Receipt = Parser::Value<Text>(json, "appReceipt"),
      .ReceiptSignature = {},
      .OriginalTransaction = ReadIosTransaction(json.Find("originalTransaction").value_or(JsonValue())),
      .ReceiptProvider = ReceiptProvider::AppStore,
      .OriginalJson = json.Compact(),
  });
}

}  // namespace

List<Ref<IAppStoreProduct>> IosStoreObjectFactory::CreateProducts(const Text& json) const {
  return Parser::ToObject(json, [](const JsonValue& message) -> List<Ref<IAppStoreProduct>> {
    // Null says that the answer was no array. An array without a single identified item gives an
    // empty list instead.
    if (!message.IsArray()) return nullptr;
    std::vector<Ref<IAppStoreProduct>> products;
    for (const JsonValue item : message.EachItem()) {
      if (item.Has("productIdentifier")) products.push_back(ReadIosProduct(item));
    }
    return MakeList(std::move(products));
  });
}

Ref<IAppStoreTransaction> IosStoreObjectFactory::CreateTransaction(const Text& json) const {
  return Parser::ToObject(json, ReadIosTransaction);
}

Ref<IAppStoreError> IosStoreObjectFactory::CreateError(const Text& json) const {
  return Parser::ToObject(json, [&](const JsonValue& message) -> Ref<IAppStoreError> {
    // One of the two is enough: an error must not pass for success.
    if (!message.Has("code") && !message.Has("domain")) return nullptr;
    // An absent code reads as 0, which no row of GetErrorType lists.
    const auto code = Parser::Value<std::int32_t>(message, "code");
    const ErrorType type = GetErrorType(code, Parser::Value<Text>(message, "domain"),
                                        Parser::Value<Text>(message, "codeString"));
    return MakeRef<IAppStoreError>(Parser::Value<Text>(message, "description").value_or(""), type, json, code,
                                   ErrorContext::IosNative);
  });
}

ErrorType IosStoreObjectFactory::GetErrorType(std::int32_t code, const Text& domain, const Text& codeString) {
  struct Row {
    std::string_view Domain, Code;
    ErrorType Type;
  };
  constexpr std::string_view Own = "Veltro";
  constexpr std::string_view Store = "SKErrorDomain";
  constexpr Row Rows[] = {
      {Own, "1", ErrorType::ActionFailed},
      {Own, "2", ErrorType::ActionFailed},
      {Own, "10", ErrorType::ActionFailed},
      {Own, "20", ErrorType::InvalidArgument},
      {Own, "30", ErrorType::InvalidArgument},
      {Own, "31", ErrorType::ItemAlreadyOwned},
      {Own, "99", ErrorType::PaymentNotAllowed},
      {Store, "SKErrorClientInvalid", ErrorType::NotSupported},
      {Store, "SKErrorPaymentCancelled", ErrorType::UserCancelled},
      {Store, "SKErrorPaymentInvalid", ErrorType::InvalidArgument},
      {Store, "SKErrorPaymentNotAllowed", ErrorType::PaymentNotAllowed},
      {Store, "SKErrorStoreProductNotAvailable", ErrorType::ProductNotAvailable},
  };
  // Own errors are matched by number: code 31 becomes "31" and gives ItemAlreadyOwned, whatever
  // codeString says. For another domain the number is ignored, so SKErrorDomain with code 31 and
  // no codeString looks for an empty name and ends as Unknown.
  const std::string name = domain == Own ? NumberText(std::int64_t{code}) : codeString.value_or("");
  for (const Row& row : Rows) {
    if (domain == row.Domain && name == row.Code) return row.Type;
  }
  return ErrorType::Unknown;
}

}  // namespace Veltro
