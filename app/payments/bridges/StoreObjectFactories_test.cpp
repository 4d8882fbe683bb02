/*
 * Feeds JSON messages to the store factories of Google, Amazon and the App Store and compares what
 * they make of them with a line of text. The overloads of Told flatten a product list, a
 * transaction or an error into such a line, and Check runs a table of messages through one Create
 * method. A row expects "none" for a null result and "unreadable" for a parsing error. The enums
 * appear as their numbers, so a change in their order breaks these rows.
 */
#include <gmock/gmock.h>

#include "app/payments/bridges/AmazonStoreObjectFactory.h"
#include "app/payments/bridges/GoogleStoreObjectFactory.h"
#include "app/payments/bridges/IosStoreObjectFactory.h"
#include "base/Format.h"
#include "core/log/LogTargets.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

// A null list gives "none" and an empty one gives "", so the rows can tell the two apart. An
// absent text leaves two spaces in a row.
std::string Told(const List<Ref<IAppStoreProduct>>& products) {
  if (!products) return "none";
  std::string told;
  for (const auto& one : *products) {
    told += Format("{0} {1} {2} {3} {4} {5};", one->ProductId, one->LocalizedPrice, one->LocalizedPriceString,
                   one->LocalizedCurrencyCode, one->LocalizedDescription, one->OriginalJson);
  }
  return told;
}

// Calls itself for the original transaction, so a chain is told from the newest to the oldest and
// ends with the "none" of the null behind the last one.
std::string Told(const Ref<IAppStoreTransaction>& transaction) {
  if (!transaction) return "none";
  return Format("{0} {1} {2} {3} by {4}, before: {5}", transaction->TransactionId, transaction->ProductId,
                transaction->Receipt, transaction->ReceiptSignature.value_or("unsigned"),
                static_cast<int>(transaction->ReceiptProvider), Told(transaction->OriginalTransaction));
}

std::string Told(const Ref<IAppStoreError>& error) {
  if (!error) return "none";
  return Format("{0}: {1} {2} of {3}", error->what(), static_cast<int>(error->Type), error->PlatformErrorCode,
                static_cast<int>(error->Context));
}

struct Row {
  const char* Json;
  std::string Told;
};

// The overload of Told follows from what the member function returns. A row that expects
// "unreadable" also fails when nothing is thrown, because the result is then told as something
// else.
template <class Factory, class Create>
void Check(Create create, std::initializer_list<Row> rows) {
  for (const auto& [json, told] : rows) {
    try {
      EXPECT_EQ(Told((Factory().*create)(json)), told) << json;
    } catch (const AppStoreError& error) {
      EXPECT_EQ(told, "unreadable") << json << FullText(error);
      EXPECT_STREQ(error.what(), "Unable to parse json");
      EXPECT_EQ(error.Type, ErrorType::ParsingException);
      // The error has to carry the message unchanged, so that a failure can be traced to its text.
      EXPECT_EQ(error.OriginalJson, json);
    }
  }
}

TEST(GoogleStoreObjectFactoryTest, ReadsTheMessagesOfThePlugin) {
  using Google = GoogleStoreObjectFactory;
  // The price comes from millionths: 990000 gives 0.99 and 1000000 gives 1, while the localized
  // text is passed on as it is. A null description is read as absent, but a product with nothing
  // except its sku is unreadable.
  Check<Google>(&Google::CreateProducts,
                {{" ", "none"},
                 {"[]", "none"},
                 {"{}", "none"},
                 {"{", "unreadable"},
                 {R"([{"sku": "a"}])", "unreadable"},
                 {R"([{"sku": "a", "priceAmountMicros": 990000, "price": "0,99 €", "priceCurrencyCode": "EUR",
                       "description": "Bag", "originalJson": "A"},
                      {"sku": "b", "priceAmountMicros": 1000000, "price": "£1", "priceCurrencyCode": "GBP",
                       "description": null, "originalJson": "B"}])",
                  "a 0.99 0,99 € EUR Bag A;b 1 £1 GBP  B;"}});
  // An order id alone is not enough: the message throws instead of giving a half-filled
  // transaction.
  Check<Google>(&Google::CreateTransaction,
                {{"{}", "none"},
                 {R"({"orderId": "G1"})", "unreadable"},
                 {R"({"orderId": "G1", "sku": "a", "originalJson": "{}", "signature": "S"})",
                  "G1 a {} S by 2, before: none"}});
  // The response code picks the type and is kept beside it: 1 gives type 5, a cancelled purchase,
  // and 100 gives 0, which is Unknown.
  Check<Google>(&Google::CreateError, {{"{}", "none"},
                                       {"[1]", "unreadable"},
                                       {R"({"responseCode": 1, "debugMessage": "No"})", "No: 5 1 of 1"},
                                       {R"({"responseCode": 101, "debugMessage": "No"})", "No: 6 101 of 1"},
                                       {R"({"responseCode": 100, "debugMessage": "No"})", "No: 0 100 of 1"}});
}

TEST(AmazonStoreObjectFactoryTest, ReadsTheMessagesOfThePlugin) {
  using Amazon = AmazonStoreObjectFactory;
  // Products are members of an object here and keep the order of the message, b before a. The
  // identifier is read from sku and not from the member's name, so the second product has an empty
  // one. The number 4.99 is taken out of the text "$4.99".
  Check<Amazon>(&Amazon::CreateProducts,
                {{"{}", "none"},
                 {R"({"isoCurrencyCode": "USD"})", "none"},
                 {R"({"productData": {"a": {"sku": "a"}}})", "unreadable"},
                 {R"({"isoCurrencyCode": "USD", "productData": {"b": {"sku": "b", "price": "$4.99"},
                                                                "a": {"price": "$1", "description": "Bag"}}})",
                  R"(b 4.99 $4.99 USD  {"sku":"b","price":"$4.99"}; 1 $1 USD Bag )"
                  R"({"price":"$1","description":"Bag"};)"}});
  // The receipt is put together from the user's and the receipt's identifiers. A message with a
  // user but a null receipt is unreadable, not none.
  Check<Amazon>(&Amazon::CreateTransaction,
                {{"{}", "none"},
                 {R"({"userData": {"userId": "U"}, "receipt": null})", "unreadable"},
                 {R"({"userData": {"userId": "U"}, "receipt": {"receiptId": "R", "sku": "a"}})",
                  R"(R a {"user_id":"U","receipt_id":"R"} unsigned by 3, before: none)"}});
  // The status is accepted under either spelling of its key and serves as the message when there
  // is no errorMessage. Its value is case-sensitive: "FAILED" gives type 2, "failed" gives 0.
  Check<Amazon>(&Amazon::CreateError,
                {{"{}", "none"},
                 {R"({"REQUEST_STATUS": "NOT_SUPPORTED"})", "NOT_SUPPORTED: 9 0 of 3"},
                 {R"({"requestStatus": "FAILED", "errorMessage": "No"})", "No: 2 0 of 3"},
                 {R"({"requestStatus": "failed"})", "failed: 0 0 of 3"}});
}

TEST(AmazonStoreObjectFactoryTest, ReadsAPriceInAnyLanguage) {
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  const Lumen::TestLog log;
  // A comma before two digits is read as a decimal one, so "4,99" is 4.99, and before three digits
  // as a separator, so "1,234" is 1234. A price that can't be read gives -1.
  const std::pair<const char*, double> rows[] = {{"$4.99", 4.99},    {"4,99", 4.99}, {"4,99 €", 4.99},
                                                 {"1,234", 1234},    {"¥120", 120},  {"$1,234.50", 1234.5},
                                                 {"1.234,56 €", -1}, {"Free", -1}};
  for (const auto& [text, price] : rows) {
    EXPECT_EQ(AmazonStoreObjectFactory().GetPriceFromLocalizedPrice(text), price) << text;
  }
  // The log is opened before the loop, so this counts the entries of all the prices together.
  EXPECT_EQ(log.size(), 4);
}

TEST(IosStoreObjectFactoryTest, ReadsTheMessagesOfThePlugin) {
  using Ios = IosStoreObjectFactory;
  // A product without an identifier is skipped without an error, which leaves an empty list. One
  // with nothing but its identifier is kept with the price 0.
  Check<Ios>(&Ios::CreateProducts,
             {{"{}", "none"},
              {R"([{"price": 1}])", ""},
              {R"([{"productIdentifier": "a", "price": 4.99, "currencySymbol": "$", "currencyCode": "USD"},
                   {"productIdentifier": "b"}])",
               R"(a 4.99 $4.99 USD  {"productIdentifier":"a","price":4.99,"currencySymbol":"$",)"
               R"("currencyCode":"USD"};b 0 0   {"productIdentifier":"b"};)"}});
  // The empty innermost object has no identifier and so ends the chain as "none".
  Check<Ios>(&Ios::CreateTransaction,
             {{"{}", "none"},
              {R"({"transactionIdentifier": "2", "productIdentifier": "a", "appReceipt": "R",
                   "originalTransaction": {"transactionIdentifier": "1", "originalTransaction": {}}})",
               "2 a R unsigned by 1, before: 1   unsigned by 1, before: none"}});
  // The same number 31 is type 8 in the plug-in's own domain and 0 in the store's, where only
  // codeString counts. A code without a domain is still an error, of type 0.
  Check<Ios>(
      &Ios::CreateError,
      {{"{}", "none"},
       {R"({"code": 31, "domain": "Veltro", "description": "No"})", "No: 8 31 of 2"},
       {R"({"code": 5, "domain": "Veltro"})", ": 0 5 of 2"},
       {R"({"code": 31, "domain": "SKErrorDomain"})", ": 0 31 of 2"},
       {R"({"code": 1, "domain": "SKErrorDomain", "codeString": "SKErrorPaymentCancelled"})", ": 5 1 of 2"},
       {R"({"code": 3})", ": 0 3 of 2"}});
}

}  // namespace
}  // namespace Veltro
