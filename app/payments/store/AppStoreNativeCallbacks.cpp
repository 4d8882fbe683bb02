#include "app/payments/store/AppStoreNativeCallbacks.h"

#include "core/utilities/Given.h"

namespace Veltro {
namespace {

// What the plug-in itself calls an error comes first.
template <class Read>
auto ReadAnswer(Ref<IAppStoreError>& error, const Read& read) -> decltype(read()) {
  try {
    return read();
  } catch (...) {
    if (!error) error = AppStoreError::From(CurrentFailure());
    return nullptr;
  }
}

}  // namespace

AppStoreNativeCallbacks::AppStoreNativeCallbacks(Ref<IAppStoreObjectFactory> factory)
    : factory_(Given(std::move(factory), "factory")), lumen_(VirtualLumen::Lumen::Instance()) {}

void AppStoreNativeCallbacks::OnMainThread(Listener<> action) const {
  lumen_->RunOnMainThread(std::move(action));
}

Ref<IAppStoreError> AppStoreNativeCallbacks::ReadError(const Text& json) const {
  Ref<IAppStoreError> unreadable;
  const auto error = ReadAnswer(unreadable, [&] { return factory_->CreateError(json); });
  return error ? error : unreadable;
}

void AppStoreNativeCallbacks::InitComplete(const Text& jsonError) {
  OnMainThread({this, [this, jsonError] { OnInitComplete.Raise(ReadError(jsonError)); }});
}

void AppStoreNativeCallbacks::FetchComplete(const Text& jsonProducts, const Text& jsonError) {
  OnMainThread({this, [this, jsonProducts, jsonError] {
                  auto error = ReadError(jsonError);
                  const auto products =
                      ReadAnswer(error, [&] { return factory_->CreateProducts(jsonProducts); });
                  OnFetchComplete.Raise(products, error);
                }});
}

void AppStoreNativeCallbacks::PurchaseComplete(const Text& jsonPayment, const Text& jsonError) {
  OnMainThread({this, [this, jsonPayment, jsonError] {
                  auto error = ReadError(jsonError);
                  const auto transaction =
                      ReadAnswer(error, [&] { return factory_->CreateTransaction(jsonPayment); });
                  OnPurchaseComplete.Raise(transaction, error);
                }});
}

void AppStoreNativeCallbacks::FinishComplete(const Text& jsonError) {
  OnMainThread({this, [this, jsonError] { OnFinishComplete.Raise(ReadError(jsonError)); }});
}

void AppStoreNativeCallbacks::ResyncComplete(const Text&, const Text&) {
  OnMainThread({this, [this] { OnResyncComplete.Raise(); }});
}

}  // namespace Veltro
