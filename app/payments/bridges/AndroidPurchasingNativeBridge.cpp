/*
 * Builds the Java plug-in object and connects its answers to the app's callbacks. The base
 * constructor makes a Java implementation of the callback interface, in which each method name
 * leads to one method of IAppStoreNativeCallbacks, and passes it to the plug-in together with the
 * activity. The Google and Amazon bridges differ only in the names they supply.
 */
#include "app/payments/bridges/AndroidPurchasingNativeBridge.h"

#include "core/toolkit/PluginCallbacks.h"

namespace Veltro {
namespace {

using Lumen::Java;
using Callbacks = IAppStoreNativeCallbacks;

}  // namespace

// The callbacks are bound while the plug-in is constructed, so they are in place before Init() can
// be called on it.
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
  // Kept here as well because LogLevel() answers from this field and doesn't ask the plug-in.
  logLevel_ = level;
  plugin_->Call("setLogLevel", static_cast<std::int32_t>(level));
}

// The names fill the struct by position, and all have the same type, so two that are swapped still
// compile and would send answers to the wrong callback.
GooglePurchasingNativeBridge::GooglePurchasingNativeBridge(const Ref<Callbacks>& callbacks)
    : AndroidPurchasingNativeBridge(
          {"com.kelvane.android.purchasing.Purchasing", "com.kelvane.android.purchasing.PurchasingCallback",
           "initComplete", "fetchComplete", "purchaseComplete", "finishComplete", "resyncComplete"},
          callbacks) {}

// The method names here aren't those of the Google plug-in with "on" in front: the purchase answer
// is "onPurchasingComplete".
AmazonPurchasingNativeBridge::AmazonPurchasingNativeBridge(const Ref<Callbacks>& callbacks)
    : AndroidPurchasingNativeBridge(
          {"com.kelvane.amazon.Purchasing", "com.kelvane.amazon.PurchasingCallback", "onInitComplete",
           "onFetchComplete", "onPurchasingComplete", "onFinishComplete", "onResyncComplete"},
          callbacks) {}

}  // namespace Veltro
