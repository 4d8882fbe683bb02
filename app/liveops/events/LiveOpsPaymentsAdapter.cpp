/*
 * Serves the page's purchases and catalog reloads through the payments provider. Both return a
 * promise at once, wait for Initialize, and then run their work, which answers the promise with
 * JSON. What goes wrong on the way is turned into a LiveOpsException first, since the page
 * understands only that.
 */
#include "app/liveops/events/LiveOpsPaymentsAdapter.h"

#include "app/liveops/events/LiveOpsException.h"
#include "app/payments/store/StoreRecords.h"
#include "contracts/rewards/Award.h"

namespace Veltro {
namespace {

using PageAnswer = Ref<Promise<std::string>>;

// A failed receipt check keeps its message and gets the code ActionFailed. Other failures are
// wrapped whole, which leaves the code at Unknown, so the page reads 0 there.
Failure ForPage(const Failure& why) {
  if (dynamic_pointer_cast<const ReceiptVerificationException>(why)) {
    return MakeFailure<LiveOpsException>(LiveOpsErrorCode::ActionFailed, why->what());
  }
  return MakeFailure<LiveOpsException>(why);
}

// What the work throws is the answer, or the page would wait for ever.
template <class Work>
void AnswerWith(const PageAnswer& answer, const Work& work) {
  try {
    work();
  } catch (...) {
    answer->ReportFail(ForPage(CurrentFailure()));
  }
}

// The work is copied into a callback that may run after the caller has returned, so it must own
// what it captures. It gets the promise and has to fulfil or fail it itself, as returning normally
// doesn't answer the page.
template <class Work>
PageAnswer OnceReady(const Ref<ILiveOpsPaymentsProvider>& payments, const Work& work) {
  const auto answer = MakeRef<Promise<std::string>>();
  payments->Initialize()
      ->Then([answer, work] { AnswerWith(answer, [&] { work(answer); }); })
      ->Fail([answer](const Failure&) {
        // The cause is dropped, and the page gets a fixed code and text instead.
        answer->ReportFail(
            MakeFailure<LiveOpsException>(LiveOpsErrorCode::PluginNotInitialised,
                                          "Purchasing currently not available. Please try again later."));
      });
  return answer;
}

// Null and empty are treated alike: the key is left out.
void WriteFilled(JsonWriter& json, std::string_view key, const Text& value) {
  if (!value.value_or("").empty()) json.Key(key).Value(value);
}

void WriteProduct(JsonWriter& json, const IStoreProduct& product) {
  json.BeginObject();
  WriteFilled(json, "product_id", product.ProductId);
  WriteFilled(json, "store_product_id", product.StoreProductId);
  WriteFilled(json, "localised_price_string", product.LocalizedPriceString);
  json.Key("best_value").Value(product.IsBestValue);
  json.Key("most_popular").Value(product.IsMostPopular);
  if (product.Awards) {
    json.Key("awards").BeginArray();
    // The award's text is parsed so that it goes in as JSON and not as a quoted string. An
    // exception here fails the whole answer.
    for (const auto& award : *product.Awards) json.Value(*KeptJson::Parse(award->ToString()));
    json.EndArray();
  }
  json.EndObject();
}

std::string CatalogsText(const std::vector<Ref<IStoreProduct>>& products) {
  // The first product's catalog id stands for all, so the products must come from one catalog. An
  // empty list has no id to give and ends in the exception, not in an empty catalog.
  const Text catalogId = products.empty() ? Text() : products.front()->CatalogId;
  if (catalogId.value_or("").empty()) throw Exception("Catalog Id is empty");
  JsonWriter json;
  json.BeginObject().Key("catalogs").BeginArray().BeginObject();
  json.Key("catalog_id").Value(catalogId).Key("products").BeginArray();
  for (const auto& product : products) WriteProduct(json, *product);
  // The result has the form {"catalogs":[{"catalog_id":"a","products":[]}]}, with the products in
  // the inner list.
  return json.EndArray().EndObject().EndArray().EndObject().Text();
}

}  // namespace

LiveOpsProduct::LiveOpsProduct(Text productId, Text storeProductId) {
  ProductId = std::move(productId);
  StoreProductId = std::move(storeProductId);
  // The real price isn't known here. Price still gets an object, with an empty currency, so that
  // it isn't null.
  const auto nothing = MakeRef<DataContracts::Price>();
  nothing->Currency = "";
  Price = nothing;
}

LiveOpsCatalog::LiveOpsCatalog(Text catalogId, CatalogType type, const Ref<IProduct>& product) {
  CatalogId = std::move(catalogId);
  Type = type;
  Products = MakeList<Ref<IProduct>>({product});
}

PageAnswer LiveOpsPaymentsAdapter::Purchase(const std::string& catalogId, const std::string& productId,
                                            const std::string& storeProductId) {
  // The texts are copied, because the caller's references may be gone once Initialize is done. The
  // provider is captured as a Ref of its own, so the callback doesn't need the adapter to be
  // alive.
  return OnceReady(payments_, [=, payments = payments_](const PageAnswer& answer) {
    if (payments->IsResumptionRequired()) {
      return answer->ReportFail(MakeFailure<LiveOpsException>(LiveOpsErrorCode::PaymentNotAllowed,
                                                              "Resumption is required to continue purchase"));
    }
    const auto product = MakeRef<LiveOpsProduct>(productId, storeProductId);
    payments->Purchase(product, MakeRef<LiveOpsCatalog>(catalogId, CatalogType::Test, product), nullptr, {})
        ->Then([answer, productId](const Ref<IPaymentTransaction>& payment) {
          // If the payment is null or names no product, the page gets back the id it asked for.
          const Text bought = payment ? payment->ProductId : Text();
          JsonWriter json;
          json.BeginObject().Key("product_id").Value(bought.value_or(productId));
          answer->Dispatch(json.EndObject().Text());
        })
        ->Fail([answer](const Failure& why) { answer->ReportFail(ForPage(why)); });
  });
}

PageAnswer LiveOpsPaymentsAdapter::ReloadCatalog(const List<std::string>& tags) {
  return OnceReady(payments_, [tags, payments = payments_](const PageAnswer& answer) {
    payments->ReloadCatalogs({}, {CatalogType::LiveOps}, tags)
        ->Then([answer, payments] {
          // The AnswerWith in OnceReady has returned by the time this runs, so it needs one of its
          // own. Otherwise the exception for an empty catalog would not reach the page as its
          // answer.
          AnswerWith(answer, [&] {
            answer->Dispatch(
                CatalogsText(payments->StoreReader()->GetProductsFromCatalog(CatalogType::LiveOps)));
          });
        })
        ->Fail([answer](const Failure& why) { answer->ReportFail(ForPage(why)); });
  });
}

}  // namespace Veltro
