/*
 * Checks what ReceiptVerifier sends to a test backend and which failure it gives back. The fixture
 * holds one product, one signed transaction and a clock that stands still; each test alters them,
 * builds a verifier and reads the recorded calls from ebrix. Answers are given by hand, through
 * the call's Outcome or Reply, so a test decides when a promise settles. Objections raised before
 * a request is sent need the clock advanced and a frame stepped before they are heard.
 */
#include "app/payments/service/ReceiptVerifier.h"

#include <gtest/gtest.h>

#include "app/payments/PaymentResult.h"
#include "backend/api/EbrixException.h"
#include "backend/api/RequestRecords.h"
#include "backend/api/TestEbrix.h"
#include "base/Format.h"
#include "core/threads/DeferredCall.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro {
namespace {

using Created = Ref<CreatePaymentRequest>;
using Consumed = Ref<ConsumePaymentRequest>;

class ReceiptVerifierTest : public testing::Test {
 protected:
  ReceiptVerifierTest() {
    Scheduler::Instance();
    // A fixed time lets PurchasedAt be compared as a whole text.
    clock.SetUtcNow(DateTime::Of(2024, 5, 1, 13, 45, 9));
    product.ProductId = paid.ProductId = "com.veltro.coins";
    product.LocalizedPrice = 4.99;
    product.LocalizedCurrencyCode = "EUR";
    paid.TransactionId = "G1";
    paid.Receipt = "receipt";
    paid.ReceiptSignature = "signature";
    paid.ReceiptProvider = ReceiptProvider::GooglePlay;
  }

  ReceiptVerifier Verifier(Platform platform = Platform::Android) const {
    return {ebrix, platform, MakeRef<DeferredCallFactory>()};
  }
  Ref<IAppStoreProduct> Product() const { return MakeRef<IAppStoreProduct>(product); }
  // Each call makes a new object from paid as it is at that moment, so a change to the field
  // counts from the next call on.
  Ref<IAppStoreTransaction> Paid() const { return MakeRef<IAppStoreTransaction>(paid); }

  TestClock clock;
  const Ref<TestEbrix> ebrix = MakeRef<TestEbrix>();
  AppStoreProduct product;
  AppStoreTransaction paid;
  const Ref<IProductMetadata> metadata =
      MakeRef<IProductMetadata>(ProductMetadata{"general", "spring", "coins", "i1"});
};

TEST_F(ReceiptVerifierTest, TellsWhatWasBought) {
  // Looks up the newest call each time it's used, so it must be read after the request it is meant
  // for.
  const auto last = [&] { return ebrix->Calls.back(); };
  const auto created = [&] {
    const auto request = last().Argument<Created>();
    return Format("{0}: {1} of {2} for {3} {4}, offer {5}, intent {6}", request->TransactionId,
                  request->ProductId, request->CatalogId, request->Amount, request->Currency, request->Ref,
                  request->IntentId);
  };
  const auto consumed = [&] {
    const auto request = last().Argument<Consumed>();
    return Format("{0}: {1} of {2} for {3}, offer {4}, intent {5}", request->TransactionId,
                  request->ProductId, request->CatalogId, request->CurrencyCode, request->OfferId,
                  request->IntentId);
  };
  auto verifier = Verifier();
  verifier.VerifyTransaction(Product(), Paid(), metadata);
  EXPECT_EQ(created(), "G1: coins of general for 4.99 EUR, offer spring, intent i1");
  EXPECT_EQ(last().Argument<Created>()->PurchasedAt, "2024-05-01T13:45:09");
  EXPECT_EQ(last().Argument<Created>()->ReceiptData, "receipt");
  EXPECT_EQ(last().Argument<Created>()->ReceiptSignature, "signature");
  verifier.VerifyTransaction(nullptr, Paid(), nullptr);
  // The amount stays 0 and the currency empty without a product; the two spaces after "of"
  // surround the empty catalogue.
  EXPECT_EQ(created(), "G1: com.veltro.coins of  for 0 , offer , intent ");
  EXPECT_EQ(last().Argument<Created>()->IntentId, "");

  verifier.VerifyResumedTransaction(Product(), Paid(), metadata);
  EXPECT_EQ(consumed(), "G1: coins of general for EUR, offer spring, intent i1");
  verifier.VerifyResumedTransaction(nullptr, Paid(), nullptr);
  EXPECT_EQ(consumed(), "G1: com.veltro.coins of  for , offer , intent ");
  // Format prints an unset text like an empty one, so the difference between the two requests
  // needs this check of its own.
  EXPECT_FALSE(last().Argument<Consumed>()->IntentId);

  // Pins the numbers of the providers, so reordering that enum fails here. Unknown goes through
  // the default case of ProviderOf.
  for (const auto& [provider, number] : {std::pair(ReceiptProvider::AppStore, 1),
                                         {ReceiptProvider::GooglePlay, 2},
                                         {ReceiptProvider::Amazon, 5},
                                         {ReceiptProvider::Unknown, 0}}) {
    paid.ReceiptProvider = provider;
    verifier.VerifyTransaction(Product(), Paid(), metadata);
    EXPECT_EQ(static_cast<int>(last().Argument<Created>()->Provider), number);
  }
}

TEST_F(ReceiptVerifierTest, ARefusedReceiptIsToldFromAnythingElse) {
  const auto refuse = [&](EbrixError error) {
    Failure why;
    // The verifier is a temporary and is gone before the failure is reported, so this also shows
    // that the callbacks don't depend on it.
    Verifier().VerifyTransaction(Product(), Paid(), metadata)->Fail([&](const Failure& failure) {
      why = failure;
    });
    ebrix->Calls.back().Outcome->ReportFail(
        MakeFailure<EbrixException>(MakeRef<TextResponse>(), "No", error));
    return why;
  };
  EXPECT_TRUE(dynamic_pointer_cast<const ReceiptVerificationException>(
      refuse(EbrixError::TransactionVerificationFailed)));
  // A duplicate is an EbrixException too, but its code isn't the one for a refused receipt, so it
  // comes with the transaction's id.
  const auto duplicate =
      dynamic_pointer_cast<const PaymentVerificationException>(refuse(EbrixError::DuplicateTransaction));
  EXPECT_EQ(duplicate->TransactionId, "G1");
}

TEST_F(ReceiptVerifierTest, AnAnswerWithoutAPaymentVerifiesNothing) {
  const auto outcome = [&](const Ref<PaymentCreatedData>& answer) {
    const auto verified = Verifier().VerifyTransaction(Product(), Paid(), metadata);
    ebrix->Reply(answer);
    return verified->State();
  };
  const auto answer = MakeRef<PaymentCreatedData>();
  EXPECT_EQ(outcome(answer), PromiseState::Failed);
  // The same answer now names an upsale payment and still no ordinary one, which is enough for
  // CreditedBy.
  answer->UpsalePayment = MakeRef<IUpsalePaymentTransaction>();
  EXPECT_EQ(outcome(answer), PromiseState::Fulfilled);
}

TEST_F(ReceiptVerifierTest, OnlyAmazonNeedsNoSignature) {
  paid.ReceiptSignature = "";
  // The transaction still names GooglePlay as its provider: the check for a signature goes by the
  // verifier's platform, not by the receipt.
  Verifier(Platform::Amazon).VerifyTransaction(Product(), Paid(), metadata);
  EXPECT_EQ(ebrix->Calls.size(), 1u);

  // On Amazon the empty signature is no objection, so the flag alone must account for this
  // failure.
  auto prevented = Verifier(Platform::Amazon);
  prevented.ShouldPreventVerification = true;
  auto unsigned_ = Verifier();
  std::string why;
  const auto tell = [&](const Failure& failure) {
    EXPECT_TRUE(dynamic_pointer_cast<const PaymentException>(failure));
    // Appended, so the final text shows the order of the two failures as well as their words.
    why += failure->what();
  };
  prevented.VerifyTransaction(Product(), Paid(), metadata)->Fail(tell);
  unsigned_.VerifyResumedTransaction(Product(), Paid(), metadata)->Fail(tell);
  // Nothing is told within the call. The objections wait 10 ms, which the next two lines let pass
  // and then act upon.
  EXPECT_EQ(why, "");
  clock.Advance(TimeSpan::FromMilliseconds(10));
  Lumen::World::Step(0.02);
  EXPECT_EQ(why, "DEBUG - Prevent verification active.Missing Signature");
  // Still the one call from the beginning: neither objection let a request reach the backend.
  EXPECT_EQ(ebrix->Calls.size(), 1u);
}

}  // namespace
}  // namespace Veltro
