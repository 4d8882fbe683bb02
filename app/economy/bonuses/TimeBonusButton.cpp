/*
 * Runs the time bonus of the top bar. A one-second timer makes the presenter announce the
 * remaining time, and the view redraws bars, text and button from the bonus that the model holds
 * at that moment. A press starts a collection, during which the ticks stay silent; success adds
 * the coins to flyingCoins_ and plays the animation, whose AttractCoins moment starts the
 * particles. When these have arrived, or the view is disposed, Consume hands the coins to the
 * wallet.
 */
#include "app/economy/bonuses/TimeBonusButton.h"

#include "app/economy/IBonusModel.h"
#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "core/routines/Timers.h"
#include "framework/app/IApplicationModel.h"
#include "framework/errors/Error.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/CountdownText.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::TopBar::TimeBonusProperties, (PrefabBehaviour),
         (Segments, Timer, ButtonText, Button, BonusAnimation, CoinAttractor, CollectAudio, ConsumeAudio,
          ShineEffectController))
DESCRIBE(TimeBonusPresenter, (PresenterBehaviour), ())
DESCRIBE(TimeBonusView, (TimeBonusView::Base), ())

namespace {

// By the last collection, which the answer has told.
std::int64_t CollectedCoins(const IBonusModel& bonuses) {
  const auto bonus = bonuses.TryGetBonus<ITimeBonus>();
  return bonus ? bonus->CollectedAmount : 0;
}

}  // namespace

void TimeBonusPresenter::Initialize() {
  ViewTimerExtension::SetInterval(
      this, [this] { Tick(); }, 1, 0);
}

// Asked each time, since a push or another screen's collection may have replaced it.
Ref<ITimeBonus> TimeBonusPresenter::Bonus() { return Get<IBonusModel>()->TryGetBonus<ITimeBonus>(); }

TimeSpan TimeBonusPresenter::TimeRemaining() {
  const auto bonus = Bonus();
  return bonus ? ScheduledBonusExtensions::GetTimeRemaining(*bonus) : TimeSpan();
}

float TimeBonusPresenter::PercentComplete() {
  const auto bonus = Bonus();
  return bonus ? static_cast<float>(TimeBonusExtensions::GetPercentComplete(*bonus)) : 0;
}

bool TimeBonusPresenter::CollectAvailable() {
  const auto bonus = Bonus();
  // One full bar is enough, though PercentComplete may be far below 1: with four bars in four
  // hours, the first can be claimed after one hour.
  return bonus && !isCollecting_ && TimeBonusExtensions::GetCanClaim(*bonus, 1);
}

IBindableProperty<bool>& TimeBonusPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

void TimeBonusPresenter::Tick() {
  if (!isCollecting_) TimeRemainingUpdated.Raise();
}

void TimeBonusPresenter::Collect() {
  // Set before the request, so that CollectAvailable is already false when Press updates the
  // button.
  isCollecting_ = true;
  // Without the screen no coins fly, and nobody else would show them.
  const auto showWithoutScreen = [screen = Lumen::Handle(this), wallet = Get<IWalletModel>(),
                                  bonuses = Get<IBonusModel>()] {
    // The handle is empty once the presenter is destroyed. While it lives, OnCollected has counted
    // the same coins for Consume, and showing them here too would do it twice.
    if (!screen && wallet && bonuses) wallet->ShowNewCoins(CollectedCoins(*bonuses));
  };
  Get<IBonusModel>()
      ->Collect(BonusType::TimeBonus)
      ->Then(this, &TimeBonusPresenter::OnCollected)
      ->Then(showWithoutScreen)
      ->Fail(this, &TimeBonusPresenter::OnCollectionFailed);
}

void TimeBonusPresenter::OnCollected() {
  isCollecting_ = false;
  // Added, not assigned, since coins of an earlier collection may still be flying: 500 on their
  // way and 300 new ones make 800 for the next Consume.
  flyingCoins_ += CollectedCoins(*Get<IBonusModel>());
  CollectBonusCompleted.Raise();
}

void TimeBonusPresenter::OnCollectionFailed(const Failure&) {
  isCollecting_ = false;
  ThrowErrorAndRestart(Error::InvalidBonus);
}

// The exchange clears the count as it reads it, so Dispose after the coins have arrived passes 0
// and not the same coins again.
void TimeBonusPresenter::Consume() { Get<IWalletModel>()->ShowNewCoins(std::exchange(flyingCoins_, 0)); }

using TimeBonusMoment = TimeBonusAnimationState;

void TimeBonusView::Initialize() {
  const auto prefab = Prefab();
  Presenter()->UIEnabled().OnChange.Add(this, &TimeBonusView::OnUIEnabled);
  Presenter()->TimeRemainingUpdated.Add(this, &TimeBonusView::ShowTimeRemaining);
  Presenter()->CollectBonusCompleted.Add(this, &TimeBonusView::OnCollected);
  prefab->BonusAnimation->AddListener(TimeBonusMoment::AttractCoins, prefab->CoinAttractor.Get(),
                                      &ParticleAttractor::Play);
  prefab->CoinAttractor->AttractionCompleted.Add(this, &TimeBonusView::OnCoinsArrived);
  // Draws the first state at once, without waiting for a tick.
  ShowTimeRemaining();
}

void TimeBonusView::OnEnterState() {
  Prefab()->Button->Clicked.Add(Entered(), this, &TimeBonusView::Press);
  Prefab()->BonusAnimation->AddListener(TimeBonusMoment::PlayCollectAudio, Entered(),
                                        Prefab()->CollectAudio.Get(), &AudioComponent::Play);
}

// Coins may still be on their way.
void TimeBonusView::Dispose() { Presenter()->Consume(); }

void TimeBonusView::ShowTimeRemaining() {
  const TimeSpan left = Presenter()->TimeRemaining();
  // Under one second the text stays as it is, so a full button may go on showing "00:00:01 left".
  if (left >= TimeSpan::FromSeconds(1)) {
    Prefab()->ButtonText->SetText(
        Translate(TranslationKeys::COMPONENT_TIME_BONUS_TIME_LEFT, CountdownText(left)));
  }
  Prefab()->Segments->Fill(Presenter()->PercentComplete());
  // Must follow the countdown text, so that the offer replaces it on the tick when a bar fills.
  // Later ticks write the countdown again, while the button can still be pressed.
  UpdateButton();
}

void TimeBonusView::UpdateButton() {
  const bool isAvailable = Presenter()->CollectAvailable();
  Prefab()->Button->SetInteractable(isAvailable);
  // Only the step from unavailable to available sets the text and starts the animation; without
  // the flag each tick would start it again.
  if (isAvailable && !offersToCollect_) {
    Prefab()->ButtonText->SetText(Translate(TranslationKeys::COMPONENT_TIME_BONUS_COLLECT_BUTTON));
    Prefab()->BonusAnimation->PlayAnimation(TimeBonusMoment::CollectBonusReady);
  }
  offersToCollect_ = isAvailable;
}

void TimeBonusView::Press() {
  if (!Presenter()->UIEnabled().Value()) return;
  Presenter()->Collect();
  // Switches the button off now, as no tick comes to do it during the collection.
  UpdateButton();
}

void TimeBonusView::OnCollected() { Prefab()->BonusAnimation->PlayAnimation(TimeBonusMoment::CollectBonus); }

void TimeBonusView::OnCoinsArrived() {
  Presenter()->Consume();
  Prefab()->ConsumeAudio->Play();
}

}  // namespace Veltro
