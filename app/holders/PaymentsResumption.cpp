/*
 * Describes the messages for payments that are resumed.
 */
#include "app/holders/PaymentsResumption.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments::Resumption {

// The first two add nothing to their regular bases and so have empty lists; the other two derive
// from PrefabBehaviour and list members of their own.
DESCRIBE(PaymentCompleteResumptionProperties, (Prefabs::Payments::Regular::PaymentCompleteRegularProperties),
         ())
DESCRIBE(PaymentProcessingResumptionProperties,
         (Prefabs::Payments::Regular::PaymentProcessingRegularProperties), ())
DESCRIBE(PaymentResumptionRequiredProperties, (PrefabBehaviour), (Message, ButtonText, Button))
DESCRIBE(ResumedPaymentAlreadyCompleteProperties, (PrefabBehaviour),
         (Message, BalanceTitle, Balance, ButtonText, Button))

}  // namespace Veltro::Prefabs::Payments::Resumption
