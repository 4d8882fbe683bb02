#pragma once

#include <optional>

#include "app/economy/UserExperience.h"
#include "contracts/player/Player.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/ui/animation/AnimationBehaviour.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components::TopBar {

class ExperienceProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Fill, GlowFill;
  Lumen::Handle<Lumen::Label> Text;
  Lumen::Handle<AnimationBehaviour> LevelUpAnimation, LevelProgressAnimation;
};

}  // namespace Veltro::Prefabs::Components::TopBar

namespace Veltro {

// Where the player stands. Before anything is known of her, that is the beginning of the first level.
class ExperiencePresenter final : public PresenterBehaviour {
 public:
  Event<UserExperience> LevelIncreased;
  Event<UserExperience> LevelDecreased;
  Event<UserExperience> XPIncreased;  // within the level, as the next
  Event<UserExperience> XPDecreased;

  void Initialize() override;
  const UserExperience& CurrentExperience() const { return currentExperience_; }

 private:
  UserExperience Measure(const Ref<IPlayerExperience>& experience);
  void OnExperienceChanged(const Ref<IPlayerExperience>& experience);

  UserExperience currentExperience_;
};

// The level's number, and a bar that fills on the way to the next one. What comes while it moves waits; of
// several changes only the newest.
class ExperienceView final
    : public ViewBehaviour<ExperiencePresenter, Prefabs::Components::TopBar::ExperienceProperties> {
 public:
  void Initialize() override;

 private:
  void Change(const UserExperience& experience);
  void FillTo(float amount, void (ExperienceView::*then)());
  void Fill(float amount);
  void ShowLevel();
  void BeginNewLevel();
  void Finish();

  UserExperience showing_;  // or moving to
  std::optional<UserExperience> pendingUpdate_;
  bool isTweening_ = false;
};

}  // namespace Veltro
