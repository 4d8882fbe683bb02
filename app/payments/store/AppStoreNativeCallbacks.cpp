/*
 * Hands every plug-in answer to the relay as a closure, which raises the matching event, after
 * reading the JSON through the factory where there is any to pass on.
 */
#include "app/payments/store/AppStoreNativeCallbacks.h"

#include "core/toolkit/PluginCallbacks.h"
#include "core/utilities/Given.h"

namespace Veltro {

AppStoreNativeCallbacks::AppStoreNativeCallbacks(Ref<IAppStoreObjectFactory> factory)
    : factory_(Given(std::move(factory), "factory")) {}

void AppStoreNativeCallbacks::InitComplete(const Text& jsonError) {
  relay_.Pass({this, [this, jsonError] { OnInitComplete.Raise(ReadError(*factory_, jsonError)); }});
}

void AppStoreNativeCallbacks::FetchComplete(const Text& jsonProducts, const Text& jsonError) {
  // The texts are captured by copy, because the closure may run after the plug-in's call has
  // returned.
  relay_.Pass({this, [this, jsonProducts, jsonError] {
                 // Not const, because ReadAnswer can replace it when the products can't be read;
                 // the event therefore has to be raised after that.
                 auto error = ReadError(*factory_, jsonError);
                 const auto products =
                     ReadAnswer(error, [&] { return factory_->CreateProducts(jsonProducts); });
                 OnFetchComplete.Raise(products, error);
               }});
}

void AppStoreNativeCallbacks::PurchaseComplete(const Text& jsonPayment, const Text& jsonError) {
  relay_.Pass({this, [this, jsonPayment, jsonError] {
                 auto error = ReadError(*factory_, jsonError);
                 const auto transaction =
                     ReadAnswer(error, [&] { return factory_->CreateTransaction(jsonPayment); });
                 OnPurchaseComplete.Raise(transaction, error);
               }});
}

void AppStoreNativeCallbacks::FinishComplete(const Text& jsonError) {
  relay_.Pass({this, [this, jsonError] { OnFinishComplete.Raise(ReadError(*factory_, jsonError)); }});
}

// Both texts are dropped: listeners learn that the resync is over, not what it found.
void AppStoreNativeCallbacks::ResyncComplete(const Text&, const Text&) {
  relay_.Pass({this, [this] { OnResyncComplete.Raise(); }});
}

}  // namespace Veltro
