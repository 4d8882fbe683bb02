#pragma once

#include "bridges/ads/IIronSourceService.h"

namespace Veltro {

// Shows an advert between two screens, if there is a service and it has one. The listener is called in any
// case, as soon as nothing is in the player's way.
void ShowInterstitial(const Ref<IIronSourceService>& adverts, const Listener<>& over);

}  // namespace Veltro
