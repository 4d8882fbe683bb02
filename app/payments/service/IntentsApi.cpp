/*
 * Sends purchase intents to the backend, or only logs them in the stub. Both kinds of registration
 * go through Register, which checks the parameters and posts the body; removal builds its own
 * DELETE request. A missing parameter ends the call before a request is made. The stub answers
 * with fulfilled promises, so its callers go on just as they would after a real answer.
 */
#include "app/payments/service/IntentsApi.h"

#include "core/log/Log.h"

namespace Veltro {
namespace {

Text NameOf(std::optional<IncompletePurchaseReason> reason) {
  // No reason gives a null text, so callers needn't check for one.
  return reason ? Text(IncompletePurchaseReasons.Text(*reason)) : Text();
}

Ref<Promise<Ref<IRegisterIntentResponse>>> AnswerWithoutId() {
  const auto response = MakeRef<RegisterIntentResponse>();
  response->IntentId = "";
  // Already fulfilled, so the purchase that waits for the id can go on without a backend.
  return PromiseFactory::CreateFulfilledPromise<Ref<IRegisterIntentResponse>>(response);
}

}  // namespace

std::string IntentsApi::Url(std::string_view path) const {
  // Puts one slash between host and path: a host that ends with a slash gets "api", any other, or
  // none, gets "/api".
  return UrlOf(path, Host && Host->ends_with('/') ? "api" : "/api");
}

Ref<Promise<Ref<IRegisterIntentResponse>>> IntentsApi::Register(std::string_view operation,
                                                                std::string_view path,
                                                                const Ref<const WritableRecord>& body,
                                                                const Text& apiToken) {
  // Body first, then token: when both are missing, the body is the one reported. The operation's
  // name only serves this report.
  if (!body) return Rest::WithoutParameter<Ref<IRegisterIntentResponse>>("body", operation);
  if (!apiToken) return Rest::WithoutParameter<Ref<IRegisterIntentResponse>>("apiToken", operation);
  // The answer is read as the concrete class and handed out as its interface.
  return requestFactory_->Create<RegisterIntentResponse, IRegisterIntentResponse>(Url(path))
      ->WithHttpMethod("POST")
      ->WithQueryParam("api_token", apiToken)
      ->WithBody(body->ToString())
      ->Execute();
}

Ref<Promise<Ref<IRegisterIntentResponse>>> IntentsApi::PurchaseIntentUpsalePost(
    const Ref<const UpsaleIntentMetadata>& body, const Text& apiToken) {
  // Differs from the other registration only in path and body.
  return Register("PurchaseIntentUpsalePost", "/purchase_intent/upsale", body, apiToken);
}

Ref<Promise<Ref<IRegisterIntentResponse>>> IntentsApi::RegisterPurchaseIntent(
    const Ref<const IntentMetadata>& body, const Text& apiToken) {
  return Register("RegisterPurchaseIntent", "/purchase_intent", body, apiToken);
}

Ref<Promise<>> IntentsApi::RemovePurchaseIntent(const Text& apiToken, const Text& intentId,
                                                std::optional<IncompletePurchaseReason> reason) {
  if (!apiToken) return Rest::WithoutParameter("apiToken", "RemovePurchaseIntent");
  if (!intentId) return Rest::WithoutParameter("intentId", "RemovePurchaseIntent");
  // Created without a response type, as the caller only learns whether the removal went through.
  return requestFactory_->Create(Url("/purchase_intent"))
      ->WithHttpMethod("DELETE")
      ->WithQueryParam("api_token", apiToken)
      ->WithQueryParam("intent_id", intentId)
      ->WithQueryParam("reason", NameOf(reason))
      ->Execute();
}

Ref<Promise<Ref<IRegisterIntentResponse>>> IntentsApiStub::PurchaseIntentUpsalePost(
    const Ref<const UpsaleIntentMetadata>& body, const Text&) {
  // The token is ignored here, as nothing is sent. A missing set pack is logged as an empty text.
  Log::Debug(this, "PurchaseIntentUpsalePost StoreProductId:{0} UpsaleSetPackId:{1}", body->StoreProductId,
             body->UpsaleSetPackId ? NumberText(*body->UpsaleSetPackId) : "");
  return AnswerWithoutId();
}

Ref<Promise<Ref<IRegisterIntentResponse>>> IntentsApiStub::RegisterPurchaseIntent(
    const Ref<const IntentMetadata>& body, const Text&) {
  Log::Debug(this, "RegisterPurchaseIntent ProductId:{0} StoreProductId:{1} CatalogId:{2} OfferId:{3}",
             body->ProductId, body->StoreProductId, body->CatalogId, body->OfferId);
  return AnswerWithoutId();
}

Ref<Promise<>> IntentsApiStub::RemovePurchaseIntent(const Text&, const Text& intentId,
                                                    std::optional<IncompletePurchaseReason> reason) {
  Log::Debug(this, "RemovePurchaseIntent Reason:{0} IntentId:{1}", NameOf(reason), intentId);
  // Nothing was registered, so there is nothing to take back.
  return PromiseFactory::CreateFulfilledPromise();
}

}  // namespace Veltro
