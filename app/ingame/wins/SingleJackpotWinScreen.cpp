/*
 * Runs the popup that pays out single jackpots: the presenter starts the collection as soon as it
 * is initialised, while the view counts up the sum and waits for a tap. Money and tap can come in
 * either order, which IsCollected and IsWaiting keep track of. The popup closes with an out
 * animation, and the end of that animation calls the base's OnComplete(). A failed collection
 * leads to Refused instead.
 */
#include "app/ingame/wins/SingleJackpotWinScreen.h"

#include "app/economy/IWalletModel.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "base/Classes.h"
#include "framework/errors/GameError.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::SingleJackpotWinProperties, (PrefabBehaviour),
         (Animation, YouWonText, ButtonText, JackpotImage, Ticker, Button, closeDelay))

namespace Framework {

DESCRIBE(SingleJackpotWinPresenter, (CoinsRewardPresenter), (Refused))

void SingleJackpotWinPresenter::Initialize() {
  // Must be read before the view is initialised, since its ticker counts up to this amount.
  BonusAmount = Get<IJackpotsModel>()->GetJackpotWinsTotal<IJackpotSingleWin>();
  Collect();
}

void SingleJackpotWinPresenter::Collect() {
  Get<IJackpotsModel>()
      ->CollectJackpotWins<IJackpotSingleWin>()
      ->Then(this, &SingleJackpotWinPresenter::OnCollectionSuccess)
      ->Fail(this, &SingleJackpotWinPresenter::OnCollectionFailed);
}

void SingleJackpotWinPresenter::Consume() {
  Get<IWalletModel>()->ShowNewCoins(BonusAmount);
  TriggerCompleted();
}

void SingleJackpotWinPresenter::OnCollectionFailed(const Failure&) {
  // The held wins go at once, whereas Refused fires only when the error is dismissed.
  Get<IJackpotsModel>()->ConsumeJackpotWins<IJackpotSingleWin>();
  ThrowError(GameError::CollectJackpotFailed, {this, [this] { Refused.Fire(); }});
}

}  // namespace Framework

namespace Norvik {

DESCRIBE(SingleJackpotWinPresenter, (Veltro::Framework::SingleJackpotWinPresenter), ())

void SingleJackpotWinPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<ILocaleModel>()->Translate(image, embedded);
}

}  // namespace Norvik

DESCRIBE(SingleJackpotWinView, (SingleJackpotWinView::Base), ())

using WonAnimation = SingleJackpotWonAnimationState;

void SingleJackpotWinView::Initialize() {
  Base::Initialize();
  const auto prefab = Prefab();
  prefab->Ticker->Tween(0, Presenter()->BonusAmount);
  prefab->YouWonText->SetText(Translate(TranslationKeys::POPUP_JACKPOT_YOU_WON_THE));
  prefab->ButtonText->SetText(Translate(TranslationKeys::POPUP_BONUS_TAP_ANYWHERE_TO_COLLECT));
  Presenter()->Translate(*prefab->JackpotImage, false);
  // Taps count only after the popup has moved in; OnTransitionInCompleted() turns the button on.
  prefab->Button->SetInteractable(false);
  prefab->Animation->AddListener(WonAnimation::Completed, this,
                                 &SingleJackpotWinView::OnTransitionInCompleted);
}

void SingleJackpotWinView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), this, &SingleJackpotWinView::OnCollectPressed);
}

void SingleJackpotWinView::OnTransitionInCompleted() {
  // Both animations report the same Completed event. If this listener stayed, the end of the out
  // animation would run this method again and turn the button back on.
  Prefab()->Animation->RemoveListener(WonAnimation::Completed);
  Prefab()->Button->SetInteractable(true);
}

void SingleJackpotWinView::OnCollectPressed() {
  const auto prefab = Prefab();
  prefab->Button->SetInteractable(false);
  // The tween has to stop first, or its next step would overwrite the full amount.
  prefab->Ticker->KillTween();
  prefab->Ticker->UpdateText(Presenter()->BonusAmount);
  if (IsCollected) {
    StartRoutine(Delay(prefab->closeDelay));
  } else {
    // The tap is remembered, so the popup can close once the last win is paid, this time without
    // closeDelay.
    IsWaiting = true;
    prefab->ButtonText->SetText(Translate(TranslationKeys::POPUP_BONUS_COLLECTING_BUTTON));
  }
}

Lumen::Routine SingleJackpotWinView::Delay(float delay) {
  co_yield Lumen::Seconds{delay};
  OnComplete();
}

void SingleJackpotWinView::OnComplete() {
  Prefab()->Animation->AddListener(WonAnimation::Completed, this,
                                   &SingleJackpotWinView::OnTransitionOutCompleted);
  Prefab()->Animation->PlayAnimation(WonAnimation::SingleJackpotOut);
}

void SingleJackpotWinView::OnTransitionOutCompleted() {
  Prefab()->Animation->RemoveListener(WonAnimation::Completed);
  Base::OnComplete();
}

}  // namespace Veltro
