#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"
#include "app/payments/store/IPurchasingNativeBridge.h"
#include "lumen/device/Java.h"

namespace Veltro {

// Hands orders to a plug-in that is a Java class. Its answers are passed on at once, on its own thread.
class AndroidPurchasingNativeBridge : public IPurchasingNativeBridge {
 public:
  void Init() override { plugin_->Call("init"); }
  void Fetch(const std::vector<std::string>& productIds) override { plugin_->Call("fetch", productIds); }
  void Purchase(const Text& productId) override { plugin_->Call("purchase", productId); }
  void Finish(const Text& transactionId) override { plugin_->Call("finish", transactionId); }
  void Resync() override { plugin_->Call("resync"); }

  Veltro::LogLevel LogLevel() const override { return logLevel_; }
  void SetLogLevel(Veltro::LogLevel level) override;

 protected:
  // How a plug-in is called, and what it calls.
  struct Names {
    const char* Plugin;
    const char* Callback;
    const char* InitComplete;
    const char* FetchComplete;
    const char* PurchaseComplete;
    const char* FinishComplete;
    const char* ResyncComplete;
  };
  AndroidPurchasingNativeBridge(const Names& names, const Ref<IAppStoreNativeCallbacks>& callbacks);

 private:
  const Ref<Lumen::Java::Object> plugin_;
  Veltro::LogLevel logLevel_ = LogLevel::Debug;
};

class GooglePurchasingNativeBridge final : public AndroidPurchasingNativeBridge {
 public:
  explicit GooglePurchasingNativeBridge(const Ref<IAppStoreNativeCallbacks>& callbacks);
};

class AmazonPurchasingNativeBridge final : public AndroidPurchasingNativeBridge {
 public:
  explicit AmazonPurchasingNativeBridge(const Ref<IAppStoreNativeCallbacks>& callbacks);
};

}  // namespace Veltro
