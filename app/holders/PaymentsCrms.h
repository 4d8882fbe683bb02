/*
 * Gives the CRM payment messages types of their own, while the widgets all come from the regular
 * payment holders.
 */
#pragma once

#include "app/holders/PaymentsRegular.h"

namespace Veltro::Prefabs::Payments::Crms {

class PaymentCompleteCrmProperties : public Prefabs::Payments::Regular::PaymentCompleteRegularProperties {};

class PaymentProcessingCrmProperties : public Prefabs::Payments::Regular::PaymentProcessingRegularProperties {
};

}  // namespace Veltro::Prefabs::Payments::Crms
