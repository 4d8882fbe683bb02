#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Event.h"
#include "base/Text.h"

namespace Veltro {

struct IronSourcePlacement {
  std::string PlacementName;
  std::string RewardName;
  std::int32_t RewardAmount = 0;
};

struct IronSourceError {
  std::int32_t Code = 0;
  std::string Description;
};

// The advertising network's own code on the device. It answers questions at once; how adverts go, its events
// tell.
class IIronSourceAgent {
 public:
  virtual ~IIronSourceAgent() = default;

  virtual void SetUserId(const std::string& id) = 0;  // whom adverts pay
  virtual void Init(const std::string& apiKey, const std::vector<std::string>& adUnits) = 0;
  virtual void ValidateIntegration() = 0;
  virtual void SetAdaptersDebug(bool on) = 0;
  virtual void SetConsent(bool consent) = 0;
  virtual void OnApplicationPause(bool paused) = 0;

  virtual bool IsRewardedVideoAvailable() = 0;
  virtual bool IsInterstitialReady() = 0;
  virtual bool IsOfferwallAvailable() = 0;
  // Whether the player has seen all that there is for now.
  virtual bool IsRewardedVideoPlacementCapped(const std::string& name) = 0;
  virtual bool IsInterstitialPlacementCapped(const std::string& name) = 0;

  virtual void ShowRewardedVideo(const Text& placementName) = 0;
  virtual void LoadInterstitial() = 0;
  virtual void ShowInterstitial() = 0;
};

// What the network tells, on the main thread.
class IIronSourceEventHandler {
 public:
  virtual ~IIronSourceEventHandler() = default;

  Event<bool> OnRewardedVideoAvailabilityChangedEvent;
  Event<> OnRewardedVideoAdOpenedEvent;
  Event<IronSourcePlacement> OnRewardedVideoAdRewardedEvent;
  Event<> OnRewardedVideoAdEndedEvent;
  Event<> OnRewardedVideoAdClosedEvent;
  Event<IronSourceError> OnRewardedVideoAdShowFailedEvent;
  Event<> OnInterstitialAdReadyEvent;
  Event<IronSourceError> OnInterstitialAdLoadFailedEvent;
  Event<> OnInterstitialAdOpenedEvent;
  Event<IronSourceError> OnInterstitialAdShowFailedEvent;
  Event<> OnInterstitialAdClickedEvent;
  Event<> OnInterstitialAdClosedEvent;
};

}  // namespace Veltro
