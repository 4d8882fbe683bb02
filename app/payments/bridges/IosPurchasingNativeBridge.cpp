#include "app/payments/bridges/IosPurchasingNativeBridge.h"

#include "base/ProcessState.h"

namespace Veltro {
namespace {

std::atomic<std::shared_ptr<IAppStoreNativeCallbacks>> latestCallbacks;

const ProcessState freshIosCallbacks([] { latestCallbacks.store(nullptr); });

Text FromNative(const char* sent) { return sent ? Text(sent) : Text(); }
const char* ToNative(const Text& text) { return text ? text->c_str() : nullptr; }

template <void (IAppStoreNativeCallbacks::*Method)(const Text&)>
void PassError(const char* error) {
  if (const auto callbacks = latestCallbacks.load()) (*callbacks.*Method)(FromNative(error));
}

template <void (IAppStoreNativeCallbacks::*Method)(const Text&, const Text&)>
void PassResult(const char* result, const char* error) {
  if (const auto callbacks = latestCallbacks.load())
    (*callbacks.*Method)(FromNative(result), FromNative(error));
}

}  // namespace

IosPurchasingNativeBridge::IosPurchasingNativeBridge(const IosPlugin& plugin,
                                                     Ref<IAppStoreNativeCallbacks> callbacks)
    : plugin_(plugin) {
  latestCallbacks = std::move(callbacks).Shared();
}

void IosPurchasingNativeBridge::Init() {
  using Callbacks = IAppStoreNativeCallbacks;
  plugin_.Init(PassError<&Callbacks::InitComplete>, PassResult<&Callbacks::FetchComplete>,
               PassResult<&Callbacks::PurchaseComplete>, PassError<&Callbacks::FinishComplete>,
               PassResult<&Callbacks::ResyncComplete>);
}

void IosPurchasingNativeBridge::Fetch(const std::vector<std::string>& productIds) {
  std::vector<const char*> ids;
  for (const auto& id : productIds) ids.push_back(id.c_str());
  plugin_.Fetch(ids.data(), static_cast<std::int32_t>(ids.size()));
}

void IosPurchasingNativeBridge::Purchase(const Text& productId) { plugin_.Purchase(ToNative(productId)); }

void IosPurchasingNativeBridge::Finish(const Text& transactionId) { plugin_.Finish(ToNative(transactionId)); }

void IosPurchasingNativeBridge::SetLogLevel(Veltro::LogLevel level) {
  logLevel_ = level;
  plugin_.SetNativeLogLevel(static_cast<std::int32_t>(level));
}

}  // namespace Veltro
