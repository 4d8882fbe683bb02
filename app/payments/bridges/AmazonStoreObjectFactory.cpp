/*
 * Turns the JSON answers of the Amazon plug-in into the store objects that the rest of the
 * payments code uses. Each Create method hands a reading function to Parser::ToObject, and an
 * empty JSON object gives a null result there. Products need their price worked out from the
 * displayed text, transactions get a receipt written anew for the backend, and errors get a type
 * looked up from their status. No state is kept between calls.
 */
#include "app/payments/bridges/AmazonStoreObjectFactory.h"

#include "app/payments/bridges/JsonParser.h"
#include "base/Redact.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

using Json::Parser;

// The names are compared exactly, case included. A status that isn't in the table, an empty one
// too, gives Unknown.
ErrorType FindAmazonErrorType(std::string_view status) {
  constexpr std::pair<std::string_view, ErrorType> Types[] = {
      {"INVALID_SKU", ErrorType::ActionFailed},
      {"ILLEGAL_ARGUMENT", ErrorType::InvalidArgument},
      {"ALREADY_PURCHASED", ErrorType::ActionFailed},
      {"JSON_EXCEPTION", ErrorType::ParsingException},
      {"FAILED", ErrorType::ActionFailed},
      {"UNFULFILLED_PURCHASE", ErrorType::ActionFailed},
      {"NOT_SUPPORTED", ErrorType::NotSupported},
  };
  const auto found = std::ranges::find(Types, status, &std::pair<std::string_view, ErrorType>::first);
  return found == std::end(Types) ? ErrorType::Unknown : found->second;
}

// Makes a missing part an exception that names it, so that no transaction is built without its
// user or receipt.
JsonValue ObjectIn(const JsonValue& json, std::string_view name) {
  const JsonValue object = json[name];
  if (!object.IsObject()) throw JsonException(Format("{0} is no object", name));
  return object;
}

}  // namespace

// Keeps only digits and separators, then decides what the last comma means. "4,99 €" becomes
// "4,99", whose comma has two digits after it, so the result is 4.99. "$1,299.00" becomes
// "1,299.00", whose comma is far from the end and is removed, so the result is 1299.
double AmazonStoreObjectFactory::GetPriceFromLocalizedPrice(const std::string& localizedPrice) const {
  std::string number;
  for (const char character : localizedPrice) {
    if ((character >= '0' && character <= '9') || character == '.' || character == ',' || character == '/') {
      number += character;
    }
  }
  // One or two digits at the end are a fraction. All other commas divide groups.
  const std::size_t comma = number.rfind(',');
  // The difference counts the comma itself, so 2 means one digit after it and 3 means two. In
  // "1,299" it is 4, so that comma divides groups and the price is 1299.
  if (comma != number.npos && (number.size() - comma == 2 || number.size() - comma == 3)) number[comma] = '.';
  // Must come after the step above, which has already turned a decimal comma into a point; the
  // other way round "4,99" would be read as 499.
  std::erase(number, ',');

  if (const auto price = ParseReal(number)) return *price;
  Log::Warn(this, "Localised Price format is not recognized: {0}", localizedPrice);
  Log::Warn(this, "{0} is no number", number.empty() ? "An empty text" : number);
  // A price that can't be read is logged and marked, not thrown, so one odd text doesn't cost the
  // caller the whole list of products.
  return InvalidLocalisedPrice;
}

List<Ref<IAppStoreProduct>> AmazonStoreObjectFactory::CreateProducts(const Text& json) const {
  return Parser::ToObject(json, [this](const JsonValue& message) -> List<Ref<IAppStoreProduct>> {
    if (Parser::IsEmptyObject(message)) return nullptr;
    const auto data = message.Find("productData");
    // Null says that the answer held no product data. Data that is there but has no members goes
    // on and gives a list made from no products.
    if (!data || data->IsNull()) return nullptr;
    std::vector<Ref<IAppStoreProduct>> products;
    // The id comes from the item's own "sku" and not from the member's name. The currency is told
    // once, in the message, and is repeated for each product.
    for (const auto& [sku, item] : data->EachMember()) {
      const std::string price = item["price"].AsString();
      products.push_back(MakeRef<IAppStoreProduct>(AppStoreProduct{
          .ProductId = Parser::Value<Text>(item, "sku"),
          .LocalizedPrice = GetPriceFromLocalizedPrice(price),
          .LocalizedPriceString = price,
          .LocalizedCurrencyCode = Parser::Value<Text>(message, "isoCurrencyCode"),
          .LocalizedDescription = Parser::Value<Text>(item, "description"),
          .OriginalJson = item.Compact(),
      }));
    }
    return MakeList(std::move(products));
  });
}

// The receipt is what the backend needs to ask the store about it.
Ref<IAppStoreTransaction> AmazonStoreObjectFactory::CreateTransaction(const Text& json) const {
  // For a user "u1" and a receipt "r1" the Receipt becomes {"user_id":"u1","receipt_id":"r1"},
  // while OriginalJson keeps the whole answer.
  return Parser::ToObject(json, [&](const JsonValue& message) -> Ref<IAppStoreTransaction> {
    if (Parser::IsEmptyObject(message)) return nullptr;
    const JsonValue user = ObjectIn(message, "userData");
    const JsonValue receipt = ObjectIn(message, "receipt");
    const Text receiptId = Parser::Value<Text>(receipt, "receiptId");
    // Done before the id goes into the transaction, so that it is registered by the time others
    // can log it.
    KeepSecret(receiptId.value_or(""));  // it is the transaction's id too, which stands in many lines
    JsonWriter proof;
    proof.BeginObject().Key("user_id").Value(Parser::Value<Text>(user, "userId"));
    proof.Key("receipt_id").Value(receiptId).EndObject();
    return MakeRef<IAppStoreTransaction>(AppStoreTransaction{
        .TransactionId = receiptId,
        .ProductId = Parser::Value<Text>(receipt, "sku"),
        .Receipt = proof.Text(),
        .ReceiptSignature = {},
        .OriginalTransaction = {},
        .ReceiptProvider = ReceiptProvider::Amazon,
        .OriginalJson = json,
    });
  });
}

// With {"requestStatus":"INVALID_SKU"} and no message, the error's text is "INVALID_SKU" and its
// type ActionFailed. The code is 0 because the type here comes from a text.
Ref<IAppStoreError> AmazonStoreObjectFactory::CreateError(const Text& json) const {
  return Parser::ToObject(json, [&](const JsonValue& message) -> Ref<IAppStoreError> {
    if (Parser::IsEmptyObject(message)) return nullptr;
    const auto textOf = [&](const char* name) { return Parser::Value<Text>(message, name).value_or(""); };
    std::string status = textOf("requestStatus");
    // The status may stand under either name; the second is read only if the first is absent or
    // empty.
    if (status.empty()) status = textOf("REQUEST_STATUS");
    const std::string text = textOf("errorMessage");
    return MakeRef<IAppStoreError>(text.empty() ? status : text, FindAmazonErrorType(status), json, 0,
                                   ErrorContext::AmazonNative);
  });
}

}  // namespace Veltro
