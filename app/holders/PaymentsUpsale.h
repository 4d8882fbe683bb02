/*
 * Holds the upsale's payment messages and the two parts of its popup, before and after the
 * purchase.
 */
#pragma once

#include "app/holders/PaymentsRegular.h"
#include "framework/mvp/PrefabBehaviour.h"

namespace Lumen {
class Label;
}  // namespace Lumen

namespace Veltro {
class TextMeshValueTicker;
}  // namespace Veltro

namespace Veltro::Prefabs::Payments::Upsale {

class PaymentCompleteUpsaleProperties : public Prefabs::Payments::Regular::PaymentCompleteRegularProperties {
};

// Has the same Message field as the regular holder but no relation to it by type, so it can't
// stand in where PaymentProcessingRegularProperties is expected.
class PaymentProcessingUpsaleProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Label> Message;
};

class UpsalePostPurchaseProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Container;
  // The sum is spread over separate labels: coins, symbol, multiplier, equals sign. With 100 coins
  // and a multiplier of 3, the final value to show is 300, and the code that fills the labels has
  // to keep them consistent.
  Lumen::Handle<Lumen::Label> OriginalCoinsValue, MultiplierSymbol, MultiplierValue, EqualsSymbol;
  Lumen::Handle<TextMeshValueTicker> FinalCoinsValue;
};

class UpsalePrePurchaseProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Object> Container;
  Lumen::Handle<Lumen::Label> MultiplierTitle, MultiplierValue, MultiplierSubtext;
};

}  // namespace Veltro::Prefabs::Payments::Upsale
