/*
 * Sells the products of the backend's catalogue through two plug-in classes, which share one
 * implementation and differ in the speech object that words their answers. A call from the app
 * reads the catalogue or the ledger file, and its answer goes through one shared talk object to a
 * method of the app's callback. The ledger is the sole record of orders: nothing of it is kept in
 * memory between calls, and a mutex guards each reading and change. An order exists once it is
 * written, is owed until the app finishes it, and until then blocks another purchase of the same
 * product.
 */
#include "sandbox/device/Store.h"

#include <algorithm>
#include <cmath>
#include <mutex>

#include "base/Format.h"
#include "base/Json.h"
#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Files.h"
#include "sandbox/device/AndroidClass.h"
#include "sandbox/device/PluginTalk.h"
#include "sandbox/device/StoreSpeech.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Order = Store::Order;
using Reply = Store::Reply;

// Wherever a catalogue has them.
void CollectOffers(const JsonValue& json, std::vector<StoreOffer>& offers) {
  // Plain values end the recursion.
  if (!json.IsObject() && !json.IsArray()) return;
  if (const auto sku = json.Find("store_product_id")) {
    const JsonValue price = json["price"];
    // Prices become whole millionths: 1.99 gives 1990000. Rounding matters, because the product
    // can lie just below the whole number and cutting it off would lose a millionth.
    offers.push_back({sku->AsString(), json.TextOf("name"), std::llround(price["amount"].AsDouble() * 1e6),
                      price["currency"].AsString()});
  }
  // Goes on into the product itself as well. Offers are thus collected in the order of the
  // document, on which the choice among equal ids relies.
  for (const JsonValue item : json.EachItem()) CollectOffers(item, offers);
}

// Reads the file anew at each call, so a changed catalogue counts from the next fetch or purchase.
std::vector<StoreOffer> ReadOffers() {
  const auto folder = Lumen::App::Paths().Packaged.parent_path() / "backend";
  std::vector<StoreOffer> offers;
  CollectOffers(*KeptJson::Parse(Lumen::Files::Read(folder / "payments_catalogs.json")), offers);
  return offers;
}

// Several products can have one id in the store; the first one tells its price.
std::optional<StoreOffer> FindOffer(const std::vector<StoreOffer>& offers, const std::string& sku) {
  const auto found = std::ranges::find(offers, sku, &StoreOffer::Sku);
  return found == offers.end() ? std::nullopt : std::optional(*found);
}

// Guards the file, which is read and written as a whole.
std::mutex ledgerMutex;

std::filesystem::path LedgerFile() { return Lumen::App::Paths().Persistent / "sandbox-store.json"; }

// The caller must hold the mutex. Without a file there are no orders yet. Only broken JSON is
// handled here; other exceptions go on to the caller, who must not take them for an empty ledger.
std::vector<Order> ReadLedger() {
  std::vector<Order> orders;
  if (!exists(LedgerFile())) return orders;
  try {
    const auto ledger = KeptJson::Parse(Lumen::Files::Read(LedgerFile()));
    for (const JsonValue order : (*ledger)["orders"].EachItem()) {
      orders.push_back({order["id"].AsString(), order["sku"].AsString(), order["micros"].AsLong(),
                        order["currency"].AsString(), order["finished"].AsBool()});
    }
    return orders;
  } catch (const JsonException&) {
    // Keeps the broken file under another name, since the next order would otherwise overwrite it.
    Lumen::Files::MoveAside(LedgerFile());
    return {};
  }
}

// Replaces the whole file, so the caller must hold the mutex from its reading until here, or an
// order written in between would be lost.
void WriteLedger(const std::vector<Order>& orders) {
  JsonWriter json;
  json.BeginObject().Key("orders").BeginArray();
  for (const Order& order : orders) {
    json.BeginObject().Key("id").Value(order.Id).Key("sku").Value(order.Sku);
    json.Key("micros").Value(order.Micros).Key("currency").Value(order.Currency);
    json.Key("finished").Value(order.Finished).EndObject();
  }
  json.EndArray().EndObject();
  Lumen::Files::Write(LedgerFile(), json.Text());
}

// A finished order doesn't count, which lets a product be bought again and again.
bool IsOwed(const std::vector<Order>& orders, const std::string& sku) {
  return std::ranges::any_of(orders, [&](const Order& order) { return order.Sku == sku && !order.Finished; });
}

// Shared by both plug-ins, so the static functions for tests reach whichever of them the app has
// created.
PluginTalk<Reply> storeTalk;
const ProcessState freshStore([] { storeTalk.Reset(); });

// Shared ownership lets the buttons of a panel keep the plug-in alive after the call that opened
// it has returned.
class StorePlugin final : public Java::Object, public std::enable_shared_from_this<StorePlugin> {
 public:
  StorePlugin(const StoreSpeech& speech, Ref<Java::Object> callback)
      : speech_(speech), callback_(std::move(callback)) {}

 private:
  Java::Value Answer(std::string_view method, std::span<const Java::Value> arguments) override {
    // Read on demand, because some methods, such as "init", come without arguments.
    const auto text = [&] { return std::get<Text>(arguments[0]).value(); };
    if (method == "init") {
      Init();
    } else if (method == "fetch") {
      Fetch(std::get<std::vector<std::string>>(arguments[0]));
    } else if (method == "purchase") {
      Purchase(text());
    } else if (method == "finish") {
      Finish(text());
    } else if (method == "resync") {
      Tell(Reply::Resync, Text(), Text());
    } else if (method != "setLogLevel") {
      // Log levels are accepted and ignored, but an unknown method is an error, as it would be in
      // Java.
      throw Lumen::JavaException(Format("There is no Purchasing.{0}", method));
    }
    return {};
  }

  void Init() {
    Tell(Reply::Init, Text());
    // Comes after the answer to "init", so the app is ready when it hears of purchases. An order
    // is repeated at each "init", the oldest first, until it is finished.
    for (const Order& order : Store::Orders()) {
      if (!order.Finished) Tell(Reply::Purchase, Text(speech_.Payment(order)), Text());
    }
  }

  void Fetch(const std::vector<std::string>& skus) {
    const auto all = ReadOffers();
    std::vector<StoreOffer> known;
    for (const auto& sku : skus) {
      // Unknown products are left out without an error, and the others keep the order in which
      // they were asked: "chest" and "crown" give just "chest" if there is no crown.
      if (const auto offer = FindOffer(all, sku)) known.push_back(*offer);
    }
    Tell(Reply::Fetch, Text(speech_.Products(known)), Text());
  }

  void Purchase(const std::string& sku) {
    const auto offer = FindOffer(ReadOffers(), sku);
    // Both refusals come before the panel, so the player is never asked about something that can't
    // be sold.
    if (!offer) return Refuse(sku, StoreRefusal::UnknownProduct);
    if (IsOwed(Store::Orders(), sku)) return Refuse(sku, StoreRefusal::Owed);
    const auto self = shared_from_this();
    storeTalk.Ask({.Title = offer->Name,
                   .Message = offer->Price(),
                   .Buttons = {{"Buy", [self, offer] { self->Sell(*offer); }},
                               {"Cancel", [self, sku] { self->Refuse(sku, StoreRefusal::Cancelled); }},
                               {"Fail", [self, sku] { self->Refuse(sku, StoreRefusal::Failed); }}}});
  }

  // The player is charged once the order is written.
  void Sell(const StoreOffer& offer) {
    Order order{"", offer.Sku, offer.Micros, offer.Currency};
    try {
      const std::scoped_lock lock(ledgerMutex);
      auto orders = ReadLedger();
      // Checked again under the lock, because the same product may have been sold while this panel
      // was open.
      if (IsOwed(orders, offer.Sku)) return Refuse(offer.Sku, StoreRefusal::Owed);
      order.Id = speech_.NewId(offer.Sku);
      orders.push_back(order);
      // If this throws, the app hears of a failure and never of the order. Only after it may the
      // purchase be told.
      WriteLedger(orders);
    } catch (const std::exception& exception) {
      Lumen::EngineLog::Warning(exception.what());
      return Refuse(offer.Sku, StoreRefusal::Failed);
    }
    Tell(Reply::Purchase, Text(speech_.Payment(order)), Text());
  }

  // Names the product, so that the app knows whose purchase has ended.
  void Refuse(const std::string& sku, const StoreRefusal& why) {
    // The empty id marks a payment without an order.
    Tell(Reply::Purchase, Text(speech_.Payment({"", sku})), Text(speech_.Error(why)));
  }

  void Finish(const std::string& id) { Tell(Reply::Finish, TryFinish(id)); }

  Text TryFinish(const std::string& id) const {
    try {
      const std::scoped_lock lock(ledgerMutex);
      auto orders = ReadLedger();
      const auto order = std::ranges::find(orders, id, &Order::Id);
      if (order == orders.end()) return speech_.Error(StoreRefusal::UnknownOrder);
      // Finishing an order twice succeeds both times, but the file is written just once.
      if (!std::exchange(order->Finished, true)) WriteLedger(orders);
      // A text without a value means that there was no error.
      return {};
    } catch (const std::exception& exception) {
      Lumen::EngineLog::Warning(exception.what());
      return speech_.Error(StoreRefusal::Failed);
    }
  }

  template <class... Texts>
  void Tell(Reply kind, const Texts&... texts) const {
    // Captures copies and not the plug-in, so an answer that is held back can still be told when
    // the plug-in is gone. The kind serves as index into the method names, whose order must
    // therefore match the enum.
    storeTalk.Tell(kind, [callback = callback_, method = speech_.Replies[static_cast<int>(kind)], texts...] {
      callback->Call(method, texts...);
    });
  }

  const StoreSpeech& speech_;
  const Ref<Java::Object> callback_;
};

// With the speech as a template argument, each store gets a plain function of its own for the
// table of its class. The callback is the second argument, after the activity.
template <const StoreSpeech& Spoken>
Java::Value NewPlugin(AndroidClass::Arguments arguments) {
  return Ref<Java::Object>(MakeRef<StorePlugin>(Spoken, std::get<Ref<Java::Object>>(arguments[1])));
}

const AndroidClass googlePurchasing("com.kelvane.android.purchasing.Purchasing",
                                    {{"new", NewPlugin<StoreSpeech::Google>}});
const AndroidClass amazonPurchasing("com.kelvane.amazon.Purchasing",
                                    {{"new", NewPlugin<StoreSpeech::Amazon>}});

}  // namespace

std::vector<Order> Store::Orders() {
  // Held while the file is read, so that a half-done change is never seen.
  const std::scoped_lock lock(ledgerMutex);
  return ReadLedger();
}

void Store::PressNext(std::string button) { storeTalk.PressNext(std::move(button)); }
void Store::Hold(Reply kind) { storeTalk.Hold(kind); }
void Store::Release() { storeTalk.Release(); }

}  // namespace Veltro
