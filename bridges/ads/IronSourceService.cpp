/*
 * Starts the advertising agent, asks it for adverts, and ends the caller's promise when an event,
 * a refused call or a timer says how it went. Settings switch it on, which subscribes the handlers
 * and fetches the catalogue. A request lives in video_ or interstitial_ and moves through AdState;
 * whatever ends it goes through End, which stops the timer and empties the member before the
 * promise is finished. What adverts have paid comes separately from the backend, and goes to
 * listeners or into kept_.
 */
#include "bridges/ads/IronSourceService.h"

#include <algorithm>

#include "base/Redact.h"
#include "contracts/configuration/SessionSettings.h"
#include "contracts/player/Player.h"
#include "core/log/Log.h"
#include "core/promises/Follow.h"
#include "core/promises/PromiseFactory.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

constexpr const char* Off = "IronSource service is disabled!";
// Limits the time from asking the agent to show an advert until it opens. Watching has no limit,
// as the opened events stop the timer.
constexpr TimeSpan LongestOpening = TimeSpan::FromSeconds(10);

}  // namespace

IronSourceService::IronSourceService(Ref<IIronSourceAgent> agent, const Ref<IIronSourceEventHandler>& events,
                                     Ref<IDeferredCallFactory> deferredCalls, CatalogLoader loadCatalog)
    : agent_(std::move(agent)),
      events_(events),
      deferredCalls_(std::move(deferredCalls)),
      loadCatalog_(std::move(loadCatalog)) {}

// ---- The network

// Whatever its code throws costs a warning.
template <class... Parameters, class... Arguments>
bool IronSourceService::Tell(void (IIronSourceAgent::*call)(Parameters...),
                             const Arguments&... arguments) const {
  bool isTold = false;
  Lumen::Frames::Attempt(this, [&] {
    (*agent_.*call)(arguments...);
    // Reached only if the call returned, so a throw yields false and callers can fail their
    // request now instead of waiting for an event.
    isTold = true;
  });
  return isTold;
}

template <class... Parameters, class... Arguments>
bool IronSourceService::Ask(bool (IIronSourceAgent::*question)(Parameters...),
                            const Arguments&... arguments) const {
  // A throw reads as no: no advert is ready, but also a placement isn't capped.
  bool answer = false;
  Lumen::Frames::Attempt(this, [&] { answer = (*agent_.*question)(arguments...); });
  return answer;
}

void IronSourceService::Initialise(const Text& platformAccountId, const Ref<IDisplayAdSettings>& settings) {
  // The key is kept only once all checks below have passed, so an incomplete session leaves the
  // way open for a later one, and a complete one makes further calls do nothing.
  if (!apiKey_.empty()) return;
  const bool hasKey = settings && !settings->ApiKey.value_or("").empty();
  Log::Debug(this, "Initialising with platformAccountId: {0}, API key: {1}", platformAccountId, hasKey);
  if (!platformAccountId) return Log::Warn(this, "Initialisation Error: PlatformAccountId is null");
  if (!settings) return Log::Warn(this, "Initialisation Error: DisplayAdSettings is null");
  if (!hasKey) return Log::Warn(this, "Initialisation Error: DisplayAdSettings.ApiKey is null");
  // Comes before the key is handed to the agent. The line above logs only whether there is a key.
  KeepSecret(*settings->ApiKey);
  user_ = *platformAccountId;
  apiKey_ = *settings->ApiKey;
  InitialiseAgent();
}

// Starts the agent over and over, once per Delay, until it has an advert of some kind. It reads
// user_ afresh, so a player who changed in between is the one named in the next attempt.
void IronSourceService::InitialiseAgent() {
  using Agent = IIronSourceAgent;
  // An available advert is taken as the sign that the start worked. If the agent throws, the
  // answers are false and the attempts go on.
  if (Ask(&Agent::IsInterstitialReady) || Ask(&Agent::IsRewardedVideoAvailable) ||
      Ask(&Agent::IsOfferwallAvailable)) {
    return Log::Debug(this, "IronSource: Agent is initialised!");
  }
  Log::Debug(this, "IronSource: Initialising agent!");
  Tell(&Agent::SetUserId, user_);
  Tell(&Agent::Init, apiKey_, std::vector<std::string>{"interstitial", "rewardedvideo"});
  Tell(&Agent::ValidateIntegration);
  deferredCalls_->Execute(Delay, Listener<>(this, &IronSourceService::InitialiseAgent));
}

void IronSourceService::SetDebug(bool on) { Tell(&IIronSourceAgent::SetAdaptersDebug, on); }
void IronSourceService::SetConsent(bool consent) { Tell(&IIronSourceAgent::SetConsent, consent); }

void IronSourceService::Pause(bool paused) {
  if (!isEnabled_) return Log::Warn(this, Off);
  Tell(&IIronSourceAgent::OnApplicationPause, paused);
}

// ---- On and off

void IronSourceService::OnDisplayAdSettingsReceived(const Ref<IDisplayAdSettings>& settings) {
  Log::Debug(this, "OnDisplayAdSettingsReceived");
  const bool isWanted = static_cast<bool>(settings);
  // Settings come with each session. Without this check a second set would add the handlers again,
  // and each event would be handled twice.
  if (isWanted == isEnabled_) return;
  SetEnabled(isWanted);
  LoadRewards();
}

// A failed answer leads back here after Delay. The check comes first so that the retries end once
// the service is switched off.
void IronSourceService::LoadRewards() {
  if (!isEnabled_) return;
  loadCatalog_()->Then(this, &IronSourceService::OnCatalogLoaded)->Fail(this, [this](const Failure&) {
    deferredCalls_->Execute(Delay, Listener<>(this, &IronSourceService::LoadRewards));
  });
}

void IronSourceService::SetEnabled(bool enabled) {
  using Service = IronSourceService;
  // One list serves both directions, so what is added when switching on is exactly what is removed
  // when switching off.
  const auto follow = [&](auto& event, auto handler) {
    enabled ? event.Add(this, handler) : event.Remove(this, handler);
  };
  follow(events_->OnRewardedVideoAdOpenedEvent, &Service::OnVideoAdOpened);
  follow(events_->OnRewardedVideoAdClosedEvent, &Service::OnVideoAdClosed);
  follow(events_->OnRewardedVideoAvailabilityChangedEvent, &Service::OnVideoAvailabilityChanged);
  follow(events_->OnRewardedVideoAdShowFailedEvent, &Service::OnVideoFailedToShow);
  follow(events_->OnRewardedVideoAdRewardedEvent, &Service::OnVideoRewarded);
  follow(events_->OnRewardedVideoAdEndedEvent, &Service::OnVideoAdEnded);
  follow(events_->OnInterstitialAdReadyEvent, &Service::OnInterstitialAdReady);
  follow(events_->OnInterstitialAdOpenedEvent, &Service::OnInterstitialAdOpened);
  follow(events_->OnInterstitialAdClosedEvent, &Service::OnInterstitialAdClosed);
  follow(events_->OnInterstitialAdLoadFailedEvent, &Service::OnInterstitialAdLoadFailed);
  follow(events_->OnInterstitialAdClickedEvent, &Service::OnInterstitialAdClicked);
  follow(events_->OnInterstitialAdShowFailedEvent, &Service::OnInterstitialAdShowFailed);
  // Set before the requests fail below, so that a listener who reacts by asking again is refused
  // instead of starting a new request.
  isEnabled_ = enabled;
  if (enabled) return;
  isVideoOpen_ = false;  // nobody will hear of its end
  Fail(video_, Off);
  Fail(interstitial_, Off);
}

void IronSourceService::OnCatalogLoaded(const Ref<ICatalogData>& answer) {
  const auto& catalog = answer->Catalog;
  // A catalogue without products means that videos pay nothing, so they stay unavailable.
  hasRewards_ = catalog && catalog->Products && !catalog->Products->empty();
  // Raised even if there are no products. Listeners have to ask IsVideoAvailable for the answer.
  VideoAvailable.Raise();
}

// ---- Who is paid

void IronSourceService::OnUserChanged(const Ref<IPlayer>& player) {
  // What was kept belongs to the previous player and mustn't be handed to the next.
  kept_.clear();
  // InitialiseAgent reads this on its next attempt; the agent also hears of the change right away.
  user_ = player->PlatformAccountId.value_or("");
  Tell(&IIronSourceAgent::SetUserId, user_);
}

void IronSourceService::OnPaymentsConsumedDataReceived(const Ref<IPaymentsConsumedData>& data) {
  Log::Debug(this, "OnPaymentsConsumedDataReceived");
  if (!data || !isEnabled_ || !data->DisplayAd || !data->Payments) return;
  // Payments are either raised or kept, not both, so that nobody gets them twice.
  if (CompletedAdReward.HasListeners()) return CompletedAdReward.Raise(data->Payments);
  std::ranges::copy(*data->Payments, std::back_inserter(kept_));
}

List<Ref<IPaymentTransaction>> IronSourceService::TakeAdRewards() {
  // The exchange empties kept_, so a reward is handed out once. Nothing kept gives null, not an
  // empty list.
  return kept_.empty() ? nullptr : MakeList(std::exchange(kept_, {}));
}

// ---- Requests

template <class Token>
Ref<Token> IronSourceService::End(Ref<Token>& request) {
  // The timer has to go with its request: it refers to the member, and would otherwise fail the
  // next request stored there.
  if (request) StopTimer(request->Timeout);
  return std::exchange(request, nullptr);
}

template <class Token>
void IronSourceService::Fail(Ref<Token>& request, const char* why) {
  // Does nothing when the member is empty, so an event that comes after a time-out has no effect.
  // The member is already empty when listeners hear of the failure, and they can ask for another
  // advert from there.
  if (const auto ended = End(request)) ended->Result->ReportFail(MakeFailure<Exception>(why));
}

template <class Token>
void IronSourceService::FailAfter(TimeSpan time, Ref<Token>& request, const char* why) {
  // Needs a request in place. An earlier timer is replaced, so a request has one limit at a time:
  // a video that waited with 3 seconds to load gets 10 to open once it is started.
  StopTimer(request->Timeout);
  // The reference is kept until the timer fires, so it has to be to a member and not to a local.
  request->Timeout = deferredCalls_->Execute(time, Listener<>(this, [this, &request, why] {
                                               Log::Debug(this, why);
                                               Fail(request, why);
                                             }));
}

bool IronSourceService::IsAnyUncapped(const std::set<std::string>& placements, const char* kind,
                                      bool (IIronSourceAgent::*isCapped)(const std::string&)) const {
  // One uncapped placement is enough: with DefaultRewardedVideo capped and Another not, the result
  // is true. An empty set gives false.
  return std::ranges::any_of(placements, [&](const std::string& name) {
    const bool capped = Ask(isCapped, name);
    if (capped) Log::Debug(this, "{0} placement {1} is capped.", kind, name);
    return !capped;
  });
}

// ---- Videos

bool IronSourceService::IsVideoAvailable() const {
  if (!isEnabled_) return false;  // the network may still have some
  const bool isAvailable = Ask(&IIronSourceAgent::IsRewardedVideoAvailable);
  Log::Debug(this, "IronSource isRewardedVideoAvailable is {0}.", isAvailable);
  // The network must have a video, the backend must have products to pay with, and some placement
  // must be uncapped.
  return isAvailable && hasRewards_ &&
         IsAnyUncapped(RewardedVideoPlacements, "Rewarded video",
                       &IIronSourceAgent::IsRewardedVideoPlacementCapped);
}

Ref<Promise<bool>> IronSourceService::ShowRewardedVideo(std::optional<TimeSpan> loadTimeout,
                                                        const Text& placementName) {
  if (!isEnabled_) {
    Log::Warn(this, Off);
    return PromiseFactory::CreateFailedPromise<bool>(Off);
  }
  // A second caller shares the running request and hears the same outcome; its own time-out and
  // placement aren't used.
  if (video_) return video_->Result;
  video_ = MakeRef<VideoToken>(VideoToken{.State = AdState::Pending});
  // Kept aside because PlayVideo and Fail can empty video_ before this returns.
  const auto result = video_->Result;
  if (IsVideoAvailable()) {
    PlayVideo(placementName);
  } else if (loadTimeout) {
    // The request stays Pending until OnVideoAvailabilityChanged starts it or the time is up.
    FailAfter(*loadTimeout, video_, "Video load timed out");
  } else {
    Fail(video_, "Video is unavailable");
  }
  return result;
}

void IronSourceService::PlayVideo(const Text& placementName) {
  video_->State = AdState::Showing;
  Log::Debug(this, "VideoToken adState: Showing");
  // Set before the agent is told. If the network raised its events during the call, a timer
  // started afterwards would miss the opened event, or find video_ already empty.
  FailAfter(LongestOpening, video_, "Video didn't open");
  if (!Tell(&IIronSourceAgent::ShowRewardedVideo, placementName)) Fail(video_, "Video can't be shown");
}

void IronSourceService::OnVideoAdOpened() {
  Log::Debug(this, "VideoAdOpened");
  isVideoOpen_ = true;
  if (video_) StopTimer(video_->Timeout);
}

void IronSourceService::OnVideoAdClosed() {
  Log::Debug(this, "VideoAdClosed");
  isVideoOpen_ = false;
  // The outcome is true only if OnVideoRewarded marked the request before the close; closing early
  // gives false.
  if (const auto ended = End(video_)) ended->Result->Dispatch(ended->State == AdState::Rewarded);
}

void IronSourceService::OnVideoAvailabilityChanged(bool isAvailable) {
  Log::Debug(this, "OnVideoAvailabilityChanged isAvailable: {0}", isAvailable);
  if (isAvailable) {
    // Only a request that still waits is started. One that is Showing or Rewarded already has its
    // video.
    if (video_ && video_->State == AdState::Pending) PlayVideo({});
    VideoAvailable.Raise();
  } else if (!isVideoOpen_) {
    Fail(video_, "Video is no longer available");
  }
}

void IronSourceService::OnVideoFailedToShow(const IronSourceError& error) {
  Log::Warn(this, "IronSource: ShowVideoError code={0} {1}", error.Code, error.Description);
  Fail(video_, "Video failed to show");
}

void IronSourceService::OnVideoRewarded(const IronSourcePlacement& placement) {
  Log::Debug(this, "VideoRewarded");
  if (!video_) return;
  // The promise isn't finished yet: the state holds the result until the video closes.
  video_->State = AdState::Rewarded;
  ProcessingAdReward.Raise(placement);
}

void IronSourceService::OnVideoAdEnded() { Log::Debug(this, "VideoAdEnded"); }

// ---- Interstitials

bool IronSourceService::IsInterstitialAvailable() const {
  const bool isReady = Ask(&IIronSourceAgent::IsInterstitialReady);
  Log::Debug(this, "IronSource isInterstitialReady is {0}.", isReady);
  return isReady && IsAnyUncapped(InterstitialPlacements, "Interstitial",
                                  &IIronSourceAgent::IsInterstitialPlacementCapped);
}

Ref<Promise<>> IronSourceService::LoadInterstitial(bool force) {
  if (!isEnabled_) {
    Log::Warn(this, Off);
    return nullptr;
  }
  // Loading and Ready are refused, but while one is Showing the next may already be loaded in its
  // place.
  if (!force && interstitial_ && interstitial_->State != AdState::Showing) {
    Log::Warn(this, "IronSource: Interstitial already loading or ready");
    return nullptr;
  }
  // Taken out here but failed only at the end, when the new request is in place, so a listener who
  // asks again meets the new one.
  const auto replaced = End(interstitial_);
  const auto request = MakeRef<InterstitialToken>(InterstitialToken{.State = AdState::Loading});
  interstitial_ = request;
  if (IsInterstitialAvailable()) {
    // The network already has one, so the request is finished without another load.
    OnInterstitialAdReady();
  } else if (!Tell(&IIronSourceAgent::LoadInterstitial)) {
    Fail(interstitial_, "Interstitial ad can't be loaded");
  }
  if (replaced) replaced->Result->ReportFail(MakeFailure<Exception>("Another interstitial was asked for"));
  return request->Result;
}

Ref<Promise<>> IronSourceService::ShowInterstitial(bool loadOnDemand) {
  if (!isEnabled_) {
    Log::Warn(this, Off);
    return nullptr;
  }
  if (!IsInterstitialAvailable()) {
    if (loadOnDemand) return LoadAndShowInterstitial();
    // A token left as Ready would make LoadInterstitial(false) refuse, although its advert can't
    // be shown any more.
    Fail(interstitial_, "Not available");
    return PromiseFactory::CreateFailedPromise("Not available");
  }
  // The network can have an advert that wasn't loaded through here, as after the last one closed.
  // LoadInterstitial has to come first.
  if (!interstitial_) {
    return PromiseFactory::CreateFailedPromise("Error:Ad token is null when interstitial is available");
  }
  const auto result = MakeRef<Promise<>>();
  // The token goes on from loading to showing: whoever loaded keeps the old promise, and events
  // from now on end the new one.
  const auto loaded = std::exchange(interstitial_->Result, result);
  interstitial_->State = AdState::Showing;
  FailAfter(LongestOpening, interstitial_, "Interstitial ad didn't open");
  if (!Tell(&IIronSourceAgent::ShowInterstitial)) Fail(interstitial_, "Interstitial ad can't be shown");
  // Covers an advert that is ready before its event has come. It is done last, when the token
  // already stands for the showing.
  loaded->Dispatch();
  return result;
}

Ref<Promise<>> IronSourceService::LoadAndShowInterstitial() {
  const auto result = MakeRef<Promise<>>();
  // Joins a request that is there instead of loading twice. LoadInterstitial gives no null here,
  // as the service is on and there is no request.
  const auto loading = interstitial_ ? interstitial_->Result : LoadInterstitial(false);
  loading->Then(this, [this, result] {
    // Passing false keeps this from loading again if the advert is gone by now. Null means that
    // the service was switched off meanwhile.
    if (const auto shown = ShowInterstitial(false)) {
      Follow(shown, result);
    } else {
      result->ReportFail(MakeFailure<Exception>(Off));
    }
  });
  // The listener above runs only on success, so a failed load has to be passed on here.
  FailLike(loading, result);
  return result;
}

void IronSourceService::OnInterstitialAdReady() {
  // Only the first ready event of a load counts; a later one doesn't take a Showing request back
  // to Ready.
  if (!interstitial_ || interstitial_->State != AdState::Loading) return;
  interstitial_->State = AdState::Ready;
  // Holds the promise while its listeners run, since the one from LoadAndShowInterstitial replaces
  // it in the token.
  const auto result = interstitial_->Result;
  result->Dispatch();
}

void IronSourceService::OnInterstitialAdOpened() {
  // From here on the player decides how long it takes, and only an event or switching off ends it.
  if (interstitial_) StopTimer(interstitial_->Timeout);
}

// It may have been replaced while it was shown.
void IronSourceService::OnInterstitialAdClosed() {
  // A replacement is Loading or Ready, so the close of the old advert doesn't end it.
  if (!interstitial_ || interstitial_->State != AdState::Showing) return;
  End(interstitial_)->Result->Dispatch();
}

void IronSourceService::OnInterstitialAdClicked() { Log::Debug(this, "Interstitial ad was clicked"); }

void IronSourceService::OnInterstitialAdLoadFailed(const IronSourceError& error) {
  Log::Warn(this, "IronSource: LoadInterstitialError code={0} {1}", error.Code, error.Description);
  Fail(interstitial_, "Interstitial ad failed to load");
}

void IronSourceService::OnInterstitialAdShowFailed(const IronSourceError& error) {
  Log::Warn(this, "IronSource: ShowInterstitialError code={0} {1}", error.Code, error.Description);
  Fail(interstitial_, "Interstitial ad failed to show");
}

}  // namespace Veltro
