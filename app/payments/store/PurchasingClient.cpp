/*
 * Passes orders to the platform's plug-in through the bridge and hands the answers, which come
 * back through the event notifier, to whoever asked. Init must come first: until it is answered,
 * the other orders are turned away at once. Answers name no order, so fetches go out one at a time
 * and finishes are matched by their sequence, while purchases are told to all listeners of
 * OnPurchaseComplete. An order that throws goes down the same path as a failed answer. No state is
 * locked; the notifier's events come on the main thread.
 */
#include "app/payments/store/PurchasingClient.h"

#include "core/utilities/Given.h"

namespace Veltro {
namespace {

const Ref<IAppStoreError>& PluginUninitialisedError() {
  static const auto error = MakeRef<IAppStoreError>(
      "Plugin is not initialised", ErrorType::PluginNotInitialised, Text(), 0, ErrorContext::Bridge);
  return error;
}

// An order that throws is never answered.
template <class Order>
Ref<IAppStoreError> ErrorOf(const Order& order) {
  try {
    order();
    return nullptr;
  } catch (...) {
    return AppStoreError::From(CurrentFailure());
  }
}

}  // namespace

PurchasingClient::PurchasingClient(Ref<IPurchasingNativeBridge> bridge,
                                   Ref<IAppStoreEventNotifier> eventNotifier)
    : bridge_(Given(std::move(bridge), "bridge")),
      eventNotifier_(Given(std::move(eventNotifier), "eventNotifier")) {
  eventNotifier_->OnInitComplete.Add(this, &PurchasingClient::WhenInitialised);
  eventNotifier_->OnFetchComplete.Add(this, &PurchasingClient::WhenFetched);
  eventNotifier_->OnPurchaseComplete.Add(this, &PurchasingClient::WhenPurchased);
  eventNotifier_->OnFinishComplete.Add(this, &PurchasingClient::WhenFinished);
  eventNotifier_->OnResyncComplete.Add(this, &PurchasingClient::WhenResynced);
}

// The delegate holds its own references to bridge and logger, so it can outlive the client, and a
// later SetLogger doesn't reach it. The level is asked of the bridge at each message, so a new
// level counts at once.
IPurchasingClient::LogDelegate PurchasingClient::Logger() const {
  return [bridge = bridge_, logger = logger_](Veltro::LogLevel level, std::string_view message,
                                              std::span<const std::string> parameters) {
    if (logger && level >= bridge->LogLevel()) logger(level, message, parameters);
  };
}

template <class... Parameters>
void PurchasingClient::Write(Veltro::LogLevel level, std::string_view message,
                             const Parameters&... parameters) const {
  // The parameters are turned into text even if the message is then dropped, so costly ones are
  // paid for at any level.
  Logger()(level, message, std::array<std::string, sizeof...(Parameters)>{ToText(parameters)...});
}

bool PurchasingClient::IsInitialised() const {
  if (!isInitialised_) Write(LogLevel::Debug, "Plugin not initialised");
  return isInitialised_;
}

void PurchasingClient::Init(Done callback) {
  Write(LogLevel::Debug, "Initialising");
  // Kept before the order goes out, in case the answer comes during the call. Only one callback is
  // kept.
  initCallback_ = std::move(callback);
  if (const auto error = ErrorOf([&] { bridge_->Init(); })) {
    if (const auto done = std::exchange(initCallback_, {})) done(error);
  }
}

// A plug-in may connect anew and say so, which is no second answer.
void PurchasingClient::WhenInitialised(const Ref<IAppStoreError>& error) {
  Write(LogLevel::Info, "Init completed");
  isInitialised_ = true;
  // Taken out before it is called, so that it runs once and may itself call Init.
  if (const auto done = std::exchange(initCallback_, {})) done(error);
}

// Orders only the ids that aren't remembered, unless forceUpdate is set, yet answers for all that
// were asked. With a remembered and b not, [a, b] orders b and the callback gets both. If nothing
// is missing, as with an empty list, the callback runs before Fetch returns.
void PurchasingClient::Fetch(const std::vector<std::string>& productIds, Fetched callback, bool forceUpdate) {
  if (!IsInitialised()) {
    if (callback) callback(nullptr, PluginUninitialisedError());
    return;
  }
  Write(LogLevel::Debug, "Fetching");
  std::vector<std::string> known, missing;
  for (const auto& id : productIds) (forceUpdate || !products_.contains(id) ? missing : known).push_back(id);
  if (known.empty()) {
    Write(LogLevel::Debug, "Product ids not in cache, fetching all from store");
  } else {
    Write(LogLevel::Debug, "Bypassing already fetched ids {0}", Join(known, ", "));
  }
  if (missing.empty()) {
    Write(LogLevel::Debug, "List to fetch from app store is empty, bypassing bridge");
    if (callback) callback(KnownProducts(known), nullptr);
    return;
  }

  Write(LogLevel::Debug, "Enqueueing fetch");
  // The entry takes all the ids, not just the missing ones, because WhenFetched puts the answer
  // together from them.
  fetches_.push_back({productIds, std::move(callback)});
  if (fetches_.size() > 1) return Write(LogLevel::Debug, "Fetch queue is busy, delaying fetch");
  Write(LogLevel::Debug, "Fetch queue is not busy, executing fetch");
  FetchFromStore(std::move(missing));
}

// Takes the ids by value: an answer during the call removes the queue's entry, and a reference
// into it would dangle.
void PurchasingClient::FetchFromStore(std::vector<std::string> productIds) {
  if (const auto error = ErrorOf([&] { bridge_->Fetch(productIds); })) WhenFetched(nullptr, error);
}

void PurchasingClient::WhenFetched(const List<Ref<IAppStoreProduct>>& products,
                                   const Ref<IAppStoreError>& error) {
  Write(LogLevel::Info, "Fetch completed");
  // An answer that nobody waits for is dropped, and its products aren't remembered.
  if (fetches_.empty()) return Write(LogLevel::Warn, "No callback was set for this fetch");
  if (products) {
    for (const auto& product : *products) {
      if (product && product->ProductId) products_[*product->ProductId] = product;
    }
  }
  const auto fetch = std::move(fetches_.front());
  fetches_.pop_front();
  // Drawn from memory rather than from the answer, so on an error the callback still gets the
  // products known before, along with the error.
  const auto answer = KnownProducts(fetch.ProductIds);
  if (!fetches_.empty()) {
    Write(LogLevel::Debug, "Fetch queue has {0} remaining, executing next one", fetches_.size());
    // A fetch that had to wait orders all its ids, even those learned meanwhile. It goes out
    // before the callback below: otherwise, with the queue empty, a Fetch made by the callback
    // would be ordered there and once more here.
    FetchFromStore(fetches_.front().ProductIds);
  }
  if (fetch.Callback) fetch.Callback(answer, error);
}

// Keeps the order of the ids. One that isn't known is left out with a warning, so the list can be
// shorter than what was asked.
List<Ref<IAppStoreProduct>> PurchasingClient::KnownProducts(const std::vector<std::string>& ids) const {
  std::vector<Ref<IAppStoreProduct>> known;
  for (const auto& id : ids) {
    if (const auto product = KnownProduct(id)) {
      known.push_back(product);
    } else {
      Write(LogLevel::Warn, "Requested Id {0} was not returned by app store", id);
    }
  }
  return MakeList(std::move(known));
}

Ref<IAppStoreProduct> PurchasingClient::KnownProduct(const Text& id) const {
  const auto found = id ? products_.find(*id) : products_.end();
  return found == products_.end() ? nullptr : found->second;
}

void PurchasingClient::Purchase(const Text& productId) {
  if (!IsInitialised()) return OnPurchaseComplete.Raise(nullptr, nullptr, PluginUninitialisedError());
  Write(LogLevel::Debug, "Purchasing {0}", productId);
  // There is no callback to answer, so the error goes to the listeners, with neither product nor
  // transaction.
  if (const auto error = ErrorOf([&] { bridge_->Purchase(productId); })) WhenPurchased(nullptr, error);
}

void PurchasingClient::WhenPurchased(const Ref<IAppStoreTransaction>& transaction,
                                     const Ref<IAppStoreError>& error) {
  Write(LogLevel::Info, "Purchase completed");
  Ref<IAppStoreProduct> product;
  if (!transaction) {
    Write(LogLevel::Debug, "Transaction is null");
  } else {
    // The third place stays empty: receipts go into no log.
    Write(LogLevel::Info, "Transaction {0} - {1} - {2}", transaction->TransactionId, transaction->ProductId,
          "");
    // Known only if it was fetched before; otherwise the listeners get the transaction without its
    // product.
    product = KnownProduct(transaction->ProductId);
    if (product) {
      Write(LogLevel::Debug, "Purchased product: {0} - {1}", product->ProductId, product->OriginalJson);
    } else {
      Write(LogLevel::Info, "No cached product found");
    }
  }
  OnPurchaseComplete.Raise(product, transaction, error);
}

void PurchasingClient::Finish(const Text& transactionId, Done callback) {
  if (!IsInitialised()) {
    if (callback) callback(PluginUninitialisedError());
    return;
  }
  Write(LogLevel::Debug, "Finishing transaction {0}", transactionId);
  // An empty callback is queued too, since each answer takes one entry.
  finishes_.push_back(std::move(callback));
  const auto error = ErrorOf([&] { bridge_->Finish(transactionId); });
  if (!error || finishes_.empty()) return;
  // The order that threw is the last one added. With A and B waiting and C throwing, C leaves from
  // the back, and the next two answers still meet A and B.
  const auto done = std::move(finishes_.back());
  finishes_.pop_back();
  if (done) done(error);
}

void PurchasingClient::WhenFinished(const Ref<IAppStoreError>& error) {
  Write(LogLevel::Info, "Finish completed");
  if (finishes_.empty()) return;
  const auto done = std::move(finishes_.front());
  // Removed before the call, so the callback may order another finish.
  finishes_.pop_front();
  if (done) done(error);
}

// The callback carries no error: it tells that the resync is over, not that it succeeded. It also
// comes when the client isn't initialised or the order throws.
void PurchasingClient::Resync(Listener<> callback) {
  if (!IsInitialised()) {
    if (callback) callback();
    return;
  }
  Write(LogLevel::Debug, "Resyncing");
  resyncCallback_ = std::move(callback);
  if (ErrorOf([&] { bridge_->Resync(); })) WhenResynced();
}

void PurchasingClient::WhenResynced() {
  Write(LogLevel::Info, "Resync completed");
  if (const auto done = std::exchange(resyncCallback_, {})) done();
}

}  // namespace Veltro
