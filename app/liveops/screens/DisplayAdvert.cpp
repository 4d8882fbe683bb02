#include "app/liveops/screens/DisplayAdvert.h"

#include "base/Classes.h"
#include "bridges/ads/IIronSourceService.h"
#include "core/log/Log.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(LiveOpsInterstitialDisplayActionPresenter, (LiveOpsInterstitialDisplayActionPresenter::Base), ())

void LiveOpsInterstitialDisplayActionPresenter::OnStartState() {
  const auto adverts = GetVeltroContext()->IronSource();
  const auto shown =
      adverts && adverts->IsInterstitialAvailable() ? adverts->ShowInterstitial(false) : nullptr;
  if (!shown) return Close();
  shown->Then(this, [this] { Close(); })->Fail(this, [this](const Failure& why) {
    Log::Warn(this, "Interstitial failed: {0}", why);
    Close();
  });
}

}  // namespace Veltro
