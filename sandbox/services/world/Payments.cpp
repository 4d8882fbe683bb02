#include "sandbox/services/world/Payments.h"

#include <algorithm>

#include "base/Format.h"
#include "sandbox/services/StoreReceipt.h"
#include "sandbox/services/world/Loyalty.h"

namespace Veltro {
namespace {

using Payment = PaymentsBook::Payment;

constexpr int ReceiptRefused = 2002;
constexpr int ProductUnknown = 2004;
constexpr int PaidBefore = 2007;

constexpr const char* CatalogsFile = "payments_catalogs.json";

std::string FieldOf(const BackendCall& call, std::string_view name) {
  return call.Request.Field(name).value_or("");
}

// ---- What is sold

// Also those whose products are offered after the products of another one.
std::vector<JsonValue> AllCatalogs(const JsonValue& file) {
  std::vector<JsonValue> all;
  for (const JsonValue catalog : file["catalogs"].EachItem()) {
    all.push_back(catalog);
    if (const auto upsale = catalog.Find("upsale_catalog")) all.push_back(*upsale);
  }
  return all;
}

void WriteCatalogs(BackendCall& call) {
  const KeptJson file = call.World.Sample(CatalogsFile);
  std::vector<std::string> types = call.Request.Fields("types[]");
  if (types.empty()) types.push_back(call.Request.Field("type").value_or("general"));
  std::vector<JsonValue> asked;
  for (const std::string& type : types) {
    for (const JsonValue& catalog : AllCatalogs(*file)) {
      if (catalog.TextOf("type") == type) asked.push_back(catalog);
    }
  }
  JsonWriter& list = call.Member("catalogs");  // which a single one does without
  if (asked.size() == 1) {
    call.Member("catalog").Value(asked[0]);
    // Clients don't look for it inside.
    if (const auto upsale = asked[0].Find("upsale_catalog")) call.Member("upsale_catalog").Value(*upsale);
  } else {
    list.BeginArray();
    for (const JsonValue& catalog : asked) list.Value(catalog);
    list.EndArray();
  }
}

struct Offer {
  std::string CatalogId;
  JsonValue Product;

  std::string operator[](std::string_view name) const { return Product.TextOf(name); }
};

// The first one that is meant, those of the shop before all others.
std::optional<Offer> FindOffer(const JsonValue& file, const std::function<bool(const Offer&)>& isMeant) {
  for (const JsonValue& catalog : AllCatalogs(file)) {
    for (const JsonValue product : catalog["products"].EachItem()) {
      if (const Offer offer{catalog.TextOf("catalog_id"), product}; isMeant(offer)) return offer;
    }
  }
  return {};
}

// ---- What players are about to buy

struct IntentsCorner {
  struct Intent {
    std::string Id;
    std::string StoreProductId;
    std::string CatalogId;
    std::string ProductId;
  };
  std::vector<Intent> Open;  // the newest first

  // Closes the one of that id. Without an id it is the newest for the store's product.
  Intent Close(const std::string& id, const std::string& storeProductId = {}) {
    const auto found = std::ranges::find_if(Open, [&](const Intent& intent) {
      return id.empty() ? intent.StoreProductId == storeProductId : intent.Id == id;
    });
    if (found == Open.end()) return {};
    const Intent closed = *found;
    Open.erase(found);
    return closed;
  }
};
BOOST_DESCRIBE_STRUCT(IntentsCorner::Intent, (), (Id, StoreProductId, CatalogId, ProductId))
BOOST_DESCRIBE_STRUCT(IntentsCorner, (), (Open))

void AnswerIntent(BackendCall& call) {
  call.SaveAtOnce();
  auto& corner = call.Account.Keep<IntentsCorner>();
  if (call.Request.Method == "DELETE") {
    corner.Close(FieldOf(call, "intent_id"));
    return;
  }
  const std::string id = Format("i{0}", ++call.World.Keep<PaymentsBook>().Intents);
  const JsonValue& body = *call.Json;
  corner.Open.insert(corner.Open.begin(), {id, body.TextOf("store_product_id"), body.TextOf("catalog_id"),
                                           body.TextOf("product_id")});
  call.Member("intent_id").Value(id);
}

// ---- What they have paid for

StoreReceipt ReceiptOf(const BackendCall& call) {
  const auto receipt = StoreReceipt::Read(FieldOf(call, "receipt_data"), FieldOf(call, "receipt_signature"));
  if (!receipt || receipt->TransactionId != FieldOf(call, "transaction_id")) {
    BackendCall::Refuse(ReceiptRefused, "The store has confirmed no such transaction");
  }
  return *receipt;
}

// An app that was killed right after a purchase knows no more than the store does.
Offer FindBought(BackendCall& call, const JsonValue& file, const std::string& storeProductId) {
  const auto intent = call.Account.Keep<IntentsCorner>().Close(FieldOf(call, "intent_id"), storeProductId);
  std::string catalogId = FieldOf(call, "catalog_id");
  std::string productId = FieldOf(call, "product_id");
  if (catalogId.empty()) {
    catalogId = intent.CatalogId;
    productId = intent.ProductId;
  }
  const auto bought = FindOffer(file, [&](const Offer& offer) {
    if (catalogId.empty()) return offer["store_product_id"] == storeProductId;
    return offer.CatalogId == catalogId && offer["product_id"] == productId;
  });
  if (!bought) BackendCall::Refuse(ProductUnknown, "There is no such product");
  if ((*bought)["store_product_id"] != storeProductId) {
    BackendCall::Refuse(ReceiptRefused, "The store has sold another product");
  }
  return *bought;
}

JsonValue Segments(const KeptJson& session) { return (*session)["upsale_wheel_multipliers"]; }

// Each player wins them in turn, and the second one first.
std::string NextSegment(BackendCall& call) {
  const auto turned = std::ranges::count_if(call.World.Keep<PaymentsBook>().Payments, [&](const auto& entry) {
    return entry.second.Player == call.Account.PlatformAccountId && !entry.second.MultiplierId.empty();
  });
  const KeptJson session = call.World.Sample("session_start.json");
  const JsonValue segments = Segments(session);
  return segments[(static_cast<std::size_t>(turned) + 1) % segments.Size()].TextOf("id");
}

const Payment& Credit(BackendCall& call, const StoreReceipt& receipt) {
  const KeptJson file = call.World.Sample(CatalogsFile);
  const Offer bought = FindBought(call, *file, receipt.StoreProductId);
  Payment payment{.Player = call.Account.PlatformAccountId,
                  .StoreProductId = receipt.StoreProductId,
                  .CatalogId = bought.CatalogId,
                  .ProductId = bought["product_id"],
                  .ProductType = bought["product_type"],
                  .Currency = bought.Product["price"].TextOf("currency")};
  if (payment.ProductType == "upsale_wheel") payment.MultiplierId = NextSegment(call);
  payment.Coins = CoinsFor(call.World, payment);
  call.Account.Balance.Add(payment.Coins, Purse::Payment);
  AddLoyaltyPoints(call.World, call.Account, bought.Product["loyalty_points"].AsLong());
  return call.World.Keep<PaymentsBook>().Payments[receipt.TransactionId] = std::move(payment);
}

void WritePayment(JsonWriter& json, const std::string& id, const Payment& payment, bool wasCredited) {
  json.BeginObject().Key("transaction_id").Value(id).Key("product_id").Value(payment.ProductId);
  json.Key("product_type").Value(payment.ProductType).Key("amount").Value(payment.Coins);
  json.Key("currency").Value(payment.Currency);
  if (!payment.MultiplierId.empty()) json.Key("multiplier_id").Value(payment.MultiplierId);
  if (wasCredited) json.Key("transaction_was").Value(true);
  json.EndObject();
}

void CreatePayment(BackendCall& call) {
  call.SaveAtOnce();
  const StoreReceipt receipt = ReceiptOf(call);
  call.Once(receipt.TransactionId);
  if (call.World.Keep<PaymentsBook>().Payments.contains(receipt.TransactionId)) {
    BackendCall::Refuse(PaidBefore, "This transaction was credited before");
  }
  const Payment& payment = Credit(call, receipt);
  WritePayment(call.Member("payment"), receipt.TransactionId, payment, false);
  if (!payment.MultiplierId.empty()) {
    call.Member("upsale_wheel_multipliers").Value(Segments(call.World.Sample("session_start.json")));
  }
}

void ResumePayment(BackendCall& call) {
  call.SaveAtOnce();
  const StoreReceipt receipt = ReceiptOf(call);
  const auto& known = call.World.Keep<PaymentsBook>().Payments;
  const auto found = known.find(receipt.TransactionId);
  const bool wasCredited = found != known.end();
  JsonWriter& json = call.Member("payments").BeginArray();
  WritePayment(json, receipt.TransactionId, wasCredited ? found->second : Credit(call, receipt), wasCredited);
  json.EndArray();
}

const Row<BackendWorld> payments(70, [](BackendWorld& world) {
  world.Answer("/api/payments_catalogs", WriteCatalogs);
  world.AnswerService("/api/purchase_intent", AnswerIntent);
  world.AnswerService("/api/purchase_intent/upsale", AnswerIntent);
  world.Answer("/api/create_payment", CreatePayment);
  world.Answer("/api/process_unconsumed_payments", ResumePayment);
});

}  // namespace

std::int64_t CoinsFor(BackendWorld& world, const Payment& payment) {
  const KeptJson file = world.Sample(CatalogsFile);
  const auto product = FindOffer(*file, [&](const Offer& offer) {
    return offer.CatalogId == payment.CatalogId && offer["product_id"] == payment.ProductId;
  });
  std::int64_t coins = product ? product->Product["game_amount"].AsLong() : 0;
  const KeptJson session = world.Sample("session_start.json");
  for (const JsonValue segment : Segments(session).EachItem()) {
    if (segment.TextOf("id") == payment.MultiplierId) coins *= segment["multiplier"].AsLong();
  }
  return coins;
}

}  // namespace Veltro
