/*
 * Describes the regular payment messages, which other payment flows take as bases.
 */
#include "app/holders/PaymentsRegular.h"

#include "base/Classes.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Payments::Regular {

// A member added here reaches the derived holders through their base, so their own lists stay
// empty.
DESCRIBE(PaymentCompleteRegularProperties, (PrefabBehaviour),
         (Heading, Subheading, CoinsPurchasedTitle, CoinsPurchasedAmount, NewBalanceTitle, NewBalanceAmount,
          LoyaltyPoints, ButtonText, Button))
DESCRIBE(PaymentProcessingRegularProperties, (PrefabBehaviour), (Message))

}  // namespace Veltro::Prefabs::Payments::Regular
