#pragma once

#include "app/payments/screens/PaymentCompleteViews.h"
#include "app/payments/screens/PaymentProcessing.h"
#include "app/payments/screens/PaymentProperties.h"

// The way of a purchase that was paid and never finished. Nothing else can be bought before.
namespace Veltro {

// ---- The player is told

// Restarts of the app wait from here on.
class PaymentResumptionRequiredPresenter final : public PresenterBehaviour,
                                                 public IStateComponentWithStartState {
 public:
  Trigger<> ResumePayments;
  Event<> Initialized;

  bool IsInitialized() const { return isInitialized_; }

  void Initialize() override;
  void OnStartState() override;
  void TriggerResumePayments();

 private:
  void OnPaymentsInitialized();
  void GiveUp();

  bool isInitialized_ = false;
};

class PaymentResumptionRequiredView final
    : public ViewBehaviour<PaymentResumptionRequiredPresenter,
                           Prefabs::Payments::Resumption::PaymentResumptionRequiredProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

// ---- Store and backend work

class PaymentProcessingResumptionPresenter final : public PaymentProcessingPresenter {
 public:
  Trigger<Ref<ResumedTransaction>> PaymentCompleted;
  Trigger<Ref<ResumedTransaction>> PaymentAlreadyCompleted;

 private:
  void ProcessPayment() override;
  void OnResumed(const Ref<IResumeResult>& result);
  void OnResumptionFailed(const Failure& why);
};

class PaymentProcessingResumptionView final
    : public ViewBehaviour<PaymentProcessingResumptionPresenter,
                           Prefabs::Payments::Resumption::PaymentProcessingResumptionProperties> {
 public:
  void Initialize() override;
};

// ---- The player has had the coins before

class ResumedPaymentAlreadyCompletePresenter final
    : public PresenterBehaviour,
      public IStateComponentWithPayload<Ref<ResumedTransaction>> {
 public:
  Trigger<Ref<ResumedTransaction>> PaymentCompleted;
  Trigger<> Closed;

  std::int64_t ServerBalance();

  void SetPayload(const Ref<ResumedTransaction>& transaction) override { transaction_ = transaction; }
  void ContinuePaymentFlow();

 private:
  Ref<ResumedTransaction> transaction_;
};

class ResumedPaymentAlreadyCompleteView final
    : public ViewBehaviour<ResumedPaymentAlreadyCompletePresenter,
                           Prefabs::Payments::Resumption::ResumedPaymentAlreadyCompleteProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;
};

// ---- The player gets them now

namespace Framework {

class PaymentCompleteResumptionPresenter : public PaymentCompletePresenterOf<ResumedTransaction> {
 public:
  Trigger<> ResumptionIncomplete;  // some purchases still wait
  Trigger<> ResumptionFailed;      // some never will be credited

  void TriggerCompleted() override;
};

}  // namespace Framework

class PaymentCompleteResumptionLoyaltyPresenter final : public Framework::PaymentCompleteResumptionPresenter {
 public:
  Trigger<> CompletedWithLoyaltyLevelUp;

  void TriggerCompleted() override;
};

namespace Norvik {

// The app may restart again.
class PaymentCompleteResumptionPresenter final
    : public Veltro::Framework::PaymentCompleteResumptionPresenter {
 public:
  void TriggerCompleted() override;
};

}  // namespace Norvik

class PaymentCompleteResumptionView final
    : public PaymentsCompleteBaseView<Norvik::PaymentCompleteResumptionPresenter,
                                      Prefabs::Payments::Resumption::PaymentCompleteResumptionProperties> {};

}  // namespace Veltro
