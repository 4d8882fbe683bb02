/*
 * Words the store's offers, orders and refusals as the JSON that the app expects from each
 * plug-in. There is one constant table of functions for each store; the plug-in calls through the
 * table it was given and needn't know which store it plays. Both tables share the price text,
 * which follows the language of the phone, and the refusals, which carry a code for either store.
 */
#include "sandbox/device/StoreSpeech.h"

#include "base/Format.h"
#include "base/Guid.h"
#include "base/Json.h"
#include "lumen/device/App.h"
#include "lumen/device/SystemLanguage.h"
#include "sandbox/services/StoreReceipt.h"

namespace Veltro {

std::string StoreOffer::Price() const {
  // Adding 100 and dropping the first digit keeps a leading zero: 1990000 gives 199 and then "99",
  // and 10000000 gives 100 and then "00". Parts of a cent are cut off.
  const std::string cents = std::to_string(100 + Micros / 10'000 % 100).substr(1);
  const std::string sign = Currency == "USD" ? "$" : Currency;
  if (Lumen::App::Language() == Lumen::SystemLanguage::French) {
    // French prices have a comma, and the currency follows behind a narrow space that doesn't
    // break: "10,00 EUR".
    return Format("{0},{1}\u202F{2}", Micros / 1'000'000, cents, sign);
  }
  // The dollar sign touches the number, as in "$1.99"; a currency code is set apart, as in "EUR
  // 10.00".
  return Format("{0}{1}{2}.{3}", sign, sign == "$" ? "" : " ", Micros / 1'000'000, cents);
}

// Amazon's word is the same for a cancelled purchase, a failed one and an unknown order, so there
// only the message tells them apart. Google's number differs for each. Being constinit, they are
// ready before any code runs that initialises other globals.
constinit const StoreRefusal StoreRefusal::Cancelled{1, "FAILED", "The player has cancelled"};
constinit const StoreRefusal StoreRefusal::Failed{6, "FAILED", "The store has failed"};
constinit const StoreRefusal StoreRefusal::Owed{7, "ALREADY_PURCHASED", "An order of it isn't finished"};
constinit const StoreRefusal StoreRefusal::UnknownProduct{101, "INVALID_SKU", "There is no such product"};
constinit const StoreRefusal StoreRefusal::UnknownOrder{102, "FAILED", "There is no such order"};

constinit const StoreSpeech StoreSpeech::Google{
    .Replies = {"initComplete", "fetchComplete", "purchaseComplete", "finishComplete", "resyncComplete"},
    .Products =
        [](const std::vector<StoreOffer>& offers) {
          JsonWriter json;
          json.BeginArray();
          for (const StoreOffer& offer : offers) {
            json.BeginObject().Key("sku").Value(offer.Sku).Key("priceAmountMicros").Value(offer.Micros);
            json.Key("price").Value(offer.Price()).Key("priceCurrencyCode").Value(offer.Currency);
            json.Key("description").Value(offer.Name).Key("originalJson").Value("{}").EndObject();
          }
          return json.EndArray().Text();
        },
    .Payment =
        [](const Store::Order& order) {
          const StoreReceipt receipt{order.Id, order.Sku};
          // A refused purchase has no id, and then receipt and signature stay empty, so nothing in
          // the answer can pass for a proof of payment.
          const bool isSold = !order.Id.empty();
          JsonWriter json;
          json.BeginObject().Key("orderId").Value(order.Id).Key("sku").Value(order.Sku);
          json.Key("originalJson").Value(isSold ? receipt.Data() : "");
          json.Key("signature").Value(isSold ? receipt.Signature() : "");
          return json.EndObject().Text();
        },
    .Error =
        [](const StoreRefusal& refusal) {
          JsonWriter json;
          json.BeginObject().Key("responseCode").Value(refusal.Google);
          return json.Key("debugMessage").Value(refusal.Message).EndObject().Text();
        },
    .NewId = [](const std::string&) { return "G" + NewGuid(); },
};

constinit const StoreSpeech StoreSpeech::Amazon{
    .Replies = {"onInitComplete", "onFetchComplete", "onPurchasingComplete", "onFinishComplete",
                "onResyncComplete"},
    .Products =
        [](const std::vector<StoreOffer>& offers) {
          JsonWriter json;
          // One currency code stands for the whole answer and comes from the first offer. An empty
          // list has none, hence the check before the access.
          json.BeginObject().Key("isoCurrencyCode").Value(offers.empty() ? "USD" : offers[0].Currency);
          json.Key("productData").BeginObject();
          for (const StoreOffer& offer : offers) {
            // The products are the members of an object under their ids, where Google has an
            // array.
            json.Key(offer.Sku).BeginObject().Key("sku").Value(offer.Sku);
            json.Key("price").Value(offer.Price()).Key("description").Value(offer.Name).EndObject();
          }
          return json.EndObject().EndObject().Text();
        },
    .Payment =
        [](const Store::Order& order) {
          JsonWriter json;
          json.BeginObject().Key("userData").BeginObject().Key("userId").Value("sandbox").EndObject();
          // There is no signature here. The receipt's id is the order's id, which was made from
          // the product's id as well, so the product can be read from it. For a refused purchase
          // it is empty.
          json.Key("receipt").BeginObject().Key("receiptId").Value(order.Id).Key("sku").Value(order.Sku);
          return json.EndObject().EndObject().Text();
        },
    .Error =
        [](const StoreRefusal& refusal) {
          JsonWriter json;
          json.BeginObject().Key("requestStatus").Value(refusal.Amazon);
          return json.Key("errorMessage").Value(refusal.Message).EndObject().Text();
        },
    .NewId = [](const std::string& sku) { return StoreReceipt::AmazonId("A" + NewGuid(), sku); },
};

}  // namespace Veltro
