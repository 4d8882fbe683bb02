/*
 * Makes the calls around the game: the shop, promotions, device details, logs and contact. They
 * run like the calls for playing, through Ask or Tell, but some name a special response type. That
 * choice decides which bodies count as good: a payment may be refused inside its answer, a device
 * may answer with nothing, and the logs have no body to read. An error in the headers fails any of
 * them.
 */
#include "backend/api/Ebrix.h"
#include "backend/api/EbrixCalls.h"
#include "backend/api/IRequestFactory.h"
#include "contracts/campaigns/Crm.h"
#include "contracts/configuration/Account.h"
#include "contracts/store/Catalog.h"
#include "contracts/store/Payments.h"

namespace Veltro {

Answer<CatalogData> Ebrix::LoadCatalog(Text location, Text type) {
  return Ask<CatalogData>(connections_,
                          requests_->CreateLoadCatalogRequest(std::move(location), std::move(type)));
}

// Expects the same record as LoadCatalog and so goes to the same address; only the request built
// by the factory tells them apart.
Answer<CatalogData> Ebrix::LoadCatalogs(Text location, std::vector<CatalogType> types,
                                        List<std::string> tags) {
  return Ask<CatalogData>(connections_, requests_->CreateLoadCatalogRequest(
                                            std::move(location), std::move(types), std::move(tags)));
}

Answer<PaymentCreatedData> Ebrix::CreatePayment(Ref<CreatePaymentRequest> request) {
  // With the usual response type a refused payment would pass as a success, since the refusal
  // stands in the body and not in the headers.
  return Ask<PaymentCreatedData, PaymentEbrixHttpResponseOf>(
      connections_, requests_->CreatePaymentRequest(std::move(request)));
}

Answer<PaymentsConsumedData> Ebrix::ProcessUnconsumedPayment(Ref<ConsumePaymentRequest> request) {
  // This answer may list several payments. One refusal fails the whole promise, so the caller
  // doesn't get the record of the others.
  return Ask<PaymentsConsumedData, PaymentEbrixHttpResponseOf>(
      connections_, requests_->CreateConsumePaymentRequest(std::move(request)));
}

Answer<PromotionTriggeredData> Ebrix::TriggerPromotion(Text promotionCode) {
  return Ask<PromotionTriggeredData>(connections_,
                                     requests_->CreateTriggerPromotionRequest(std::move(promotionCode)));
}

Answer<CrmActionLoggedData> Ebrix::LogCrmAction(Text eventType, Text offerId, Text data, Text token) {
  return Ask<CrmActionLoggedData>(
      connections_, requests_->CreateLogCrmActionRequest(std::move(eventType), std::move(offerId),
                                                         std::move(data), std::move(token)));
}

Answer<MobilePayloadSentData> Ebrix::SendMobilePayload(Ref<TextMap> payload, Text name) {
  // The clock itself is passed, not a time read here, so the factory decides when to read it.
  return Ask<MobilePayloadSentData>(
      connections_, requests_->CreateMobilePayloadRequest(std::move(payload), std::move(name), serverTime_));
}

Answer<DataContracts::DeviceData> Ebrix::SaveDeviceInfo(Ref<SaveDeviceInfoRequest> request) {
  // A blank body is replaced by "{}" before parsing. With the usual type such an answer would fail
  // the call.
  return Ask<DataContracts::DeviceData, EmptyStringHttpResponseOf>(
      connections_, requests_->CreateSaveDeviceInfoRequest(std::move(request)));
}

Ref<Promise<>> Ebrix::CallGeotracking() {
  // The request type only serves as a tag: without a tag of its own, this call would share an
  // address with the others that expect no record.
  return Tell<EmptyEbrixHttpResponseOf<GeotrackingHttpRequest>>(connections_,
                                                                requests_->CreateGeotrackingRequest());
}

Ref<Promise<>> Ebrix::LogEvent(Ref<EventData> event) {
  return Tell<EmptyEbrixHttpResponseOf<LogEventsHttpRequest>>(
      connections_, requests_->CreateLogEventsRequest(std::move(event)));
}

// The promise can fail like any other, so a caller who logs each failure must not log this one the
// same way, or it could go on without end.
Ref<Promise<>> Ebrix::LogError(Text type, Text message, Ref<TextMap> customParameters) {
  return Tell<EmptyEbrixHttpResponseOf<LogErrorHttpRequest>>(
      connections_,
      requests_->CreateLogErrorRequest(std::move(type), std::move(message), std::move(customParameters)));
}

// Seven parameters of one type: their order has to agree with the declaration and the factory, as
// the compiler can't notice a swap.
Ref<Promise<>> Ebrix::ContactUs(Text userId, Text sessionId, Text email, Text name, Text subject,
                                Text message, Text location) {
  return Tell<EmptyEbrixHttpResponseOf<ContactUsHttpRequest>>(
      connections_, requests_->CreateContactUsRequest(std::move(userId), std::move(sessionId),
                                                      std::move(email), std::move(name), std::move(subject),
                                                      std::move(message), std::move(location)));
}

}  // namespace Veltro
