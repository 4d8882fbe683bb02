/*
 * Plays a jackpot wheel until no win is left, then lets the player collect the total. ShowNext()
 * offers a spin, Spin() turns the wheel to the place of the win that the model holds, and
 * OnLanded() rewards it and counts the sum up, after which ShowNext() comes again. Collect() waits
 * for the model's promise. Success goes straight to Leave(), and a failure hands Leave() to the
 * error, so that the wheel is ended and Completed fires. The presenter has to start the wheel
 * before the view reads its segments.
 */
#include "app/ingame/wins/MtjWheelScreen.h"

#include "app/economy/bonuses/WheelSegments.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "base/Classes.h"
#include "framework/errors/GameError.h"
#include "framework/ui/text/GroupedText.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/assets/Template.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

namespace {

// Tiers are drawn in the order grand, mega, mini, and two wedges for coins by turns.
Ref<Lumen::Template> WedgeFor(const MultiTierSegment& segment, const MultiTierWheelSegmentLibrary& library) {
  const auto* jackpot = dynamic_cast<const MtjTierSegment*>(&segment);
  // Even places take the first wedge and odd ones the second: place 4 gives 0, place 7 gives 1.
  if (!jackpot) return library.CoinsSegments.at(segment.WheelPosition % 2);
  // Counts down from grand, so grand itself is 0 and the type one below it is 1. This relies on
  // the order of the enum's values; at() throws if a place is outside the library.
  const auto place =
      static_cast<int>(MultiTierType::Grand) - static_cast<int>(jackpot->TierWin->MultiTierType);
  const auto& wedges =
      jackpot->IsQualified ? library.QualifyingJackpotSegments : library.NonQualifyingJackpotSegments;
  return wedges.at(place);
}

// An upright screen shows all of the wheel and its panels, too, only smaller.
void FitWidth(Lumen::RectTransform& screen) {
  constexpr float NeededWidth = 1800;
  const Lumen::Vector2 size = screen.Rect().Size();
  const float scale = size.X / NeededWidth;
  // A width of 900 gives a scale of 0.5: the rectangle becomes twice as large and is drawn at half
  // size, so the layout has 1800 units while the screen still shows 900. A width of 1800 or more
  // needs nothing, and 0 must not get to the division.
  if (scale <= 0 || scale >= 1) return;
  screen.SetSize(size / scale);  // it still covers everything
  screen.SetLocalScale({scale, scale});
}

}  // namespace

DESCRIBE(Prefabs::Components::MtjTopBarProperties, (PrefabBehaviour),
         (JackpotTickerValues, JackpotTickerBackgrounds, JackpotTickerLockedBackgrounds))
DESCRIBE(Prefabs::Components::MtjFooterProperties, (PrefabBehaviour),
         (TotalWinningValue, MtjFooterAnimation, FixWinTextAnimationDuration,
          JackpotWinTextAnimationDuration))
DESCRIBE(Prefabs::MultiTier::Variant::MultiTierVariantProperties, (PrefabBehaviour),
         (Library, Overlay, Wheel, TopBar, Footer, MjtWheelCoinAnimation, WheelIdleAudio, SpinWheelAudio,
          SpinLoopAudio, ClickToSpinAudio))
DESCRIBE(Prefabs::MultiTier::Variant::MultiTierVariantTapToSpinProperties, (PrefabBehaviour),
         (Container, TouchToSpinButton, ChancesLeftText, ToWinJackpotText, TapToSpinAnimation))
DESCRIBE(Prefabs::MultiTier::Variant::MultiTierVariantTotalWinProperties, (PrefabBehaviour),
         (Container, TotalWinningsTitle, CollectText, TotalWinningsValue, CollectButton, Share,
          MjtWheelCoinAnimation))
DESCRIBE(Prefabs::MultiTier::Variant::MultiTierVariantJackpotWinProperties, (PrefabBehaviour),
         (Library, Container, JackpotTypeImage, MjtWheelCoinAnimation, MinorAudio, MajorAudio, GrandAudio))
DESCRIBE(MtjWheelPresenter, (PresenterBehaviour), (Completed))
DESCRIBE(MtjWheelView, (MtjWheelView::Base), ())

void MtjWheelPresenter::Initialize() {
  mtjModel_ = Get<IMtjModel>();
  // win_ has to be set by now, as the wheel starts with it.
  mtjModel_->StartMtj(win_, Get<IJackpotsModel>()->TryGetAssetBundlesForWin(win_));
}

void MtjWheelPresenter::Collect() {
  mtjModel_->CollectedPromise()
      ->Then(this, &MtjWheelPresenter::Leave)
      ->Fail(this, &MtjWheelPresenter::OnCollectionFailed);
}

void MtjWheelPresenter::Leave() {
  // Ended before Completed fires, so whoever goes on from there finds the wheel closed.
  mtjModel_->EndMtj();
  Completed.Fire();
}

// The next session has it again.
void MtjWheelPresenter::OnCollectionFailed(const Failure&) {
  // Leave() goes along as the callback, so the player isn't kept on this screen by a failed
  // collection.
  ThrowError(GameError::CollectJackpotFailed, {this, &MtjWheelPresenter::Leave});
}

void MtjWheelView::Initialize() {
  FitWidth(Owner().Rectangle());
  tapToSpin_ = Owner().GetBelow<Prefabs::MultiTier::Variant::MultiTierVariantTapToSpinProperties>(
      Lumen::Object::Search::All);
  totalWin_ = Owner().GetBelow<Prefabs::MultiTier::Variant::MultiTierVariantTotalWinProperties>(
      Lumen::Object::Search::All);
  jackpotWin_ = Owner().GetBelow<Prefabs::MultiTier::Variant::MultiTierVariantJackpotWinProperties>(
      Lumen::Object::Search::All);
  tapToSpin_->ToWinJackpotText->SetText(Translate(TranslationKeys::POPUP_MULTI_TIER_TO_WIN_A_JACKPOT));
  totalWin_->TotalWinningsTitle->SetText(
      Translate(TranslationKeys::POPUP_JACKPOT_WIN_BALANCE_CHANGED_WIN_TITLE));
  totalWin_->CollectText->SetText(Translate(TranslationKeys::POPUP_BONUS_COLLECT_BUTTON));

  // OnLanded() finds a glow by the win's WheelPosition, so the segments have to come in the order
  // of their places, starting at 0.
  for (const auto& segment : Presenter()->Wheel().Segments()) AddSegment(*segment);
  ShowTotal(0);
  // Picks the first panel: a spin, or at once the total if there is no win to play.
  ShowNext();
}

void MtjWheelView::OnEnterState() {
  tapToSpin_->TouchToSpinButton->Clicked.Add(Entered(), this, &MtjWheelView::Spin);
  totalWin_->CollectButton->Clicked.Add(Entered(), this, &MtjWheelView::Collect);
  Prefab()->Wheel->OnWheelLanded.Add(Entered(), this, &MtjWheelView::OnLanded);
}

void MtjWheelView::AddSegment(const MultiTierSegment& segment) {
  const auto wedge =
      Lumen::Instantiate(WedgeFor(segment, *Prefab()->Library), &Prefab()->Wheel->ContainerSegments->Owner());
  const auto holder = wedge->Get<Prefabs::Components::WheelSegmentProperties>();
  holder->AmountText->SetText(GroupedText(segment.Value));
  glows_.push_back(&holder->GlowImage->Owner());
  // Dark until the wheel lands on it.
  glows_.back()->SetActive(false);
}

void MtjWheelView::ShowTotal(std::int64_t total) { Prefab()->Footer->TotalWinningValue->UpdateText(total); }

// The sum's panel names it.
void MtjWheelView::ShowJackpot(MultiTierType type) {
  const MultiTierJackpotWinLibrary& names = *jackpotWin_->Library;
  // Whatever is neither grand nor mega gets the mini sprite. With several jackpots the last one
  // decides.
  jackpotWin_->JackpotTypeImage->SetSprite(type == MultiTierType::Grand  ? names.GrandJackpot
                                           : type == MultiTierType::Mega ? names.MegaJackpot
                                                                         : names.MiniJackpot);
  jackpotWin_->Container->Owner().SetActive(true);
}

void MtjWheelView::ShowNext() {
  const IMtjModel& wheel = Presenter()->Wheel();
  // No current win means that all are played. The two panels exclude each other, so just one of
  // the buttons can be reached.
  const bool isOver = !wheel.TryGetCurrentWin();
  tapToSpin_->Container->Owner().SetActive(!isOver);
  totalWin_->Container->Owner().SetActive(isOver);
  if (isOver) return totalWin_->TotalWinningsValue->UpdateText(wheel.TotalWinnings());

  using Key = TranslationKeys;
  const std::int32_t chances = wheel.PlaysRemaining();
  // One chance has a key of its own; 0, 2 and more share the other.
  tapToSpin_->ChancesLeftText->SetText(Translate(
      chances == 1 ? Key::POPUP_MULTI_TIER_CHANCE_LEFT : Key::POPUP_MULTI_TIER_CHANCES_LEFT, chances));
}

void MtjWheelView::Spin() {
  // Used untested: the button is in a panel that ShowNext() shows only while there is a win.
  const auto win = Presenter()->Wheel().TryGetCurrentWin();
  // Hidden for the whole spin, so that a second press can't start another.
  tapToSpin_->Container->Owner().SetActive(false);
  for (const auto& glow : glows_) glow->SetActive(false);
  // The result is known before the wheel turns; the spin only leads to its place.
  Prefab()->Wheel->Spin(win->WheelPosition);
}

// The panels come back once the win is counted, so that the player sees where the wheel stands.
void MtjWheelView::OnLanded() {
  // Has to be read before the win is rewarded, which raises the total. With 1000 before and a win
  // of 500, the footer counts from 1000 to 1500.
  const std::int64_t before = Presenter()->Wheel().TotalWinnings();
  const auto win = Presenter()->RewardCurrentWin();
  glows_.at(win->WheelPosition)->SetActive(true);
  if (const auto* jackpot = dynamic_cast<const MtjTierSegment*>(&*win)) {
    ShowJackpot(jackpot->TierWin->MultiTierType);
  }
  const auto footer = Prefab()->Footer;
  // Jackpots and coins have their own durations. ShowNext() waits for the end of the count, so
  // neither button is there before.
  Lumen::Tween::Make(this, before, Presenter()->Wheel().TotalWinnings(),
                     win->Type == WheelSegmentType::Jackpot ? footer->JackpotWinTextAnimationDuration
                                                            : footer->FixWinTextAnimationDuration,
                     &MtjWheelView::ShowTotal)
      ->Then(this, &MtjWheelView::ShowNext)
      ->Start();
}

void MtjWheelView::Collect() {
  // Stays off, as both outcomes of the collection lead away from here. A second press would wait
  // for the promise twice and leave twice.
  totalWin_->CollectButton->SetInteractable(false);
  Presenter()->Collect();
}

}  // namespace Veltro
