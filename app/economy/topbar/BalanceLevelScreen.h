#pragma once

#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"
#include "games/assets/Libraries.h"
#include "lumen/ui/Image.h"
#include "lumen/ui/RectTransform.h"

namespace Veltro::Prefabs::Components::BalanceLevel {

class BalanceLevelProperties : public PrefabBehaviour {
 public:
  Lumen::Handle<Lumen::Image> Image;
  Lumen::Handle<Lumen::Object> DefaultImage;
  Lumen::Handle<Lumen::RectTransform> ImageTransform, BackgroundTransform;
  Ref<Veltro::BalanceLevelIconLibrary> BalanceLevelIconLibrary;
};

}  // namespace Veltro::Prefabs::Components::BalanceLevel

namespace Veltro {

class BalanceLevelPresenter final : public PresenterBehaviour {
 public:
  void Initialize() override;
  IBindableProperty<std::int32_t>& BalanceLevelIconId();
};

// The badge beside the balance. Without a picture for the player's band, the default one stands in its place.
class BalanceLevelView final
    : public ViewBehaviour<BalanceLevelPresenter, Prefabs::Components::BalanceLevel::BalanceLevelProperties> {
 public:
  void Initialize() override;

 private:
  void ShowBadge(std::int32_t iconId);
};

}  // namespace Veltro
