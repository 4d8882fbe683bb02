/*
 * Shows the badge of the player's balance band, or a default image if there is none. The presenter
 * sets the model going and hands on its id; the view listens to that id, and ShowBadge switches
 * between the two pictures.
 */
#include "app/economy/topbar/BalanceLevelScreen.h"

#include "app/economy/IBalanceLevelModel.h"
#include "base/Classes.h"

namespace Veltro {

DESCRIBE(Prefabs::Components::BalanceLevel::BalanceLevelProperties, (PrefabBehaviour),
         (Image, DefaultImage, ImageTransform, BackgroundTransform, BalanceLevelIconLibrary))
DESCRIBE(BalanceLevelPresenter, (PresenterBehaviour), ())
DESCRIBE(BalanceLevelView, (BalanceLevelView::Base), ())

namespace {

void SetWidth(Lumen::RectTransform& rectangle, float width) {
  rectangle.SetSize({width, rectangle.Rect().Height});
}

}  // namespace

// If the bands are not loaded yet, this call makes the model set the id once they arrive.
void BalanceLevelPresenter::Initialize() { Get<IBalanceLevelModel>()->InitializeBalanceLevels(); }

IBindableProperty<std::int32_t>& BalanceLevelPresenter::BalanceLevelIconId() {
  return Get<IBalanceLevelModel>()->BalanceLevelIconId();
}

void BalanceLevelView::Initialize() {
  Presenter()->BalanceLevelIconId().AddListenerAndCallIt(this, &BalanceLevelView::ShowBadge);
}

void BalanceLevelView::ShowBadge(std::int32_t iconId) {
  Log::Debug(this, "{0}", iconId);
  const auto& library = Prefab()->BalanceLevelIconLibrary;
  // A negative id means no level and is not looked up. A missing library has the same result.
  const auto icon = library && iconId >= 0 ? library->GetIcon(iconId) : nullptr;
  Prefab()->DefaultImage->SetActive(!icon);
  // This may switch off the view's own object. The listener stays connected, so a later id can
  // switch it on again.
  Owner().SetActive(static_cast<bool>(icon));
  if (!icon) return;
  Prefab()->Image->SetSprite(icon);
  SetWidth(*Prefab()->ImageTransform, library->GetIconWidth(iconId));
  SetWidth(*Prefab()->BackgroundTransform, library->GetBackgroundGlowWidth(iconId));
}

}  // namespace Veltro
