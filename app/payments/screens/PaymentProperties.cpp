/*
 * Gives DESCRIBE the base and the fields of each payment popup's property class. The names repeat
 * the members declared in the header, so a label or button that is added or renamed there has to
 * be changed here as well. An empty list stands for a class that adds nothing to its base, whose
 * fields are listed with the base.
 */
#include "app/payments/screens/PaymentProperties.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Payments::Regular {

DESCRIBE(PaymentProcessingRegularProperties, (PrefabBehaviour), (Message))
DESCRIBE(PaymentCompleteRegularProperties, (PrefabBehaviour),
         (Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle, NewBalanceAmount,
          LoyaltyPoints, ButtonText, Button))

}  // namespace Veltro::Prefabs::Payments::Regular

namespace Veltro::Prefabs::Payments::Crms {

DESCRIBE(PaymentProcessingCrmProperties, (Prefabs::Payments::Regular::PaymentProcessingRegularProperties), ())
DESCRIBE(PaymentCompleteCrmProperties, (Prefabs::Payments::Regular::PaymentCompleteRegularProperties), ())

}  // namespace Veltro::Prefabs::Payments::Crms

namespace Veltro::Prefabs::Payments::Upsale {

// Lists Message itself, because its base is PrefabBehaviour and not the regular processing class.
DESCRIBE(PaymentProcessingUpsaleProperties, (PrefabBehaviour), (Message))
DESCRIBE(PaymentCompleteUpsaleProperties, (Prefabs::Payments::Regular::PaymentCompleteRegularProperties), ())

}  // namespace Veltro::Prefabs::Payments::Upsale

namespace Veltro::Prefabs::Payments::Resumption {

DESCRIBE(PaymentResumptionRequiredProperties, (PrefabBehaviour), (Message, ButtonText, Button))
DESCRIBE(PaymentProcessingResumptionProperties,
         (Prefabs::Payments::Regular::PaymentProcessingRegularProperties), ())
DESCRIBE(PaymentCompleteResumptionProperties, (Prefabs::Payments::Regular::PaymentCompleteRegularProperties),
         ())
DESCRIBE(ResumedPaymentAlreadyCompleteProperties, (PrefabBehaviour),
         (Message, BalanceTitle, Balance, ButtonText, Button))

}  // namespace Veltro::Prefabs::Payments::Resumption
