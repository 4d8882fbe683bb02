#pragma once

#include <functional>
#include <set>

#include "bridges/ads/IIronSourceAgent.h"
#include "bridges/ads/IIronSourceService.h"
#include "contracts/store/Catalog.h"
#include "core/threads/IDeferredCall.h"

namespace Veltro {

struct DisplayAdSettings;
struct Player;

enum class AdState { Loading, Pending, Ready, Showing, Rewarded };

// Turns what the advertising network does into promises. There is one video and one interstitial at a time,
// and each request ends, whatever the network does. It pays nobody: the backend does, and tells of it.
class IronSourceService final : public Tracked, public IIronSourceService {
 public:
  static constexpr TimeSpan DefaultDelay = TimeSpan::FromSeconds(5);

  using CatalogLoader = std::function<Ref<Promise<Ref<ICatalogData>>>()>;
  IronSourceService(Ref<IIronSourceAgent> agent, const Ref<IIronSourceEventHandler>& events,
                    Ref<IDeferredCallFactory> deferredCalls, CatalogLoader loadCatalog);

  Event<IronSourcePlacement> ProcessingAdReward;  // a video was watched to its end

  std::set<std::string> RewardedVideoPlacements{"DefaultRewardedVideo"};
  std::set<std::string> InterstitialPlacements{"DefaultInterstitial"};
  TimeSpan Delay = DefaultDelay;  // until the network or the backend is asked again

  bool IsVideoAvailable() const override;
  bool IsInterstitialAvailable() const override;
  Ref<Promise<bool>> ShowRewardedVideo(std::optional<TimeSpan> loadTimeout,
                                       const Text& placementName) override;
  Ref<Promise<>> LoadInterstitial(bool force) override;
  Ref<Promise<>> ShowInterstitial(bool loadOnDemand) override;
  void SetConsent(bool consent) override;
  List<Ref<IPaymentTransaction>> TakeAdRewards() override;

  // ---- For whoever connects it

  // Starts the network with the first session that has all that this needs.
  void Initialise(const Text& platformAccountId, const Ref<const DisplayAdSettings>& settings);
  void SetDebug(bool on);
  void Pause(bool paused);
  void OnDisplayAdSettingsReceived(const Ref<const DisplayAdSettings>& settings);  // of each session
  void OnPaymentsConsumedDataReceived(const Ref<IPaymentsConsumedData>& data);
  void OnUserChanged(const Ref<const Player>& player);

 private:
  // Somebody waits for an advert.
  template <class... Outcome>
  struct AdDisplayToken {
    Ref<Promise<Outcome...>> Result = MakeRef<Promise<Outcome...>>();
    AdState State;
    Ref<IDeferredCall> Timeout{};  // for what the network has to do next
  };
  using VideoToken = AdDisplayToken<bool>;
  using InterstitialToken = AdDisplayToken<>;

  void InitialiseAgent();
  void SetEnabled(bool enabled);
  void LoadRewards();  // again and again until the backend answers
  void OnCatalogLoaded(const Ref<ICatalogData>& answer);

  void PlayVideo(const Text& placementName);
  void OnVideoAdOpened();
  void OnVideoAdClosed();
  void OnVideoAvailabilityChanged(bool isAvailable);
  void OnVideoFailedToShow(const IronSourceError& error);
  void OnVideoRewarded(const IronSourcePlacement& placement);
  void OnVideoAdEnded();

  Ref<Promise<>> LoadAndShowInterstitial();
  void OnInterstitialAdReady();
  void OnInterstitialAdOpened();
  void OnInterstitialAdClosed();
  void OnInterstitialAdClicked();
  void OnInterstitialAdLoadFailed(const IronSourceError& error);
  void OnInterstitialAdShowFailed(const IronSourceError& error);

  template <class... Parameters, class... Arguments>
  bool Tell(void (IIronSourceAgent::*call)(Parameters...), const Arguments&... arguments) const;
  template <class... Parameters, class... Arguments>
  bool Ask(bool (IIronSourceAgent::*question)(Parameters...), const Arguments&... arguments) const;
  bool IsAnyUncapped(const std::set<std::string>& placements, const char* kind,
                     bool (IIronSourceAgent::*isCapped)(const std::string&)) const;

  // These take a member, which is free for the next request before anybody hears of the end.
  template <class Token>
  static Ref<Token> End(Ref<Token>& request);
  template <class Token>
  static void Fail(Ref<Token>& request, const char* why);
  template <class Token>
  void FailAfter(TimeSpan time, Ref<Token>& request, const char* why);

  const Ref<IIronSourceAgent> agent_;
  const Ref<IIronSourceEventHandler> events_;
  const Ref<IDeferredCallFactory> deferredCalls_;
  const CatalogLoader loadCatalog_;

  std::string user_;  // whom adverts pay
  std::string apiKey_;
  bool isEnabled_ = false;
  bool isVideoOpen_ = false;
  Ref<VideoToken> video_;
  Ref<InterstitialToken> interstitial_;
  bool hasRewards_ = false;  // the backend has said what videos pay
  std::vector<Ref<IPaymentTransaction>> kept_;
};

}  // namespace Veltro
