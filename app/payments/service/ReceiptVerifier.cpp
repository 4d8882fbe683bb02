/*
 * Turns a paid store transaction into a backend request and the backend's answer into a promise
 * for the caller. Both public methods hand Verify a lambda that builds the request through
 * RequestFor, adds the fields its own record has, and sends it. Verify first looks for a local
 * objection; if there is none, it runs the lambda and passes the answer on, or the failure as
 * UnverifiedBecause has sorted it. A call changes nothing in the verifier, so several can be under
 * way at once.
 */
#include "app/payments/service/ReceiptVerifier.h"

#include "app/payments/PaymentResult.h"
#include "backend/api/EbrixException.h"
#include "backend/api/IEbrixService.h"
#include "backend/api/RequestRecords.h"
#include "base/Clock.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"

namespace Veltro {
namespace {

PaymentsProvider ProviderOf(const IAppStoreTransaction& transaction) {
  switch (transaction.ReceiptProvider) {
    case ReceiptProvider::AppStore:
      return PaymentsProvider::AppStore;
    case ReceiptProvider::GooglePlay:
      return PaymentsProvider::GooglePlay;
    case ReceiptProvider::Amazon:
      return PaymentsProvider::Amazon;
    default:
      return PaymentsProvider::Unknown;
  }
}

// "2021-03-04T05:06:07"
std::string SortableNow() {
  std::string text = Clock::Current().UtcNow().UniversalText();
  // Drops the one character that UniversalText has after the seconds; with the space turned into
  // T, such texts sort by time as plain strings.
  text.pop_back();
  return Replace(std::move(text), " ", "T");
}

// With what both kinds of request tell alike.
template <class Request>
Ref<Request> RequestFor(const IAppStoreTransaction& transaction, const Ref<IProductMetadata>& metadata) {
  const auto request = MakeRef<Request>();
  request->Provider = ProviderOf(transaction);
  // The backend's own name wins: with metadata "coins" is sent, without it the store's
  // "com.veltro.coins".
  request->ProductId = metadata ? metadata->InternalProductId : transaction.ProductId;
  request->TransactionId = transaction.TransactionId;
  request->PurchasedAt = SortableNow();
  request->ReceiptData = transaction.Receipt;
  request->ReceiptSignature = transaction.ReceiptSignature;
  return request;
}

// An order is finished only for an answer that names what it has brought.
Ref<IPaymentCreatedData> CreditedBy(const Ref<IPaymentCreatedData>& answer) {
  // Either payment is enough. What is thrown here fails the promise, and since it's no
  // EbrixException it reaches the caller as a PaymentVerificationException.
  if (!answer->Payment && !answer->UpsalePayment) throw Exception("The answer names no payment");
  return answer;
}

// One error code alone means a refused receipt. Any other failure, also one that isn't an
// EbrixException and so casts to null, keeps the transaction's id with it.
Failure UnverifiedBecause(const Failure& why, const Text& transactionId) {
  const auto refusal = dynamic_pointer_cast<const EbrixException>(why);
  if (refusal && refusal->Error == EbrixError::TransactionVerificationFailed) {
    return MakeFailure<ReceiptVerificationException>(why);
  }
  return MakeFailure<PaymentVerificationException>(why, transactionId);
}

}  // namespace

template <class Call>
auto ReceiptVerifier::Verify(const IAppStoreTransaction& transaction, const Call& call) const
    -> decltype(call()) {
  const decltype(call()) outcome = MakeRef<typename decltype(call())::element_type>();
  const char* objection = nullptr;
  if (ShouldPreventVerification) {
    // This objection comes first, so the signature isn't looked at while verification is
    // prevented.
    objection = "DEBUG - Prevent verification active.";
  } else if (platform_ == Platform::Android && transaction.ReceiptSignature.value_or("").empty()) {
    objection = "Missing Signature";
  }
  if (objection) {
    const auto why = MakeFailure<PaymentException>(Payments::PaymentError::UnknownError, objection);
    // Reported later and not within the call, so the caller has the promise in hand before it
    // fails.
    deferredCalls_->Execute(TimeSpan::FromMilliseconds(10), [outcome, why] { outcome->ReportFail(why); });
    return outcome;
  }

  // Copied because the answer may come when the caller's transaction is gone. The callbacks don't
  // capture the verifier either, so it needn't outlive the request.
  const Text id = transaction.TransactionId;
  call()
      ->Then([outcome, id](const auto& answer) {
        Log::Debug("ReceiptVerifier", "Payment verified {0}", id);
        outcome->Dispatch(answer);
      })
      ->Fail([outcome, id](const Failure& why) {
        Log::Debug("ReceiptVerifier", "Payment verification failed {0}: {1}", id, why);
        outcome->ReportFail(UnverifiedBecause(why, id));
      });
  return outcome;
}

Ref<Promise<Ref<IPaymentCreatedData>>> ReceiptVerifier::VerifyTransaction(
    const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
    const Ref<IProductMetadata>& metadata) {
  return Verify(*transaction, [&] {
    const auto request = RequestFor<CreatePaymentRequest>(*transaction, metadata);
    // Without metadata these three are sent as empty texts, while VerifyResumedTransaction leaves
    // its own unset.
    request->CatalogId = metadata ? metadata->CatalogId : "";
    request->Ref = metadata ? metadata->OfferId : "";
    request->IntentId = metadata ? metadata->IntentId : "";
    if (product) {
      request->Amount = static_cast<float>(product->LocalizedPrice);
      request->Currency = product->LocalizedCurrencyCode;
    }
    return Following<Ref<IPaymentCreatedData>>(ebrix_->CreatePayment(request), CreditedBy);
  });
}

Ref<Promise<Ref<IPaymentsConsumedData>>> ReceiptVerifier::VerifyResumedTransaction(
    const Ref<IAppStoreProduct>& product, const Ref<IAppStoreTransaction>& transaction,
    const Ref<IProductMetadata>& metadata) {
  return Verify(*transaction, [&] {
    const auto request = RequestFor<ConsumePaymentRequest>(*transaction, metadata);
    if (metadata) {
      request->CatalogId = metadata->CatalogId;
      request->OfferId = metadata->OfferId;
      request->IntentId = metadata->IntentId;
    }
    request->CurrencyCode = product ? product->LocalizedCurrencyCode.value_or("") : "";
    return ebrix_->ProcessUnconsumedPayment(request);
  });
}

}  // namespace Veltro
