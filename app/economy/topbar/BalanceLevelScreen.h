#pragma once

#include "app/holders/ComponentsBalanceLevel.h"
#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/ViewBehaviour.h"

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
