/*
 * Turns the player's experience into a level with a share of the way to the next, and animates a
 * bar to match. The presenter measures each change and raises one of four events, or none if
 * nothing differs. The view sends all four into Change, which starts a tween for a gain and
 * redraws at once otherwise. While a tween runs, the latest change waits in pendingUpdate_ until
 * Finish plays it.
 */
#include "app/economy/topbar/ExperienceScreen.h"

#include <algorithm>
#include <array>

#include "app/economy/ILevelModel.h"
#include "app/economy/IUserModel.h"
#include "base/Classes.h"
#include "framework/ui/animation/WidgetAnimations.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/motion/Tween.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::TopBar::ExperienceProperties, (PrefabBehaviour),
         (Fill, GlowFill, Text, LevelUpAnimation, LevelProgressAnimation))
DESCRIBE(ExperiencePresenter, (PresenterBehaviour), ())
DESCRIBE(ExperienceView, (ExperienceView::Base), ())

namespace {

constexpr double FillTime = 1;
// Stands for a player without experience data.
constexpr UserExperience FirstExperience{.Level = 1, .Percentage = 0};

// The view needs no separate handlers, because Change compares the levels itself.
std::array<Event<UserExperience>*, 4> ChangesOf(ExperiencePresenter& presenter) {
  return {&presenter.LevelIncreased, &presenter.LevelDecreased, &presenter.XPIncreased,
          &presenter.XPDecreased};
}

}  // namespace

// ---- What the player has reached

void ExperiencePresenter::Initialize() {
  auto& experience = Get<IUserModel>()->UserExperience();
  // Measured before listening, so the first change has a state to be compared with.
  currentExperience_ = Measure(experience.Value());
  experience.OnChange.Add(this, &ExperiencePresenter::OnExperienceChanged);
}

UserExperience ExperiencePresenter::Measure(const Ref<IPlayerExperience>& experience) {
  if (!experience) return FirstExperience;
  const auto levels = Get<ILevelModel>();
  const auto level = levels->TryGetLevel(experience->Level);
  // The level is widened before one is added, so the highest value cannot overflow.
  const auto next = levels->TryGetLevel(std::int64_t{experience->Level} + 1);
  // The bar is full when there is no next level to head for, and also when the level itself is
  // unknown.
  if (!level || !next) return {experience->Level, 1};
  const auto start = static_cast<double>(level->Xp);
  const double length = static_cast<double>(next->Xp) - start;
  // If a level starts at 200 and the next at 600, 300 points give 100 / 400 = 0.25. Two levels
  // with the same start would divide by zero, so they count as 0.
  const double part = length == 0 ? 0 : (static_cast<double>(experience->Xp) - start) / length;
  // Points outside the level's range must not push the bar past its ends.
  return {experience->Level, static_cast<float>(std::clamp(part, 0.0, 1.0))};
}

void ExperiencePresenter::OnExperienceChanged(const Ref<IPlayerExperience>& experience) {
  const UserExperience now = Measure(experience);
  const UserExperience before = std::exchange(currentExperience_, now);
  if (before.HasLevelChanged(now)) {
    (before.HasLevelIncreased(now) ? LevelIncreased : LevelDecreased).Raise(now);
  } else if (before.HasPercentageChanged(now)) {
    (before.IsLessThan(now) ? XPIncreased : XPDecreased).Raise(now);
  }
}

// ---- The bar

void ExperienceView::Initialize() {
  for (auto* change : ChangesOf(*Presenter())) change->Add(this, &ExperienceView::Change);
  showing_ = Presenter()->CurrentExperience();
  ShowLevel();
  Fill(showing_.Percentage);
  Prefab()->GlowFill->Owner().SetActive(false);
}

void ExperienceView::Change(const UserExperience& experience) {
  if (isTweening_) {
    // Only the latest change is kept, so those in between are never shown.
    pendingUpdate_ = experience;
    return;
  }
  // The new state is stored before the bar moves, but the label keeps the old level until
  // BeginNewLevel.
  const UserExperience before = std::exchange(showing_, experience);
  if (before.HasLevelIncreased(experience)) {
    // A new level takes two runs: from 0.8 of level 3 to 0.3 of level 4, the bar fills from 0.8 to
    // 1, then from 0 to 0.3. A gain of several levels takes the same two runs.
    FillTo(1, &ExperienceView::BeginNewLevel);
  } else if (!before.HasLevelChanged(experience) && before.IsLessThan(experience)) {
    FillTo(experience.Percentage, &ExperienceView::Finish);
  } else {
    ShowLevel();
    Fill(experience.Percentage);
  }
}

void ExperienceView::FillTo(float amount, void (ExperienceView::*then)()) {
  // Stays set through both runs of a new level, so a change between them waits as well.
  isTweening_ = true;
  Prefab()->GlowFill->Owner().SetActive(true);
  Lumen::Tween::Make(this, Prefab()->Fill->FillAmount(), amount, FillTime, &ExperienceView::Fill)
      ->Then(this, then)
      ->Start();
}

// The glow runs along with the end of the bar.
void ExperienceView::Fill(float amount) {
  Prefab()->Fill->SetFillAmount(amount);
  const Lumen::Rect bar = Prefab()->Fill->Owner().Rectangle().Rect();
  auto& glow = Prefab()->GlowFill->Owner().Rectangle();
  Lumen::Vector3 place = glow.LocalPosition();
  // With a left edge at -100 and a width of 200, an amount of 0.25 puts the glow at -50. Its other
  // coordinates stay as they are.
  place.X = bar.X + bar.Width * amount;
  glow.SetLocalPosition(place);
}

void ExperienceView::ShowLevel() {
  Prefab()->Text->SetText(Translate(TranslationKeys::COMPONENT_EXPERIENCE_LEVEL, showing_.Level));
}

void ExperienceView::BeginNewLevel() {
  ShowLevel();
  // FillTo starts from the present amount, so without this the bar would run backwards from full.
  Fill(0);
  FillTo(showing_.Percentage, &ExperienceView::Finish);
  Prefab()->LevelUpAnimation->PlayAnimation(LevelUpAnimationState::LevelUp);
}

void ExperienceView::Finish() {
  // Must be cleared before Change is called, or the waiting update would be put back in the queue
  // with no tween left to fetch it.
  isTweening_ = false;
  Prefab()->GlowFill->Owner().SetActive(false);
  if (const auto next = std::exchange(pendingUpdate_, std::nullopt)) Change(*next);
}

}  // namespace Veltro
