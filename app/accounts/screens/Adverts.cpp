/*
 * Two states that last as long as an advert. WatchAdState waits for a promise it was given
 * beforehand, and holds back restart, foreground handling and, if asked, sound between entering
 * and leaving. InterstitialState starts its advert itself. Both report their end through triggers,
 * and where to go next is decided elsewhere.
 */
#include "app/accounts/screens/Adverts.h"

#include "bridges/ads/Interstitial.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/IForegroundService.h"
#include "framework/sound/IMixerModel.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

DESCRIBE(WatchAdState, (PresenterBehaviour), (AdComplete, RewardReceived, _shouldModifyMixersStatus))
DESCRIBE(InterstitialState, (PresenterBehaviour), (InterstitialComplete))

void WatchAdState::SetPayload(const Ref<Promise<bool>>& video) {
  // Has to be set before OnStartState, which uses it unchecked.
  AdPromise = video;
  Log::Info(this, "Ad payload received..");
}

void WatchAdState::OnEnterState() {
  // Without an advert service there is no reward to listen for, but the rest of the state works as
  // usual.
  if (const auto adverts = GetVeltroContext()->IronSource()) {
    adverts->CompletedAdReward.Add(Entered(), this, &WatchAdState::OnCompletedAdReward);
  }
  Get<IApplicationModel>()->DisableRestart();
  Get<IForegroundService>()->SetEnabled(false);
  if (_shouldModifyMixersStatus) Get<IMixerModel>()->SetSilent(true);
}

void WatchAdState::OnStartState() {
  AdPromise->Then(this, &WatchAdState::OnAdShown)->Fail(this, &WatchAdState::OnAdFailed);
}

// Undoes OnEnterState in reverse. Restart comes last, so that sound and foreground handling are
// back before one that has waited can begin. The mixer flag must not change in between, or the
// sound would stay off or be switched on unasked.
void WatchAdState::OnExitState() {
  if (_shouldModifyMixersStatus) Get<IMixerModel>()->SetSilent(false);
  Get<IForegroundService>()->SetEnabled(true);
  Get<IApplicationModel>()->EnableRestart(false);  // one that has waited comes now
}

// Fires whether or not the video was watched to its end; the value is only logged. Rewards come by
// their own trigger.
void WatchAdState::OnAdShown(bool shown) {
  Log::Info(this, "Ad Shown: {0}", shown);
  AdComplete.Fire();
}

// Any failure but an abort counts as the end of the advert, so the player isn't stuck here. After
// an abort nothing fires, and whoever aborted has to leave the state.
void WatchAdState::OnAdFailed(const Failure& why) {
  // Whoever has stopped the video also knows where to go.
  if (typeid(*why) == typeid(OperationAbortedException)) return Log::Info(this, "Ad was aborted.");
  Log::Warn(this, "Ad failed: {0}", why);
  AdComplete.Fire();
}

// Doesn't end the state; that is left to AdComplete.
void WatchAdState::OnCompletedAdReward(const List<Ref<IPaymentTransaction>>& transactions) {
  RewardReceived.Fire(transactions);
}

void InterstitialState::OnStartState() {
  ShowInterstitial(GetVeltroContext()->IronSource(), {this, [this] { InterstitialComplete.Fire(); }});
}

}  // namespace Veltro
