/*
 * Offers registering and removing purchase intents behind one interface, with an implementation
 * that talks to the backend and a stub that doesn't. A caller registers before the purchase, keeps
 * the answered id, and passes it on removal if the purchase falls through. All methods answer with
 * promises, so callers can treat both implementations alike.
 */
#pragma once

#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/ServiceAddress.h"
#include "contracts/store/Intents.h"

namespace Veltro {

// Tells the backend what the player is about to buy. The id that it answers goes with the purchase.
class IIntentsApi : public ServiceAddress {
 public:
  virtual ~IIntentsApi() = default;

  // For a turn of the upsale wheel or another upsale product, which has a body and a path of its
  // own.
  virtual Ref<Promise<Ref<IRegisterIntentResponse>>> PurchaseIntentUpsalePost(
      const Ref<const UpsaleIntentMetadata>& body, const Text& apiToken) = 0;
  virtual Ref<Promise<Ref<IRegisterIntentResponse>>> RegisterPurchaseIntent(
      const Ref<const IntentMetadata>& body, const Text& apiToken) = 0;
  // When nothing has come of it.
  virtual Ref<Promise<>> RemovePurchaseIntent(const Text& apiToken, const Text& intentId,
                                              std::optional<IncompletePurchaseReason> reason) = 0;
};

// Keeps nothing between calls but the request factory. The token comes with each call, and a
// missing one fails the returned promise.
class IntentsApi final : public IIntentsApi {
 public:
  explicit IntentsApi(Ref<IHttpRequestFactory> requestFactory) : requestFactory_(std::move(requestFactory)) {}

  Ref<Promise<Ref<IRegisterIntentResponse>>> PurchaseIntentUpsalePost(
      const Ref<const UpsaleIntentMetadata>& body, const Text& apiToken) override;
  Ref<Promise<Ref<IRegisterIntentResponse>>> RegisterPurchaseIntent(const Ref<const IntentMetadata>& body,
                                                                    const Text& apiToken) override;
  Ref<Promise<>> RemovePurchaseIntent(const Text& apiToken, const Text& intentId,
                                      std::optional<IncompletePurchaseReason> reason) override;

 private:
  // Shared by both registrations. The body is taken as a WritableRecord, since only its text form
  // is needed here.
  Ref<Promise<Ref<IRegisterIntentResponse>>> Register(std::string_view operation, std::string_view path,
                                                      const Ref<const WritableRecord>& body,
                                                      const Text& apiToken);
  // Built anew for each request from the address that ServiceAddress holds, so a changed host
  // counts from the next call on.
  std::string Url(std::string_view path) const;

  const Ref<IHttpRequestFactory> requestFactory_;
};

// For a backend that doesn't want to know: every purchase gets the empty id.
class IntentsApiStub final : public IIntentsApi {
 public:
  // Logs the body's ids and answers at once.
  Ref<Promise<Ref<IRegisterIntentResponse>>> PurchaseIntentUpsalePost(
      const Ref<const UpsaleIntentMetadata>& body, const Text& apiToken) override;
  Ref<Promise<Ref<IRegisterIntentResponse>>> RegisterPurchaseIntent(const Ref<const IntentMetadata>& body,
                                                                    const Text& apiToken) override;
  // Succeeds whatever the id, so cleaning up after a failed purchase needs no special case for the
  // empty one.
  Ref<Promise<>> RemovePurchaseIntent(const Text& apiToken, const Text& intentId,
                                      std::optional<IncompletePurchaseReason> reason) override;
};

}  // namespace Veltro
