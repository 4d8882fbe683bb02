/*
 * Runs the daily wheel from its opening to the lobby, with the cashback panel beside it. The
 * presenter requests the collection on opening, while the view builds the wheel and lets the
 * animation's moments drive it: invitation, spin, coin count and departure. The spin and the
 * payment run independently and meet in OnLanded, where the later of the two starts the
 * celebration. The winning segment comes from the payload, so neither tapping, skipping nor
 * waiting changes it.
 */
#include "app/economy/bonuses/DailyWheelScreen.h"

#include "app/economy/IWalletModel.h"
#include "base/Classes.h"
#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/errors/Error.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"

namespace Veltro {

DESCRIBE(Prefabs::Popups::DailyWheelProperties, (PrefabBehaviour),
         (Wheel, WheelSegmentLibrary, DailyWheelAnimation, AutoSpinTimeout, TouchToSpinButton,
          TouchToSkipButton, TouchToSpinText, AutoSpinText, AutoSpinValue, DailyWheelValue, YouWinImage,
          WheelInAudio, WheelSpinAudio, PointerHitAudio, WheelLandedAudio, CelebrationAudio, CoinBurstAudio,
          WheelOutAudio))
DESCRIBE(Prefabs::Popups::CashbackBonusProperties, (PrefabBehaviour),
         (ContainerCashBackBonus, BonusFooterTitle, BonusFooterValue, BonusNotAchievedValue, BonusCenterValue,
          IncludesBonusText, LoyaltySymbol))

namespace Framework {

DESCRIBE(DailyWheelPresenter, (PresenterBehaviour), (ContinueToLobby))

void DailyWheelPresenter::Initialize() {
  Get<Analytics::IAnalyticsModel>()->LogDailyWheelShown();
  // One request covers the whole list, so the bonuses succeed or fail together and a single answer
  // settles the screen.
  std::vector<BonusType> types;
  for (const auto& bonus : bonuses_->Bonuses) types.push_back(bonus->Type);
  Get<IBonusModel>()
      ->Collect(types)
      ->Then(this, &DailyWheelPresenter::OnCollected)
      ->Fail(this, &DailyWheelPresenter::OnCollectionFailed);
}

void DailyWheelPresenter::OnCollected() {
  // Set before the event is raised: a wheel that lands later reads this flag, and one that has
  // landed already is waiting for the event.
  areCollected_ = true;
  Get<IBonusModel>()->RefreshBonusStatus();
  BonusesCollected.Raise();
}

void DailyWheelPresenter::OnCollectionFailed(const Failure& why) {
  Log::Warn(this, "Collection Failed: {0}", why->what());
  // BonusesCollected is not raised, so a landed wheel doesn't celebrate. The player leaves for the
  // lobby on dismissing the error, without ConsumeBonus and its analytics.
  ThrowError(Error::InvalidBonus, {this, [this] { ContinueToLobby.Fire(); }});
}

// Called at DailyWheelComplete, the end of the celebration. The displayed balance is brought up to
// date before the trigger leaves the screen.
void DailyWheelPresenter::ConsumeBonus() {
  Get<Analytics::IAnalyticsModel>()->LogDailyWheelComplete();
  Get<IWalletModel>()->SynchronizeDisplayBalance();
  ContinueToLobby.Fire();
}

}  // namespace Framework

namespace Norvik {

DESCRIBE(DailyWheelPresenter, (Veltro::Framework::DailyWheelPresenter), ())

std::vector<WheelSegment> DailyWheelPresenter::GetWheelSegments() const {
  // The payload must hold an ISpinWheelBonus, as the result is used at once; only its list of
  // prizes may be null.
  const auto prizes = GetBonus<ISpinWheelBonus>()->Prizes;
  const auto count = prizes ? static_cast<std::int32_t>(prizes->size()) : 0;
  std::vector<WheelSegment> segments;
  // The wheel gets 18 segments whatever the list's length: three prizes fill 0 to 2 and leave 3 to
  // 17 at 0, while prizes beyond the eighteenth are dropped.
  for (std::int32_t i = 0; i < TotalSegments; ++i) {
    segments.push_back({WheelSegmentType::Coins, i < count ? prizes->at(i) : 0, i});
  }
  return segments;
}

// Counts in the same order as the segments, so index 2 is the wedge that carries the third prize.
std::int32_t DailyWheelPresenter::GetSelectedPrizeIndex() const {
  return GetBonus<ISpinWheelBonus>()->SelectedPrizeIndex;
}

// The coin counter ends at the bonus's Amount, which is a separate field from the prize written on
// the selected wedge.
std::int64_t DailyWheelPresenter::WonAmount() const { return GetBonus<ISpinWheelBonus>()->Amount; }

void DailyWheelPresenter::SendSkipAnalyticsEvent() { Get<Analytics::IAnalyticsModel>()->LogSkipDailyWheel(); }

void DailyWheelPresenter::Translate(Lumen::Image& image, bool embedded) {
  Get<ILocaleModel>()->Translate(image, embedded);
}

}  // namespace Norvik

DESCRIBE(DailyWheelView, (DailyWheelView::Base), ())
DESCRIBE(CashbackBonusPresenter, (PresenterBehaviour), ())
DESCRIBE(CashbackBonusView, (CashbackBonusView::Base), ())

using WheelMoment = DailyWheelAnimationState;

void DailyWheelView::OnEnterState() {
  const auto prefab = Prefab();
  prefab->TouchToSpinText->SetText(Translate(TranslationKeys::POPUP_DAILY_WHEEL_TOUCH_TO_SPIN));
  prefab->AutoSpinText->SetText(Translate(TranslationKeys::POPUP_DAILY_WHEEL_AUTO_SPIN_IN));
  prefab->DailyWheelValue->UpdateText(Translate(TranslationKeys::POPUP_DAILY_WHEEL_INIT_VALUE));
  Presenter()->Translate(*prefab->YouWinImage, false);
  // Only loaded and shown here; the countdown starts with InviteToSpin, so a long entrance takes
  // nothing off the player's time.
  secondsLeft_ = prefab->AutoSpinTimeout;
  ShowSecondsLeft();
  BuildWheel();
  FollowAnimation();
}

void DailyWheelView::BuildWheel() {
  const auto wheel = Prefab()->Wheel;
  // Emptied before the wedges are added, so that entering again doesn't pile new ones onto the
  // old.
  wheel->Empty();
  for (const WheelSegment& segment : Presenter()->GetWheelSegments()) {
    AddWheelSegment(segment, *Prefab()->WheelSegmentLibrary, *wheel->ContainerSegments, Translator());
  }
  wheel->StartIdleSpin();
}

void DailyWheelView::FollowAnimation() {
  const auto prefab = Prefab();
  const auto animation = prefab->DailyWheelAnimation;
  animation->AddListener(WheelMoment::TouchToSpinReady, this, &DailyWheelView::InviteToSpin);
  animation->AddListener(WheelMoment::TouchToSpinComplete, this, &DailyWheelView::Spin);
  animation->AddListener(WheelMoment::StartCoinCountTween, this, &DailyWheelView::CountCoins);
  animation->AddListener(WheelMoment::DailyWheelComplete, Presenter().Get(),
                         &Norvik::DailyWheelPresenter::ConsumeBonus);
  // Just the sounds tied to an animation moment. The pointer and spin sounds are attached in Spin,
  // and the landing sound is played by OnLanded.
  const std::pair<WheelMoment, AudioComponent&> sounds[] = {
      {WheelMoment::PlayWheelInAudio, *prefab->WheelInAudio},
      {WheelMoment::PlayCelebrationAudio, *prefab->CelebrationAudio},
      {WheelMoment::PlayCoinBurstAudio, *prefab->CoinBurstAudio},
      {WheelMoment::PlayWheelOutAudio, *prefab->WheelOutAudio}};
  // The pair holds a reference, so &sound is the address of the prefab's component and stays valid
  // after this local array is gone.
  for (const auto& [moment, sound] : sounds) animation->AddListener(moment, &sound, &AudioComponent::Play);
}

void DailyWheelView::InviteToSpin() {
  // The buttons are connected only now, so taps during the entrance do nothing.
  Prefab()->TouchToSpinButton->Clicked.Add(this, &DailyWheelView::PressSpin);
  Prefab()->TouchToSkipButton->Clicked.Add(this, &DailyWheelView::PressSkip);
  CountDown();
}

void DailyWheelView::CountDown() {
  ShowSecondsLeft();
  // Shows first, then counts. From 3 it shows 3, 2 and 1 a second apart and spins as soon as 1
  // appears, two seconds after the start. A timeout of 1 or less spins immediately.
  if (--secondsLeft_ < 1) return PressSpin();
  countdown_ = ViewTimerExtension::SetTimeout(
      this, [this] { CountDown(); }, 1);
}

void DailyWheelView::ShowSecondsLeft() {
  Prefab()->AutoSpinValue->UpdateText(Translate(TranslationKeys::NOT_LOCALISED, secondsLeft_));
}

void DailyWheelView::PressSkip() {
  Presenter()->SendSkipAnalyticsEvent();
  LeaveInvitation(true);
}

void DailyWheelView::LeaveInvitation(bool skip) {
  const auto prefab = Prefab();
  // Kept for later, because the wheel doesn't spin here: the button's animation plays first and
  // calls Spin at TouchToSpinComplete.
  skip_ = skip;
  // Null if the first CountDown spun straight away. Otherwise the timer must go, or it would press
  // spin again after a tap.
  if (countdown_) countdown_->Destroy();
  prefab->TouchToSpinButton->Clicked.Remove(this, &DailyWheelView::PressSpin);
  prefab->TouchToSkipButton->Clicked.Remove(this, &DailyWheelView::PressSkip);
  prefab->TouchToSpinButton->Owner().SetActive(false);
  prefab->TouchToSkipButton->Owner().SetActive(false);
  prefab->DailyWheelAnimation->PlayAnimation(WheelMoment::TouchToSpinPressed);
}

void DailyWheelView::Spin() {
  const auto prefab = Prefab();
  const auto wheel = prefab->Wheel;
  AddWheelSounds(*wheel, *prefab->PointerHitAudio, *prefab->WheelSpinAudio);
  // Added before the spin starts, so that the landing is heard however soon it comes.
  wheel->OnWheelLanded.Add(this, &DailyWheelView::OnLanded);
  const std::int32_t prize = Presenter()->GetSelectedPrizeIndex();
  skip_ ? wheel->SkipSpin(prize) : wheel->Spin(prize);
}

void DailyWheelView::OnLanded() {
  Prefab()->WheelLandedAudio->Play();
  // If the payment is still pending, the wheel rests until BonusesCollected; after a failure that
  // event doesn't come.
  if (Presenter()->AreBonusesCollected()) return Celebrate();
  Presenter()->BonusesCollected.Add(this, &DailyWheelView::Celebrate);
}

void DailyWheelView::Celebrate() { Prefab()->DailyWheelAnimation->PlayAnimation(WheelMoment::SpinComplete); }

void DailyWheelView::CountCoins() { Prefab()->DailyWheelValue->Tween(0, Presenter()->WonAmount()); }

void CashbackBonusView::Initialize() {
  using enum TranslationKeys;
  const auto panel = Prefab();
  const auto& bonus = Presenter()->Bonus;
  panel->ContainerCashBackBonus->SetActive(bonus && bonus->Amount > 0);
  // Without cashback there is nothing to read, and the panel has just been hidden. An amount of 0
  // hides it too.
  if (!bonus) return;
  // Reaching the minimum exactly is enough. With a minimum of 500, 1,250 goes to the centre with
  // an empty footer value, while 499 goes to the other label with 500 in the footer.
  const bool isPaid = bonus->Amount >= bonus->MinCollectValue;
  const std::string coins = GroupedText(bonus->Amount);
  panel->IncludesBonusText->SetText(Translate(POPUP_LOYALTY_STATUS_CASHBACK_BONUS_HEADING));
  panel->BonusCenterValue->SetText(isPaid ? coins : "");
  panel->BonusNotAchievedValue->SetText(isPaid ? "" : coins);
  panel->BonusFooterTitle->SetText(
      Translate(isPaid ? POPUP_DAILY_WHEEL_CASHBACK_INCLUDE_BONUS : POPUP_DAILY_WHEEL_CASHBACK_NOT_ACHIEVED));
  panel->BonusFooterValue->SetText(isPaid ? "" : GroupedText(bonus->MinCollectValue));
}

}  // namespace Veltro
