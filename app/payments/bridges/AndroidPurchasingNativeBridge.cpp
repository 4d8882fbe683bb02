#include "app/payments/bridges/AndroidPurchasingNativeBridge.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Callbacks = IAppStoreNativeCallbacks;

using Arguments = std::span<const Java::Value>;

auto PassTo(const Ref<Callbacks>& callbacks, void (Callbacks::*answer)(const Text& error)) {
  return [=](Arguments texts) { ((*callbacks).*answer)(std::get<Text>(texts[0])); };
}
auto PassTo(const Ref<Callbacks>& callbacks,
            void (Callbacks::*answer)(const Text& result, const Text& error)) {
  return [=](Arguments texts) { ((*callbacks).*answer)(std::get<Text>(texts[0]), std::get<Text>(texts[1])); };
}

}  // namespace

AndroidPurchasingNativeBridge::AndroidPurchasingNativeBridge(const Names& names,
                                                             const Ref<Callbacks>& callbacks)
    : plugin_(Java::New(
          names.Plugin, Java::Activity(),
          Java::Implement(names.Callback,
                          {{names.InitComplete, PassTo(callbacks, &Callbacks::InitComplete)},
                           {names.FetchComplete, PassTo(callbacks, &Callbacks::FetchComplete)},
                           {names.PurchaseComplete, PassTo(callbacks, &Callbacks::PurchaseComplete)},
                           {names.FinishComplete, PassTo(callbacks, &Callbacks::FinishComplete)},
                           {names.ResyncComplete, PassTo(callbacks, &Callbacks::ResyncComplete)}}))) {}

void AndroidPurchasingNativeBridge::SetLogLevel(Veltro::LogLevel level) {
  logLevel_ = level;
  plugin_->Call("setLogLevel", static_cast<std::int32_t>(level));
}

GooglePurchasingNativeBridge::GooglePurchasingNativeBridge(const Ref<Callbacks>& callbacks)
    : AndroidPurchasingNativeBridge(
          {"com.kelvane.android.purchasing.Purchasing", "com.kelvane.android.purchasing.PurchasingCallback",
           "initComplete", "fetchComplete", "purchaseComplete", "finishComplete", "resyncComplete"},
          callbacks) {}

AmazonPurchasingNativeBridge::AmazonPurchasingNativeBridge(const Ref<Callbacks>& callbacks)
    : AndroidPurchasingNativeBridge(
          {"com.kelvane.amazon.Purchasing", "com.kelvane.amazon.PurchasingCallback", "onInitComplete",
           "onFetchComplete", "onPurchasingComplete", "onFinishComplete", "onResyncComplete"},
          callbacks) {}

}  // namespace Veltro
