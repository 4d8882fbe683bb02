/*
 * Joins each kind of completed purchase to its presenter and prefab through one base view.
 * Initialize fills in the texts, and from entering the state on, a click of the button goes to the
 * presenter, which picks the next popup.
 */
#pragma once

#include "app/payments/screens/PaymentCompletePresenter.h"
#include "app/payments/screens/PaymentProperties.h"
#include "framework/mvp/ViewBehaviour.h"
#include "lumen/ui/Button.h"

namespace Veltro {

// The texts that all popups of a finished purchase share.
void ShowPurchase(PaymentCompletePresenter& presenter,
                  const Prefabs::Payments::Regular::PaymentCompleteRegularProperties& prefab);

// The view of such a popup. The player confirms by its only button.
template <std::derived_from<PaymentCompletePresenter> TPresenterBehaviour,
          std::derived_from<Prefabs::Payments::Regular::PaymentCompleteRegularProperties> TPrefabBehaviour>
class PaymentsCompleteBaseView : public ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour> {
  using Bound = ViewBehaviour<TPresenterBehaviour, TPrefabBehaviour>;

 public:
  using Base = PaymentsCompleteBaseView;

  // Presenter and Prefab come from a base that depends on the template's parameters, so they need
  // this-> to be found.
  void Initialize() override { ShowPurchase(*this->Presenter(), *this->Prefab()); }
  void OnEnterState() override {
    // The listener is tied to the entered state and goes when that is left, so a late click can't
    // confirm twice. TriggerCompleted is virtual, so a loyalty presenter gets the click too.
    this->Prefab()->Button->Clicked.Add(this->Entered(), [this] { this->Presenter()->TriggerCompleted(); });
  }

 private:
  BOOST_DESCRIBE_CLASS(PaymentsCompleteBaseView, (Bound), (), (), ())
};

class PaymentCompleteRegularView final
    : public PaymentsCompleteBaseView<PaymentCompleteRegularPresenter,
                                      Prefabs::Payments::Regular::PaymentCompleteRegularProperties> {};

class PaymentCompleteCrmView final
    : public PaymentsCompleteBaseView<PaymentCompleteCrmPresenter,
                                      Prefabs::Payments::Crms::PaymentCompleteCrmProperties> {};

class PaymentCompleteUpsaleView final
    : public PaymentsCompleteBaseView<PaymentCompleteUpsalePresenter,
                                      Prefabs::Payments::Upsale::PaymentCompleteUpsaleProperties> {
 public:
  // Calls the base version and then changes the line of the purchased coins.
  void Initialize() override;
};

}  // namespace Veltro
