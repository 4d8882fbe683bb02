/*
 * Holds the widgets of the regular payment messages, one for a payment in progress and one for a
 * completed payment. Other payment flows derive from both, so a changed field affects them too.
 */
#pragma once

#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Button;
class Label;
}  // namespace Lumen

namespace Veltro::Prefabs::Payments::Regular {

class PaymentCompleteRegularProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle,
      NewBalanceAmount, LoyaltyPoints, ButtonText;
  Lumen::Handle<Lumen::Button> Button;
};

class PaymentProcessingRegularProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

}  // namespace Veltro::Prefabs::Payments::Regular
