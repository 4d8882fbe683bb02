#pragma once

#include <vector>

#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "framework/statemachine/Trigger.h"
#include "games/catalogue/GameTile.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/ui/Button.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/Label.h"

namespace Veltro::Prefabs::Components {

class TabProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Selection;
  Lumen::Handle<Lumen::Label> Text;
  Lumen::Handle<Lumen::Button> Button;
};

class AllTabsProperties : public PrefabBehaviour {
 public:
  Ref<Lumen::Sprite> ActiveTabImage, InactiveTabImage;
  Lumen::Handle<TabProperties> Featured, Jackpots, All, HighRoller;
  std::vector<Lumen::Handle<TabProperties>> Tabs;
};

}  // namespace Veltro::Prefabs::Components

namespace Veltro::Prefabs::Popups {

class CategoryChangerProperties : public PrefabBehaviour {};

}  // namespace Veltro::Prefabs::Popups

namespace Veltro {

namespace Framework {

class CategoriesPresenter : public PresenterBehaviour {
 public:
  IBindableProperty<Ref<ICategory>>& CurrentCategory();
  IBindableProperty<bool>& UIEnabled();
  virtual void TriggerChangeCategory(GameCategory category);
};

}  // namespace Framework

namespace Norvik {

// Leaves the change to a state of its own, so that a transition can hide it.
class CategoriesPresenter final : public Framework::CategoriesPresenter {
 public:
  Trigger<GameCategory> ChangeCategory;

  void TriggerChangeCategory(GameCategory category) override;
  std::vector<Ref<IGameConfiguration>> HighRollerGames();
  bool IsHighRollerRoomConfiguredCorrectly();  // it has games, and they play for the same jackpot
};

}  // namespace Norvik

// The tabs below the games.
class CategoriesView final
    : public ViewBehaviour<Norvik::CategoriesPresenter, Prefabs::Components::AllTabsProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void EnableTabs(bool enabled);
  void ShowCurrent(const Ref<ICategory>& current);
};

// Opens the category that it is given, or else the one that was open last, and leaves at once.
class CategoryChangerPresenter final : public PresenterBehaviour,
                                       public IStateComponentWithPayload<GameCategory>,
                                       public IStateComponentWithStartState {
 public:
  Trigger<> FeatureCategorySet;
  Trigger<> HighRollerCategorySet;

  void SetPayload(const GameCategory& category) override { category_ = category; }
  void OnStartState() override;

 private:
  GameCategory category_ = GameCategory::Unknown;
};

class CategoryChangerView final
    : public ViewBehaviour<CategoryChangerPresenter, Prefabs::Popups::CategoryChangerProperties> {};

}  // namespace Veltro
