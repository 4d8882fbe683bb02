#pragma once

#include "base/Event.h"
#include "contracts/store/Payments.h"
#include "core/promises/Promise.h"

namespace Veltro {

// Shows adverts that the player is paid for.
class IIronSourceService {
 public:
  virtual ~IIronSourceService() = default;

  // While nobody listens, the service keeps what adverts have paid the player.
  Event<List<Ref<IPaymentTransaction>>> CompletedAdReward;
  virtual List<Ref<IPaymentTransaction>> TakeAdRewards() = 0;  // or none

  Event<> VideoAvailable;  // there may be a video now
  virtual bool IsVideoAvailable() const = 0;
  virtual bool IsInterstitialAvailable() const = 0;
  // Whether it was watched to its end. Without a time-out it fails at once when no video is available.
  virtual Ref<Promise<bool>> ShowRewardedVideo(std::optional<TimeSpan> loadTimeout,
                                               const Text& placementName) = 0;
  // Done once the player has closed the advert between two screens. None when adverts are off.
  virtual Ref<Promise<>> ShowInterstitial(bool loadOnDemand) = 0;
  // Done once there is an advert for the space between two screens. None when adverts are off, and unless
  // forced when one is loading or ready.
  virtual Ref<Promise<>> LoadInterstitial(bool force) = 0;
  virtual void SetConsent(bool consent) = 0;  // to adverts that are chosen for the player
};

}  // namespace Veltro
