/*
 * Connects the C functions of the iOS plug-in with the app's callbacks. Orders go from a bridge
 * straight to the plug-in; answers come back through plain functions, which can't carry an object
 * and so look up the callbacks in a global. Constructing a bridge replaces what is stored there,
 * and Init() must run before answers can arrive, as it hands the plug-in those functions.
 */
#include "app/payments/bridges/IosPurchasingNativeBridge.h"

#include "base/ProcessState.h"
#include "core/toolkit/PluginCallbacks.h"

namespace Veltro {
namespace {

using Callbacks = IAppStoreNativeCallbacks;

LatestCallbacks<Callbacks> latestCallbacks;

// Gives ProcessState a function that empties the global, which would otherwise keep its callbacks
// beyond the bridge that set them.
const ProcessState freshIosCallbacks([] { latestCallbacks.Set(nullptr); });

// The pointer belongs to the text and dies with it. An absent text becomes null, but an empty one
// becomes a pointer to "".
const char* ToNative(const Text& text) { return text ? text->c_str() : nullptr; }

// The method is a template argument, so each one yields a function of its own whose address fits
// the plug-in's handler type.
template <void (Callbacks::*Method)(const Text&)>
void PassError(const char* error) {
  latestCallbacks.Pass(Method, error);
}

template <void (Callbacks::*Method)(const Text&, const Text&)>
void PassResult(const char* result, const char* error) {
  latestCallbacks.Pass(Method, result, error);
}

}  // namespace

IosPurchasingNativeBridge::IosPurchasingNativeBridge(const IosPlugin& plugin,
                                                     Ref<IAppStoreNativeCallbacks> callbacks)
    : plugin_(plugin) {
  // Set here and not in Init(), so that a plug-in which answers during Init() already finds them.
  latestCallbacks.Set(std::move(callbacks));
}

void IosPurchasingNativeBridge::Init() {
  // The order is that of IosPlugin::Init. Handlers of the same type, such as those for fetch and
  // purchase, could be swapped unnoticed by the compiler.
  plugin_.Init(PassError<&Callbacks::InitComplete>, PassResult<&Callbacks::FetchComplete>,
               PassResult<&Callbacks::PurchaseComplete>, PassError<&Callbacks::FinishComplete>,
               PassResult<&Callbacks::ResyncComplete>);
}

void IosPurchasingNativeBridge::Fetch(const std::vector<std::string>& productIds) {
  // A named local, because the array of pointers must live until the plug-in's call has returned.
  const auto ids = ToNative(productIds);
  plugin_.Fetch(ids.data(), static_cast<std::int32_t>(ids.size()));
}

void IosPurchasingNativeBridge::Purchase(const Text& productId) { plugin_.Purchase(ToNative(productId)); }

void IosPurchasingNativeBridge::Finish(const Text& transactionId) { plugin_.Finish(ToNative(transactionId)); }

void IosPurchasingNativeBridge::SetLogLevel(Veltro::LogLevel level) {
  logLevel_ = level;
  plugin_.SetNativeLogLevel(static_cast<std::int32_t>(level));
}

}  // namespace Veltro
