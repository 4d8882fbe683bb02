/*
 * Follows an interrupted purchase through its popups, with a fake till in place of store and
 * backend. Each test builds one presenter, hands it a prepared result or failure and compares the
 * triggers that fired, gathered in ways, with the error shown. Many run a table of cases, so ways
 * and the till's state are reset in each round. The fixture's Begin() leaves the resumption
 * promise open for the test to settle.
 */
#include "app/payments/screens/PaymentResumption.h"

#include <gmock/gmock.h>

#include "app/payments/PaymentResult.h"
#include "app/payments/screens/TestPayments.h"
#include "framework/errors/PaymentError.h"
#include "lumen/device/App.h"

namespace Veltro {
namespace {

// A resumption result set by hand. Closed above 0 makes the resumption count as failed, Pending as
// incomplete.
struct Resumed final : IResumeResult {
  List<Ref<ITransaction>> Receipts;
  std::int32_t Closed = 0;
  bool Pending = false;

  List<Ref<ITransaction>> DeliveredReceipts() const override { return Receipts; }
  std::int32_t NumberOfClosedUndeliveredReceipts() const override { return Closed; }
  bool ArePurchasesPending() const override { return Pending; }
};

class PaymentResumptionTest : public PaymentScreenTest {
 protected:
  // Coins of each, below 0 for those that had been credited before.
  static Ref<Resumed> Result(const std::vector<double>& coins) {
    std::vector<Ref<ITransaction>> receipts;
    for (const double amount : coins) {
      const auto payment = MakeRef<DataContracts::PaymentTransaction>();
      payment->Amount = std::abs(amount);
      // The sign only carries this flag: -1'000 becomes an amount of 1,000 that was credited
      // before.
      payment->TransactionWas = amount < 0;
      receipts.emplace_back(payment);
    }
    const auto result = MakeRef<Resumed>();
    result->Receipts = MakeList(std::move(receipts));
    return result;
  }

  // The popup that has just called for the resumption.
  Lumen::Handle<PaymentProcessingResumptionPresenter> Begin() {
    const auto popup = Make(ProcessingDesign("Resumption.PaymentProcessingResumptionProperties"));
    const auto presenter = popup->Get<PaymentProcessingResumptionPresenter>();
    Note(presenter->Failed, "failed");
    Note(presenter->Cancelled, "cancelled");
    presenter->PaymentCompleted.Add([this](const auto& resumed) { Arrive("completed", *resumed); });
    presenter->PaymentAlreadyCompleted.Add([this](const auto& resumed) { Arrive("already", *resumed); });
    // Tests call this in a loop, so the last round's labels have to go.
    ways = "";
    // Set before the popup opens, so that it is the balance the change is measured from.
    till->Server.SetValue(1'000);
    OpenScreen(popup);
    Lumen::World::Step(.1);
    // The coins arrive while the promise is still open, which makes the balance change 7,000 in
    // every test that uses this.
    till->Server.SetValue(8'000);
    return presenter;
  }
  void Arrive(std::string_view way, const ResumedTransaction& resumed) {
    ways += Format("{0} {1} ", way, resumed.Balance);
  }
};

TEST_F(PaymentResumptionTest, ThePlayerIsToldFirst) {
  const auto application = models->Get<IApplicationModel>();
  int restarts = 0;
  application->RestartRequired.Add([&] { ++restarts; });
  // In order: all is well, the wallet is still initializing, nothing needs resuming, the store
  // fails to start.
  const struct {
    bool isInitializing, isRequired;
    Ref<Promise<>> start;
  } cases[] = {{false, true, till->Start},
               {true, true, till->Start},
               {false, false, till->Start},
               {false, true, PromiseFactory::CreateFailedPromise("No store")}};
  for (const auto& one : cases) {
    till->Initializing = one.isInitializing;
    till->MustResume = one.isRequired;
    till->Start = one.start;
    ways = "";
    restarts = 0;
    const auto popup =
        Make(Design("Prefabs.Payments.Resumption.PaymentResumptionRequiredProperties",
                    {Each("Lumen.Label", "Message ButtonText"), Part("Button", "Lumen.Button")}));
    const auto presenter = popup->Get<PaymentResumptionRequiredPresenter>();
    Note(presenter->ResumePayments, "resume");
    OpenScreen(popup);
    // Goes by the case's address, so the good case has to stay first in the table.
    const bool isFine = &one == &cases[0];
    EXPECT_EQ(presenter->IsInitialized(), isFine);
    // Opening the popup disables restarts, and giving up enables them again.
    EXPECT_EQ(application->IsRestartEnabled(), !isFine);
    EXPECT_EQ(DismissError(*models), isFine ? "" : PaymentError::PaymentFailed->Description);
    // Each of the three bad cases ends in exactly one restart.
    EXPECT_EQ(restarts, isFine ? 0 : 1);
    if (isFine) Tap(popup, "Button");
    EXPECT_EQ(ways, isFine ? "resume " : "");
  }
  EXPECT_THAT(models->Get<TestTelemetry>()->Sent, testing::Contains("resumption started"));
}

TEST_F(PaymentResumptionTest, TheCoinsAreThoseThatCameNow) {
  // Android shows the balance change of 7,000 whatever the receipts say. Elsewhere the new
  // receipts are added up: 1,000 + 2,500 is 3,500, and 2,500 alone when the 1,000 came before.
  // With nothing new, both platforms take the "already" way and keep 7,000.
  const struct {
    std::vector<double> receipts;
    std::string onAndroid, elsewhere;
  } cases[] = {{{1'000, 2'500.7}, "completed 7000 ", "completed 3500 "},
               {{-1'000, 2'500.7}, "completed 7000 ", "completed 2500 "},
               {{-1'000, -2'500}, "already 7000 ", "already 7000 "}};
  for (const auto platform : {Lumen::RuntimePlatform::Android, Lumen::RuntimePlatform::IPhone}) {
    Lumen::App::SetPlatform(platform);
    for (const auto& [receipts, onAndroid, elsewhere] : cases) {
      Begin();
      till->Resumption->Dispatch(Result(receipts));
      EXPECT_EQ(ways, platform == Lumen::RuntimePlatform::Android ? onAndroid : elsewhere);
    }
  }
}

TEST_F(PaymentResumptionTest, EveryFailureHasAWayOut) {
  const auto unpaid = MakeFailure<PaymentException>(Payments::PaymentError::UnknownError, "Refused");
  const struct {
    Failure why;  // none: nothing was delivered
    std::string error;
  } cases[] = {{nullptr, PaymentError::PaymentNotConsumed->Description},
               {unpaid, PaymentError::PaymentFailed->Description},
               {MakeFailure<Exception>("No connection"), ""}};
  for (const auto& [why, error] : cases) {
    Begin();
    // Without a failure the resumption succeeds with no receipts, which has to be told as an error
    // too.
    why ? till->Resumption->ReportFail(why) : till->Resumption->Dispatch(Result({}));
    // An error that is shown holds Failed back until it is dismissed; an untold failure fires at
    // once.
    EXPECT_EQ(ways, error.empty() ? "failed " : "");
    EXPECT_EQ(DismissError(*models), error);
    // Still a single "failed ", so dismissing adds nothing where it had fired already.
    EXPECT_EQ(ways, "failed ");
  }
}

TEST_F(PaymentResumptionTest, WhoHasHadTheCoinsSeesTheBalance) {
  till->Server.SetValue(12'345);
  const auto popup = Make(Design(
      "Prefabs.Payments.Resumption.ResumedPaymentAlreadyCompleteProperties",
      {Each("Lumen.Label", "Message BalanceTitle Balance ButtonText"), Part("Button", "Lumen.Button")}));
  const auto presenter = popup->Get<ResumedPaymentAlreadyCompletePresenter>();
  Note(presenter->Closed, "closed");
  // Its one receipt was credited before and nothing is pending or closed, so the button leads to
  // Closed and not to PaymentCompleted.
  presenter->SetPayload(MakeRef<ResumedTransaction>(Result({-1'000}), 0, 0));
  OpenScreen(popup);
  EXPECT_EQ(TextOf(popup, "Balance"), "12,345 coins");
  Tap(popup, "Button");
  EXPECT_EQ(ways, "closed ");
  // The coins are brought up to date although this resumption added none.
  EXPECT_EQ(till->Calls, "synchronise ");
}

TEST_F(PaymentResumptionTest, WhatIsLeftUndoneIsToldAtTheEnd) {
  const auto application = models->Get<IApplicationModel>();
  models->Loyalty->Manager->UpdateLoyaltyLevel(0, 10);
  // The step from level 0 to 1 leaves a level-up pending for the loyalty presenter to find.
  models->Loyalty->Manager->UpdateLoyaltyLevel(1, 1'000);
  // The first case is both pending and failed, and pending wins. A waiting level-up changes only
  // the last case, where nothing is left undone.
  const struct {
    bool isPending;
    std::int32_t closed;
    std::string error, way, wayWithLoyalty;
  } cases[] = {{true, 1, PaymentError::ResumptionIncomplete->Description, "incomplete ", "incomplete "},
               {false, 1, PaymentError::ResumptionFailed->Description, "failed ", "failed "},
               {false, 0, "", "completed ", "level "}};
  for (const auto& [isPending, closed, error, way, wayWithLoyalty] : cases) {
    const auto result = Result({1'000});
    result->Pending = isPending;
    result->Closed = closed;
    // Generic, so both presenters go through the same steps. error is a structured binding, which
    // a C++17 lambda can't capture by name, hence the reference made in the capture list.
    const auto confirm = [&, &error = error](auto presenter) {
      Note(presenter->Completed, "completed");
      Note(presenter->ResumptionIncomplete, "incomplete");
      Note(presenter->ResumptionFailed, "failed");
      presenter->SetPayload(MakeRef<ResumedTransaction>(result, 1'000, 0));
      // Cleared after the payload is set, so that only what TriggerCompleted() does is recorded.
      ways = till->Calls = "";
      presenter->TriggerCompleted();
      // The coins are shown first on every way, before an error or a trigger.
      EXPECT_TRUE(till->Calls.starts_with("synchronise "));
      EXPECT_EQ(DismissError(*models), error);
    };
    const auto popup = Lumen::Object::Make("Popup");
    // Disabled anew in each round, so the check below proves that this round enabled it.
    application->DisableRestart();
    confirm(popup->Add<Norvik::PaymentCompleteResumptionPresenter>());
    EXPECT_EQ(ways, way);
    EXPECT_TRUE(application->IsRestartEnabled());

    const auto loyal = popup->Add<PaymentCompleteResumptionLoyaltyPresenter>();
    // Noted on the loyalty presenter alone, as the other one has no such trigger.
    Note(loyal->CompletedWithLoyaltyLevelUp, "level");
    confirm(loyal);
    EXPECT_EQ(ways, wayWithLoyalty);
  }
}

}  // namespace
}  // namespace Veltro
