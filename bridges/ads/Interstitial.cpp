/*
 * Calls the listener at once when there is no service, ready advert or promise; otherwise Finally
 * calls it after success and failure alike.
 */
#include "bridges/ads/Interstitial.h"

#include "core/log/Log.h"

namespace Veltro {

void ShowInterstitial(const Ref<IIronSourceService>& adverts, const Listener<>& over) {
  const auto shown =
      adverts && adverts->IsInterstitialAvailable() ? adverts->ShowInterstitial(false) : nullptr;
  if (!shown) return over();
  shown->Fail([](const Failure& why) { Log::Warn("Adverts", "Interstitial failed: {0}", why); })
      ->Finally(over);
}

}  // namespace Veltro
