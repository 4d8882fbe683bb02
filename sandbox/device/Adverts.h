#pragma once

#include <string>

#include "bridges/ads/IIronSourceAgent.h"
#include "lumen/scene/Component.h"
#include "sandbox/device/Panel.h"

namespace Veltro {

// The advertising network. Its videos pay five times a day: it tells the backend of each that was watched to
// its end, again and again until that answers, if need be after the app's next start.
class Adverts {
 public:
  static void SetAddress(std::string address);  // of the backend

  // For tests: instead of showing the next advert, its button is pressed.
  static void PressNext(std::string button);

  enum class Reply { Ready, Opened, Ended };
  // For tests: from now on the app isn't told such news, until they are released.
  static void Hold(Reply kind);
  static void Release();
};

// The same network's code on the phone, with the events that it raises in later frames.
class IronSourceEvents final : public Lumen::Component,
                               public IIronSourceAgent,
                               public IIronSourceEventHandler {
 public:
  void SetUserId(const std::string& id) override;
  void Init(const std::string& apiKey, const std::vector<std::string>& adUnits) override;
  void ValidateIntegration() override;
  void SetAdaptersDebug(bool on) override;
  void SetConsent(bool consent) override;
  void OnApplicationPause(bool paused) override;

  bool IsRewardedVideoAvailable() override;
  bool IsInterstitialReady() override;
  bool IsOfferwallAvailable() override { return false; }
  bool IsRewardedVideoPlacementCapped(const std::string& name) override;
  bool IsInterstitialPlacementCapped(const std::string&) override { return false; }

  void ShowRewardedVideo(const Text& placementName) override;
  void LoadInterstitial() override;
  void ShowInterstitial() override;

 private:
  void WhenCreated() override;
  void Open(const Panel& advert, const Event<>& opened);
  void Pay(const std::string& user);

  std::string user_;
  bool isStarted_ = false;
  bool hasVideos_ = false;
  bool hasInterstitial_ = false;
};

}  // namespace Veltro
