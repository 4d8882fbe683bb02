#pragma once

#include "app/payments/store/IAppStoreNativeCallbacks.h"
#include "app/payments/store/IPurchasingNativeBridge.h"

namespace Veltro {

// The functions of the plug-in for iOS. A text that is absent is a null pointer; those that are passed are
// valid during the call only.
struct IosPlugin {
  using NativeEmptyResultHandler = void (*)(const char* error);
  using NativeResultHandler = void (*)(const char* result, const char* error);

  void (*Init)(NativeEmptyResultHandler initComplete, NativeResultHandler fetchComplete,
               NativeResultHandler purchaseComplete, NativeEmptyResultHandler finishComplete,
               NativeResultHandler resyncComplete);
  void (*Fetch)(const char* const* productIds, std::int32_t count);
  void (*Purchase)(const char* productId);
  void (*Finish)(const char* transactionId);
  void (*Resync)();
  void (*SetNativeLogLevel)(std::int32_t level);
};

// The plug-in answers without saying whom, so the callbacks of the latest bridge get all answers.
class IosPurchasingNativeBridge final : public IPurchasingNativeBridge {
 public:
  IosPurchasingNativeBridge(const IosPlugin& plugin, Ref<IAppStoreNativeCallbacks> callbacks);

  void Init() override;
  void Fetch(const std::vector<std::string>& productIds) override;
  void Purchase(const Text& productId) override;
  void Finish(const Text& transactionId) override;
  void Resync() override { plugin_.Resync(); }

  Veltro::LogLevel LogLevel() const override { return logLevel_; }
  void SetLogLevel(Veltro::LogLevel level) override;

 private:
  const IosPlugin plugin_;
  Veltro::LogLevel logLevel_ = LogLevel::Debug;
};

}  // namespace Veltro
