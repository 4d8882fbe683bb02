/*
 * Stands in for the ad service: it hands back whatever flags and promises the test has put in its
 * public fields.
 */
#pragma once

#include "bridges/ads/IIronSourceService.h"

namespace Veltro {

// A video when the test has one. It ends when the test says so.
class TestAdverts final : public IIronSourceService {
 public:
  bool Available = false;
  std::vector<Ref<Promise<bool>>> Shown;
  Ref<Promise<>> Interstitial;
  bool InterstitialAvailable = false;
  Ref<Promise<>> ShownInterstitial;
  List<Ref<IPaymentTransaction>> Kept;

  // Empties Kept as it hands it over, so rewards put there once are given out once.
  List<Ref<IPaymentTransaction>> TakeAdRewards() override { return std::exchange(Kept, nullptr); }
  bool IsVideoAvailable() const override { return Available; }
  bool IsInterstitialAvailable() const override { return InterstitialAvailable; }
  Ref<Promise<bool>> ShowRewardedVideo(std::optional<TimeSpan>, const Text&) override {
    // Each call adds its own promise, so the test settles Shown[0] for the first video and
    // Shown[1] for the second.
    return Shown.emplace_back(MakeRef<Promise<bool>>());
  }
  Ref<Promise<>> ShowInterstitial(bool) override { return ShownInterstitial; }
  Ref<Promise<>> LoadInterstitial(bool) override { return Interstitial; }
  void SetConsent(bool) override {}
};

}  // namespace Veltro
