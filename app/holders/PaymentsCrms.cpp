/*
 * Describes the CRM payment messages, which add no members to the regular ones they derive from.
 */
#include "app/holders/PaymentsCrms.h"

#include "base/Classes.h"

namespace Veltro::Prefabs::Payments::Crms {

DESCRIBE(PaymentCompleteCrmProperties, (Prefabs::Payments::Regular::PaymentCompleteRegularProperties), ())
DESCRIBE(PaymentProcessingCrmProperties, (Prefabs::Payments::Regular::PaymentProcessingRegularProperties), ())

}  // namespace Veltro::Prefabs::Payments::Crms
