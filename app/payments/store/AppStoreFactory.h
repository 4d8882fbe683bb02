#pragma once

#include "app/payments/store/IAppStore.h"
#include "app/payments/store/IPurchasingClient.h"
#include "core/utilities/Environment.h"

namespace Veltro {

class IAppStoreFactory {
 public:
  virtual ~IAppStoreFactory() = default;

  // The verifier isn't kept alive, because it owns the store.
  virtual Ref<IAppStore> Create(Platform platform, Lumen::Handle<IReceiptVerifier> verifier,
                                Ref<IAppStoreLogger> appStoreLogger) const = 0;
};

class AppStoreFactory final : public IAppStoreFactory {
 public:
  Ref<IAppStore> Create(Platform platform, Lumen::Handle<IReceiptVerifier> verifier,
                        Ref<IAppStoreLogger> appStoreLogger) const override;
};

// Without a plug-in for the platform it gives a PurchasingClientFake.
class PurchasingClientFactory {
 public:
  Ref<IPurchasingClient> Create(Platform platform) const;
};

// Never answers, so a store over it stays closed.
class PurchasingClientFake final : public IPurchasingClient {
 public:
  Veltro::LogLevel LogLevel = Veltro::LogLevel::Debug;
  LogDelegate Logger;

  void Init(Done callback) override;
  void Fetch(const std::vector<std::string>& productIds, Fetched callback, bool forceUpdate) override;
  void Purchase(const Text& productId) override;
  void Finish(const Text& transactionId, Done callback) override;
  void Resync();

  void SetLogLevel(Veltro::LogLevel level) override { LogLevel = level; }
  void SetLogger(LogDelegate logger) override { Logger = std::move(logger); }
};

}  // namespace Veltro
