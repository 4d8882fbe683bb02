#pragma once

#include <functional>
#include <span>
#include <string_view>

#include "app/payments/store/StoreRecords.h"
#include "base/Event.h"
#include "core/log/Log.h"

namespace Veltro {

// The platform's store, one plug-in or the other. Operations end later, on the main thread; without an error
// they have succeeded.
class IPurchasingClient {
 public:
  using Done = Listener<Ref<IAppStoreError>>;
  using Fetched = Listener<List<Ref<IAppStoreProduct>>, Ref<IAppStoreError>>;
  // Takes a message with placeholders, and what belongs there.
  using LogDelegate =
      std::function<void(LogLevel level, std::string_view message, std::span<const std::string> parameters)>;

  virtual ~IPurchasingClient() = default;

  // Also for purchases that nobody has asked for now: each of the three may be none.
  Event<Ref<IAppStoreProduct>, Ref<IAppStoreTransaction>, Ref<IAppStoreError>> OnPurchaseComplete;

  virtual void Init(Done callback) = 0;
  virtual void Fetch(const std::vector<std::string>& productIds, Fetched callback, bool forceUpdate) = 0;
  virtual void Purchase(const Text& productId) = 0;
  virtual void Finish(const Text& transactionId, Done callback) = 0;

  virtual void SetLogLevel(LogLevel level) = 0;  // the plug-in's, too
  virtual void SetLogger(LogDelegate logger) = 0;
};

}  // namespace Veltro
