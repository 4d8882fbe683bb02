/*
 * Holds the handles through which the payment views reach the labels and buttons of their popups.
 * The resumption views write texts in Initialize() and tie the button in OnEnterState(), so the
 * handles have to be filled by then. The regular pair is the base of several others, whose empty
 * subclasses give each popup a type of its own for its view to name.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments::Regular {

class PaymentProcessingRegularProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class PaymentCompleteRegularProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle,
      NewBalanceAmount, LoyaltyPoints, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Payments::Regular

namespace Veltro::Prefabs::Payments::Crms {

class PaymentProcessingCrmProperties : public Prefabs::Payments::Regular::PaymentProcessingRegularProperties {
};

class PaymentCompleteCrmProperties : public Prefabs::Payments::Regular::PaymentCompleteRegularProperties {};

}  // namespace Veltro::Prefabs::Payments::Crms

namespace Veltro::Prefabs::Payments::Upsale {

// Not derived from PaymentProcessingRegularProperties, so code written against that type can't
// take this one, although Message is the same.
class PaymentProcessingUpsaleProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class PaymentCompleteUpsaleProperties : public Prefabs::Payments::Regular::PaymentCompleteRegularProperties {
};

}  // namespace Veltro::Prefabs::Payments::Upsale

namespace Veltro::Prefabs::Payments::Resumption {

class PaymentResumptionRequiredProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

class PaymentProcessingResumptionProperties
    : public Prefabs::Payments::Regular::PaymentProcessingRegularProperties {};

class PaymentCompleteResumptionProperties
    : public Prefabs::Payments::Regular::PaymentCompleteRegularProperties {};

// Has one balance and no amount bought, as these coins were credited before.
class ResumedPaymentAlreadyCompleteProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message, BalanceTitle, Balance, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

}  // namespace Veltro::Prefabs::Payments::Resumption
