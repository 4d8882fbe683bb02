/*
 * Holds the messages for resumed payments. Progress and completion reuse the regular holders,
 * while the two cases special to resumption have their own labels and button.
 */
#pragma once

#include "app/holders/PaymentsRegular.h"
#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Label;
}  // namespace Lumen

namespace Veltro::Prefabs::Payments::Resumption {

class PaymentCompleteResumptionProperties
    : public Prefabs::Payments::Regular::PaymentCompleteRegularProperties {};

class PaymentProcessingResumptionProperties
    : public Prefabs::Payments::Regular::PaymentProcessingRegularProperties {};

class PaymentResumptionRequiredProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

// Not derived from the regular completion message, so code that takes that type can't be given
// this one.
class ResumedPaymentAlreadyCompleteProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message, BalanceTitle, Balance, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Payments::Resumption
