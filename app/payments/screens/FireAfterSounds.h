#pragma once

#include "app/payments/IStoreProduct.h"
#include "framework/mvp/PresenterBehaviour.h"
#include "framework/statemachine/Trigger.h"

namespace Veltro {

// Leads to a purchase when the sounds of the pressed button have been heard: at once if none can be.
void FireAfterSounds(PresenterBehaviour& presenter, const Trigger<Ref<IStoreProduct>>& purchase,
                     const Ref<IStoreProduct>& product);

}  // namespace Veltro
