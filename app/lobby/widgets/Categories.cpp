/*
 * Offers the lobby's categories as tabs and carries out the change between them. A click goes to
 * the Norvik presenter, which drops requests for the open category, logs the others that the model
 * knows and fires ChangeCategory. The change itself is the work of CategoryChangerPresenter, which
 * sets the category in the game model and then fires the trigger that leads on. The model's change
 * event reaches CategoriesView, which swaps the tab pictures.
 */
#include "app/lobby/widgets/Categories.h"

#include <algorithm>
#include <optional>

#include "bridges/analytics/IAnalyticsModel.h"
#include "framework/app/IApplicationModel.h"
#include "games/catalogue/IGameModel.h"
#include "games/locale/TranslationKeys.h"
#include "lumen/scene/Frames.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::TabProperties, (PrefabBehaviour), (Selection, Text, Button))
DESCRIBE(Prefabs::Components::AllTabsProperties, (PrefabBehaviour),
         (ActiveTabImage, InactiveTabImage, Featured, Jackpots, All, HighRoller, Tabs))
DESCRIBE(Prefabs::Popups::CategoryChangerProperties, (PrefabBehaviour), ())

namespace Framework {

DESCRIBE(CategoriesPresenter, (PresenterBehaviour), ())

IBindableProperty<Ref<ICategory>>& CategoriesPresenter::CurrentCategory() {
  return Get<IGameModel>()->CurrentCategory();
}
IBindableProperty<bool>& CategoriesPresenter::UIEnabled() { return Get<IApplicationModel>()->UIEnabled(); }

void CategoriesPresenter::TriggerChangeCategory(GameCategory category) {
  // Changes the category at once. The Norvik presenter overrides this and fires a trigger instead.
  Get<IGameModel>()->ChangeCurrentCategory(category);
}

}  // namespace Framework

namespace Norvik {
namespace {

// Missing and empty lists both give nothing, so callers needn't tell them apart. For {7, 8} the
// result is 7.
std::optional<std::int32_t> FirstJackpot(const Ref<IGameConfiguration>& game) {
  const auto& ids = game->JackpotTemplateIds;
  return ids && !ids->empty() ? std::optional(ids->front()) : std::nullopt;
}

}  // namespace

DESCRIBE(CategoriesPresenter, (Framework::CategoriesPresenter), (ChangeCategory))

void CategoriesPresenter::TriggerChangeCategory(GameCategory category) {
  const auto& current = CurrentCategory().Value();
  // Before any category is open, current is null and every request passes.
  if (current && current->Name == category) return;
  const std::int32_t position = Get<IGameModel>()->GetCategoryIndex(category);
  // The model gives a negative position for a category that it doesn't have. Such a request isn't
  // logged but is still fired.
  if (position >= 0) Get<Framework::Analytics::IAnalyticsModel>()->LogCategorySelected(position);
  ChangeCategory.Fire(category);
}

std::vector<Ref<IGameConfiguration>> CategoriesPresenter::HighRollerGames() {
  std::vector<Ref<IGameConfiguration>> games;
  const auto room = Get<IGameModel>()->GetCategory(GameCategory::HighRollerRoom);
  if (!room) return games;
  for (const auto& tile : *room->Tiles) {
    // Tiles that aren't games are left out and have no part in the comparison of jackpots.
    if (const auto game = dynamic_pointer_cast<IGameTile>(tile)) games.push_back(game->Game);
  }
  return games;
}

bool CategoriesPresenter::IsHighRollerRoomConfiguredCorrectly() {
  const auto games = HighRollerGames();
  // The first game sets the jackpot that the others have to match. Lists of {7, 8} and {7} agree
  // on 7, while {7} and {8, 7} differ, as only the first entry counts.
  const auto jackpot = games.empty() ? std::nullopt : FirstJackpot(games.front());
  // The check on jackpot itself is needed because all_of is true for an empty list, and also where
  // no game has a jackpot.
  return jackpot &&
         std::ranges::all_of(games, [&](const auto& game) { return FirstJackpot(game) == jackpot; });
}

}  // namespace Norvik

// ---- Tabs

namespace {

using AllTabs = Prefabs::Components::AllTabsProperties;

// Ties a tab to its category. The tab is a pointer to member, so that one constant table serves
// whichever template instance is at hand.
struct CategoryTab {
  Lumen::Handle<Prefabs::Components::TabProperties> AllTabs::*Tab;
  GameCategory Category;
  std::optional<TranslationKeys> Name;  // none: it keeps its designed look
};

// Initialize, OnEnterState and ShowCurrent all walk this table. The last entry has no name, so its
// text and picture are left alone, but its clicks are handled like the others.
constexpr CategoryTab categoryTabs[] = {
    {&AllTabs::Featured, GameCategory::Featured, TranslationKeys::COMPONENT_CATEGORIES_FEATURED},
    {&AllTabs::Jackpots, GameCategory::Jackpots, TranslationKeys::COMPONENT_CATEGORIES_JACKPOTS},
    {&AllTabs::All, GameCategory::Default, TranslationKeys::COMPONENT_CATEGORIES_ALL},
    {&AllTabs::HighRoller, GameCategory::HighRollerRoom, {}}};

}  // namespace

DESCRIBE(CategoriesView, (CategoriesView::Base), ())

void CategoriesView::Initialize() {
  AllTabs& tabs = *Prefab();
  for (const auto& [tab, category, name] : categoryTabs) {
    if (name) (tabs.*tab)->Text->SetText(Translate(*name));
  }
  // This is decided once, so the catalogue has to be in the model before the view is initialized.
  tabs.HighRoller->Owner().SetActive(Presenter()->IsHighRollerRoomConfiguredCorrectly());
  Presenter()->UIEnabled().AddListenerAndCallIt(this, &CategoriesView::EnableTabs);
  Presenter()->CurrentCategory().OnChange.Add(this, &CategoriesView::ShowCurrent);
  // OnChange reports later changes only, so the category that is already open has to be shown by
  // hand. UIEnabled needs no such call, as its listener is called while it is added.
  ShowCurrent(Presenter()->CurrentCategory().Value());
}

void CategoriesView::OnEnterState() {
  AllTabs& tabs = *Prefab();
  // The handlers are bound to Entered(), so they last only until the state is left. Each gets its
  // own copy of the category.
  for (const CategoryTab& one : categoryTabs) {
    (tabs.*one.Tab)->Button->Clicked.Add(Entered(), [this, category = one.Category] {
      Presenter()->TriggerChangeCategory(category);
    });
  }
}

void CategoriesView::EnableTabs(bool enabled) {
  // Goes through the template's own list and not the table above, so a tab has to be in Tabs to be
  // switched on and off.
  for (const auto& tab : Prefab()->Tabs) tab->Button->SetInteractable(enabled);
}

void CategoriesView::ShowCurrent(const Ref<ICategory>& current) {
  AllTabs& tabs = *Prefab();
  for (const auto& [tab, category, name] : categoryTabs) {
    // Without a current category no tab counts as open, and those with a name get the inactive
    // picture.
    const bool isOpen = current && current->Name == category;
    if (name) (tabs.*tab)->Selection->SetSprite(isOpen ? tabs.ActiveTabImage : tabs.InactiveTabImage);
  }
}

// ---- Changing it

DESCRIBE(CategoryChangerPresenter, (PresenterBehaviour), (FeatureCategorySet, HighRollerCategorySet))
DESCRIBE(CategoryChangerView, (CategoryChangerView::Base), ())

void CategoryChangerPresenter::OnStartState() {
  const auto games = Get<IGameModel>();
  const auto& current = games->CurrentCategory().Value();
  // Unknown means that no category was given, and the open one is kept. If none is open either,
  // the next line falls back to Featured.
  if (category_ == GameCategory::Unknown && current) category_ = current->Name;
  if (category_ == GameCategory::Unknown) category_ = GameCategory::Featured;
  // Whatever a tile makes of it, this state has to be left.
  Lumen::Frames::Attempt(this, [&] { games->ChangeCurrentCategory(category_); });
  // The triggers fire after the change, so their listeners already find the new category in the
  // model. Three of the categories share one trigger, and only the room for high rollers has its
  // own.
  switch (category_) {
    case GameCategory::Default:
    case GameCategory::Jackpots:
    case GameCategory::Featured:
      return FeatureCategorySet.Fire();
    case GameCategory::HighRollerRoom:
      return HighRollerCategorySet.Fire();
    case GameCategory::Unknown:
      break;
  }
  // Unknown has been replaced above, so what gets here is a value outside the cases, such as 9.
  throw InvalidOperationException("Unknown Category Set");
}

}  // namespace Veltro
