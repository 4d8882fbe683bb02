/*
 * Takes a purchase that was paid but not finished through to its end. The first presenter checks
 * that the wallet has something to resume; the next resumes it and turns the receipts into a
 * ResumedTransaction, which goes either to the screen for coins credited before or to the
 * completion screen. App restarts are disabled at the start and enabled again by giving up or by
 * the Norvik completion presenter. Where an error is shown, the trigger that moves on waits for
 * its button.
 */
#include "app/payments/screens/PaymentResumption.h"

#include "app/economy/IWalletModel.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/PaymentError.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/device/App.h"
#include "lumen/ui/Label.h"

namespace Veltro {

using ResumptionText = TranslationKeys;

// The members listed are the triggers; the event Initialized is left out.
DESCRIBE(PaymentResumptionRequiredPresenter, (PresenterBehaviour), (ResumePayments))
DESCRIBE(PaymentResumptionRequiredView, (PaymentResumptionRequiredView::Base), ())
DESCRIBE(PaymentProcessingResumptionPresenter, (PaymentProcessingPresenter),
         (PaymentCompleted, PaymentAlreadyCompleted))
DESCRIBE(PaymentProcessingResumptionView, (PaymentProcessingResumptionView::Base), ())
DESCRIBE(ResumedPaymentAlreadyCompletePresenter, (PresenterBehaviour), (PaymentCompleted, Closed))
DESCRIBE(ResumedPaymentAlreadyCompleteView, (ResumedPaymentAlreadyCompleteView::Base), ())
DESCRIBE(PaymentCompleteResumptionLoyaltyPresenter, (Framework::PaymentCompleteResumptionPresenter),
         (CompletedWithLoyaltyLevelUp))
DESCRIBE(PaymentCompleteResumptionView, (PaymentCompleteResumptionView::Base), ())

// ---- The player is told

void PaymentResumptionRequiredPresenter::Initialize() { Get<IApplicationModel>()->DisableRestart(); }

void PaymentResumptionRequiredPresenter::OnStartState() {
  const auto wallet = Get<IWalletModel>();
  // A wallet that is still busy isn't waited for: the player gets the error and a restart instead.
  if (wallet->IsInitializing()) {
    Log::Warn(this, "Warning: Payments are stuck in an initializing state");
    return GiveUp();
  }
  wallet->InitializeWallet()
      ->Then(this, &PaymentResumptionRequiredPresenter::OnPaymentsInitialized)
      ->Fail(this, [this](const Failure& why) {
        Log::Warn(this, "Error: Payments failed to initialize with exception: {0}", why->what());
        GiveUp();
      });
}

void PaymentResumptionRequiredPresenter::OnPaymentsInitialized() {
  const auto wallet = Get<IWalletModel>();
  // Asked only after the wallet has initialized. With nothing to resume, this popup has no way
  // forward.
  if (!wallet->IsResumptionRequired()) return GiveUp();
  wallet->SetResumptionHasBeenAttemptedRecently(true);
  // Set before the event is raised, so a listener that asks IsInitialized() gets true.
  isInitialized_ = true;
  Initialized.Raise();
}

void PaymentResumptionRequiredPresenter::GiveUp() {
  // Undoes the DisableRestart() of Initialize(). It has to come first, as the next call asks for a
  // restart.
  Get<IApplicationModel>()->EnableRestart(false);
  ThrowErrorAndRestart(PaymentError::PaymentFailed);
}

void PaymentResumptionRequiredPresenter::TriggerResumePayments() {
  // Logged before the trigger fires, since firing may lead out of this state.
  Get<Framework::Analytics::IAnalyticsModel>()->LogPaymentResumptionStarted();
  ResumePayments.Fire();
}

void PaymentResumptionRequiredView::Initialize() {
  Prefab()->Message->SetText(Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_REQUIRED_MESSAGE));
  Prefab()->ButtonText->SetText(Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_BUTTON));
}
void PaymentResumptionRequiredView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), Presenter().Get(),
                                &PaymentResumptionRequiredPresenter::TriggerResumePayments);
}

// ---- Store and backend work

void PaymentProcessingResumptionPresenter::ProcessPayment() {
  Get<IWalletModel>()
      ->Resume()
      ->Then(this, &PaymentProcessingResumptionPresenter::OnResumed)
      ->Fail(this, &PaymentProcessingResumptionPresenter::OnResumptionFailed);
}

void PaymentProcessingResumptionPresenter::OnResumed(const Ref<IResumeResult>& result) {
  const auto receipts = result->DeliveredReceipts();
  // No list and an empty list count alike: nothing was delivered, so there is nothing to complete.
  if (!receipts || receipts->empty()) {
    return ThrowError(PaymentError::PaymentNotConsumed, {this, &PaymentProcessingPresenter::TriggerFailed});
  }
  // The changes are read now that the resumption is over: a balance gone from 1,000 to 8,000 gives
  // 7,000.
  const auto resumed = MakeRef<ResumedTransaction>(result, BalanceChange(), LoyaltyPointsChange());
  // Leaves before the sum below, so a transaction with nothing to close keeps the balance change
  // on every platform.
  if (!resumed->RequiresClosing()) return PaymentAlreadyCompleted.Fire(resumed);
  if (Lumen::App::Platform() != Lumen::RuntimePlatform::Android) {
    // Off Android the coins are counted from the receipts, without those credited before. With
    // 1,000 credited before and 2,500.7 new, the result is 2,500, whatever the balance did.
    // Fractions go per receipt, before adding.
    resumed->Balance = 0;
    for (const auto& receipt : *receipts) {
      // A receipt of another type gives null here and adds nothing.
      const auto payment = dynamic_pointer_cast<IPaymentTransaction>(receipt);
      if (payment && !payment->TransactionWas) resumed->Balance += WholeCoins(payment->Amount);
    }
  }
  PaymentCompleted.Fire(resumed);
}

void PaymentProcessingResumptionPresenter::OnResumptionFailed(const Failure& why) {
  // One or the other, never both, or Failed would fire twice for one failure.
  if (!TellOfFailure(why)) TriggerFailed();  // else that error's button does it
}

void PaymentProcessingResumptionView::Initialize() {
  Prefab()->Message->SetText(Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_PROCESSING_MESSAGE));
}

// ---- The player has had the coins before

std::int64_t ResumedPaymentAlreadyCompletePresenter::ServerBalance() {
  return Get<IWalletModel>()->ServerBalance().Value();
}

void ResumedPaymentAlreadyCompletePresenter::ContinuePaymentFlow() {
  // Comes first on both ways out, so the coins are brought up to date before the popup is left.
  Get<IWalletModel>()->ShowNewCoins();
  // Reads the transaction, so SetPayload() must have run. Closed carries no payload, as nothing is
  // left to complete.
  transaction_->RequiresClosing() ? PaymentCompleted.Fire(transaction_) : Closed.Fire();
}

void ResumedPaymentAlreadyCompleteView::Initialize() {
  const auto prefab = Prefab();
  prefab->Message->SetText(Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_ALREADY_COMPLETE_MESSAGE));
  prefab->BalanceTitle->SetText(
      Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_ALREADY_COMPLETE_BALANCE_TITLE));
  // Read once, when the view is set up; a balance that changes later isn't shown.
  prefab->Balance->SetText(Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_ALREADY_COMPLETE_BALANCE_AMOUNT,
                                     GroupedText(Presenter()->ServerBalance())));
  prefab->ButtonText->SetText(Translate(ResumptionText::POPUP_PAYMENT_RESUMPTION_ALREADY_COMPLETE_BUTTON));
}
void ResumedPaymentAlreadyCompleteView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), Presenter().Get(),
                                &ResumedPaymentAlreadyCompletePresenter::ContinuePaymentFlow);
}

// ---- The player gets them now

namespace Framework {

DESCRIBE(PaymentCompleteResumptionPresenter, (PaymentCompletePresenterOf<ResumedTransaction>),
         (ResumptionIncomplete, ResumptionFailed))

void PaymentCompleteResumptionPresenter::TriggerCompleted() {
  // Shows the coins, then the error, and fires way when the error's button is pressed. That
  // happens after this call has returned, so way must be a member of the presenter and not a local
  // trigger.
  const auto tell = [this](const Ref<const Error>& error, const Trigger<>& way) {
    ShowNewCoins();
    ThrowError(error, {this, [&way] { way.Fire(); }});
  };
  const ResumedTransaction& resumed = *Transaction();
  // Asked before the failure, so a result that is both pending and partly failed ends as
  // incomplete.
  if (resumed.ArePurchasesPending()) return tell(PaymentError::ResumptionIncomplete, ResumptionIncomplete);
  if (resumed.HasResumptionFailed()) return tell(PaymentError::ResumptionFailed, ResumptionFailed);
  PaymentCompletePresenterOf::TriggerCompleted();
}

}  // namespace Framework

void PaymentCompleteResumptionLoyaltyPresenter::TriggerCompleted() {
  // Pending or failed purchases come before a level-up, or their error would be skipped.
  const bool isDone = !Transaction()->ArePurchasesPending() && !Transaction()->HasResumptionFailed();
  if (!isDone || !IsLoyaltyLevelUpPending()) return PaymentCompleteResumptionPresenter::TriggerCompleted();
  // This way doesn't pass through the base, so the coins have to be shown here, and Completed
  // doesn't fire.
  ShowNewCoins();
  CompletedWithLoyaltyLevelUp.Fire();
}

namespace Norvik {

DESCRIBE(PaymentCompleteResumptionPresenter, (Veltro::Framework::PaymentCompleteResumptionPresenter), ())

void PaymentCompleteResumptionPresenter::TriggerCompleted() {
  // Fetched before the base call, so nothing is read through this presenter once its triggers have
  // fired.
  const auto application = Get<IApplicationModel>();
  Veltro::Framework::PaymentCompleteResumptionPresenter::TriggerCompleted();
  // Runs on every outcome, also while an error still stands open.
  application->EnableRestart(false);
}

}  // namespace Norvik

}  // namespace Veltro
