/*
 * Describes the upsale's payment messages and the parts shown before and after its purchase.
 */
#include "app/holders/PaymentsUpsale.h"

#include "base/Classes.h"
#include "framework/ui/text/TextMeshValueTicker.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments::Upsale {

// Only the completion message goes back to a regular holder. The processing one has
// PrefabBehaviour as its base and therefore lists Message itself.
DESCRIBE(PaymentCompleteUpsaleProperties, (Prefabs::Payments::Regular::PaymentCompleteRegularProperties), ())
DESCRIBE(PaymentProcessingUpsaleProperties, (PrefabBehaviour), (Message))
DESCRIBE(UpsalePostPurchaseProperties, (PrefabBehaviour),
         (Container, OriginalCoinsValue, MultiplierSymbol, MultiplierValue, EqualsSymbol, FinalCoinsValue))
DESCRIBE(UpsalePrePurchaseProperties, (PrefabBehaviour),
         (Container, MultiplierTitle, MultiplierValue, MultiplierSubtext))

}  // namespace Veltro::Prefabs::Payments::Upsale
