/*
 * Shows an interstitial when the state starts and passes a callback that closes the item once the
 * advert is done or fails.
 */
#include "app/liveops/screens/DisplayAdvert.h"

#include "base/Classes.h"
#include "bridges/ads/Interstitial.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(LiveOpsInterstitialDisplayActionPresenter, (LiveOpsInterstitialDisplayActionPresenter::Base), ())

void LiveOpsInterstitialDisplayActionPresenter::OnStartState() {
  ShowInterstitial(GetVeltroContext()->IronSource(), {this, [this] { Close(); }});
}

}  // namespace Veltro
