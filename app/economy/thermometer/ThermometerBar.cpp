/*
 * Shows a thermometer that pushes heat up and time cools down, and sends up a lantern for each
 * prize. The presenter passes the model's updates and the game's rounds on as events, and keeps
 * the value and whether it is hot; the view turns these into fill, texts and lanterns. Cooling
 * runs from the view's EachFrame, which asks the presenter how much has been lost. The presenter's
 * sums rely on the model being activated only with a usable config, and both pools must be sized
 * before a lantern is drawn.
 */
#include "app/economy/thermometer/ThermometerBar.h"

#include <algorithm>
#include <numeric>

#include "app/clubs/IClubsModel.h"
#include "app/economy/IThermometerModel.h"
#include "base/Classes.h"
#include "contracts/clubs/Club.h"
#include "framework/ui/widgets/LanternActions.h"
#include "games/kit/host/IPavexModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/Random.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::InGame::ThermometerBarProperties, (PrefabBehaviour),
         (FillThermometer, LanternsLibrary, ThermometerTitle, ThermometerMessage, MainLantern,
          ThermometerLock, PoppableLantern, MainLanternParent, ListStartingPositions, ShowHideThermometer,
          ShowThermometerButton))
DESCRIBE(ThermometerBarPresenter, (PresenterBehaviour), ())
DESCRIBE(ThermometerBarView, (ThermometerBarView::Base), ())

void ThermometerBarPresenter::Initialize() {
  AreWeHot = false;
  model_ = Get<IThermometerModel>();
  if (!model_->IsActivated().Value() || !HasClub()) return;
  model_->OnThermometerUpdated.Add(this, &ThermometerBarPresenter::OnThermometer);
  model_->OnThermometerPrizeUpdated.Add(this, &ThermometerBarPresenter::OnPrize);
  const auto game = Get<IPavexModel>();
  game->RoundStarted.Add(this, &ThermometerBarPresenter::OnRoundStarted);
  game->RoundEnded.Add(this, &ThermometerBarPresenter::OnRoundEnded);
}

IBindableProperty<bool>& ThermometerBarPresenter::IsActivated() {
  return Get<IThermometerModel>()->IsActivated();
}

bool ThermometerBarPresenter::ShouldWrapThermometerMessage() {
  const auto locale = Get<Norvik::ILocaleModel>();
  return locale->Language() == locale->DefaultLanguage();
}

bool ThermometerBarPresenter::HasClub() { return Get<IClubsModel>()->IsInClub(); }

void ThermometerBarPresenter::OnThermometer(std::int32_t value) {
  value_ = static_cast<float>(value);
  if (!model_->IsActivated().Value()) return;
  const auto config = model_->Thermometer();
  // Set before the event, since the view reads it in its handler. The threshold itself counts as
  // hot: with 60, a value of 60 is hot. A value of 50 with a maximum of 200 raises 0.25.
  AreWeHot = value >= *config->ThresholdValue;
  ThermometerUpdated.Raise(value_ / static_cast<float>(*config->MaxValue));
}

void ThermometerBarPresenter::OnRoundStarted(const Ref<IRoundStartedPayload>&) {
  if (model_->IsActivated().Value()) RoundStarted.Raise();
}

void ThermometerBarPresenter::OnRoundEnded(const Ref<IRoundEndedPayload>&) {
  if (model_->IsActivated().Value()) RoundEnded.Raise();
}

float ThermometerBarPresenter::GetDecrementPerSecond(float deltaTime) {
  if (!model_->IsActivated().Value()) return 0;
  const auto config = model_->Thermometer();
  // A decrement of 10 with an interval of 5 gives a step of 1 for half a second: a value of 50
  // becomes 49, and with a maximum of 100 the result is 0.01.
  const float step = static_cast<float>(*config->DecrementValue) /
                     static_cast<float>(*config->DecrementInterval) * deltaTime;
  value_ -= step;
  AreWeHot = value_ >= static_cast<float>(*config->ThresholdValue);
  return step / static_cast<float>(*config->MaxValue);
}

std::int32_t ThermometerBarPresenter::Pool::Draw() {
  if (count_ == 0) throw InvalidOperationException("There is nothing to draw from");
  // Refilled with 0 to count_ - 1 in random order once used up. A count of 3 may give 2, 0, 1 and
  // then a new shuffle, whose first number may equal the last one drawn.
  if (left_.empty()) {
    left_.resize(static_cast<std::size_t>(count_));
    std::iota(left_.begin(), left_.end(), 0);
    Lumen::Random::Shuffle(left_);
  }
  const std::int32_t drawn = left_.back();
  left_.pop_back();
  return drawn;
}

void ThermometerBarView::Initialize() {
  const auto presenter = Presenter();
  const auto prefab = Prefab();
  ShowLantern(presenter->IsActivated().Value());
  prefab->FillThermometer->UpdateTotalFill(0);
  presenter->IsActivated().OnChange.Add(this, &ThermometerBarView::ShowLantern);
  presenter->ThermometerUpdated.Add(this, &ThermometerBarView::OnThermometer);
  presenter->ThermometerPrizeUpdated.Add(this, &ThermometerBarView::OnPrize);
  presenter->RoundStarted.Add(this, &ThermometerBarView::OnRoundStarted);
  presenter->RoundEnded.Add(this, &ThermometerBarView::OnRoundEnded);
  lanterns_.WithPrefab(prefab->PoppableLantern);
  // Sized by the lists that OnPrize indexes, so each drawn number is a valid place in them.
  presenter->InitializeLanternColorPositions(
      static_cast<std::int32_t>(prefab->LanternsLibrary->ColorSelectionContainer.size()));
  presenter->InitializeLanternPositions(static_cast<std::int32_t>(prefab->ListStartingPositions.size()));

  SetHotZoneTexts();
  const bool hasClub = presenter->HasClub();
  // Must follow SetHotZoneTexts, which writes the same label. The presenter follows no pushes
  // without a club, so they don't overwrite this text.
  if (!hasClub) {
    prefab->ThermometerMessage->SetWordWrap(presenter->ShouldWrapThermometerMessage());
    prefab->ThermometerMessage->SetText(Translate(TranslationKeys::THERMOMETER_NOT_IN_CLUB));
  }
  prefab->ThermometerLock->SetActive(!hasClub);
}

void ThermometerBarView::OnEnterState() {
  Prefab()->ShowThermometerButton->Clicked.Add(Entered(), this, &ThermometerBarView::ToggleBar);
}

// The bar is hidden at first, so that the first press shows it.
void ThermometerBarView::ToggleBar() {
  // The field holds what the next press sends: false, then true, then false again.
  Prefab()->ShowHideThermometer->SetFlag("Hidden", hidden_);
  hidden_ = !hidden_;
}

void ThermometerBarView::ShowLantern(bool isActivated) { Prefab()->MainLantern->SetActive(isActivated); }

void ThermometerBarView::SetHotZoneTexts() {
  const bool hot = Presenter()->AreWeHot;
  Prefab()->ThermometerTitle->SetText(
      Translate(hot ? TranslationKeys::THERMOMETER_TITLE_HOT : TranslationKeys::THERMOMETER_TITLE_COLD));
  Prefab()->ThermometerMessage->SetText(
      Translate(hot ? TranslationKeys::THERMOMETER_MESSAGE_HOT : TranslationKeys::THERMOMETER_MESSAGE_COLD));
}

void ThermometerBarView::OnThermometer(float fill) {
  SetHotZoneTexts();
  const auto bar = Prefab()->FillThermometer;
  // The texts are set with each push, even when the bar is already fuller: a push of 0.3 leaves a
  // bar at 0.5.
  if (fill > bar->GetTotalFill()) bar->UpdateTotalFill(fill);
}

void ThermometerBarView::OnRoundStarted() {
  isSpinning_ = true;
  // Once set it stays set. A round that starts at 0 leaves it off, one that starts at 0.2 turns it
  // on, and cooling begins when that round has ended.
  cools_ = cools_ || Prefab()->FillThermometer->GetTotalFill() > 0;
}

void ThermometerBarView::EachFrame() {
  const auto bar = Prefab()->FillThermometer;
  if (!cools_ || isSpinning_ || bar->GetTotalFill() <= 0) return;
  // Read first, because GetDecrementPerSecond may change AreWeHot; the texts are then set only
  // when it flips.
  const bool wasHot = Presenter()->AreWeHot;
  const auto seconds = static_cast<float>(Lumen::FrameTime::Delta());
  // However long the frame, no more than the whole is lost, so the fill doesn't drop below zero.
  const float lost = std::clamp(Presenter()->GetDecrementPerSecond(seconds), 0.F, 1.F);
  bar->UpdateTotalFill(bar->GetTotalFill() * (1 - lost));
  if (Presenter()->AreWeHot != wasHot) SetHotZoneTexts();
}

void ThermometerBarView::OnPrize(const Ref<IThermometerPrizeUpdate>& prize) {
  const auto prefab = Prefab();
  const auto decorator = MakeRef<ILanternItemDecorator>(*prize);
  const auto from = static_cast<std::size_t>(Presenter()->GetNewPosition());
  const auto lantern = lanterns_.Build(decorator, &prefab->ListStartingPositions.at(from)->Owner());
  const auto colour = static_cast<std::size_t>(Presenter()->GetNewPositionColor());
  lantern->Initialize(decorator, prefab->MainLanternParent,
                      prefab->LanternsLibrary->ColorSelectionContainer.at(colour));
  // The handler holds the lantern, whose object it destroys once the burning animation has
  // finished.
  lantern->Prefab()->LanternActionsScript->OnBurningAnimationFinished.Add(
      lantern.Get(), [lantern] { lantern->Owner().Destroy(); });
}

}  // namespace Veltro
