/*
 * Declares the client that stands between the app's payment code and one platform's plug-in.
 * Orders go out through the bridge, and answers return through the notifier to the private When
 * methods, which call the waiting callbacks. The queues and the remembered products are shared
 * between the two directions, so an order must be queued before it is sent.
 */
#pragma once

#include <deque>
#include <map>

#include "app/payments/store/IAppStoreNativeCallbacks.h"
#include "app/payments/store/IPurchasingClient.h"
#include "app/payments/store/IPurchasingNativeBridge.h"

namespace Veltro {

// Gives the plug-in one fetch at a time and remembers the products that it has described.
class PurchasingClient final : public IPurchasingClient, public Tracked {
 public:
  PurchasingClient(Ref<IPurchasingNativeBridge> bridge, Ref<IAppStoreEventNotifier> eventNotifier);

  void Init(Done callback) override;
  // The callback may run before this returns, when all products are known or the client isn't
  // initialised.
  void Fetch(const std::vector<std::string>& productIds, Fetched callback, bool forceUpdate) override;
  void Purchase(const Text& productId) override;
  void Finish(const Text& transactionId, Done callback) override;
  void Resync(Listener<> callback);

  // Inside the class this method hides the type of the same name, hence Veltro::LogLevel in the
  // declarations.
  Veltro::LogLevel LogLevel() const { return bridge_->LogLevel(); }
  void SetLogLevel(Veltro::LogLevel level) override { bridge_->SetLogLevel(level); }
  LogDelegate Logger() const;  // drops what lies below the level
  void SetLogger(LogDelegate logger) override { logger_ = std::move(logger); }

 private:
  // Doesn't keep forceUpdate: once its turn comes, a waiting fetch orders all its ids anyway.
  struct WaitingFetch {
    std::vector<std::string> ProductIds;
    Fetched Callback;
  };

  void WhenInitialised(const Ref<IAppStoreError>& error);
  void WhenFetched(const List<Ref<IAppStoreProduct>>& products, const Ref<IAppStoreError>& error);
  void WhenPurchased(const Ref<IAppStoreTransaction>& transaction, const Ref<IAppStoreError>& error);
  void WhenFinished(const Ref<IAppStoreError>& error);
  void WhenResynced();

  bool IsInitialised() const;
  void FetchFromStore(std::vector<std::string> productIds);
  List<Ref<IAppStoreProduct>> KnownProducts(const std::vector<std::string>& ids) const;
  Ref<IAppStoreProduct> KnownProduct(const Text& id) const;

  template <class... Parameters>
  void Write(Veltro::LogLevel level, std::string_view message, const Parameters&... parameters) const;

  const Ref<IPurchasingNativeBridge> bridge_;
  const Ref<IAppStoreEventNotifier> eventNotifier_;
  // May be none; then nothing is written.
  LogDelegate logger_;
  bool isInitialised_ = false;
  // By the id in the platform's store. A newer description replaces the old one, and nothing is
  // removed, so a product once fetched stays known for later purchases.
  std::map<std::string, Ref<IAppStoreProduct>, std::less<>> products_;

  // Emptied before it is called, so a repeated answer finds nothing to call.
  Done initCallback_;
  Listener<> resyncCallback_;
  std::deque<WaitingFetch> fetches_;  // the first one is with the plug-in
  std::deque<Done> finishes_;         // all are with the plug-in, which answers in their order
};

}  // namespace Veltro
