#pragma once

#include "app/clubs/ComponentBuilder.h"
#include "app/competitions/views/HallOfFamePresenter.h"
#include "app/holders/Prefabs.h"
#include "app/holders/Views.h"
#include "framework/mvp/ViewBehaviour.h"

namespace Veltro {

class HallOfFameItemPresenter final : public PresenterBehaviour {};

// The hall fills what it shows.
class HallOfFameItemView final
    : public ViewBehaviour<HallOfFameItemPresenter, Prefabs::HallOfFameItemProperties> {
 public:
  Ref<IHallOfFameItemDecorator> Decorator;

  using Base::Initialize;
  void Initialize(const Ref<IHallOfFameItemDecorator>& decorator) { Decorator = decorator; }
};

// A podium for the first three, and a list of the others.
class HallOfFameView final : public ViewBehaviour<HallOfFamePresenter, Prefabs::Views::HallOfFameProperties> {
 public:
  void Initialize() override;
  void OnEnterState() override;

 private:
  void OnUiEnabledChanged(bool enabled);
  void OnTopContributorsLoaded();
  Lumen::Handle<Prefabs::HallOfFameItemProperties> PlaceOf(const Ref<IHallOfFameItemDecorator>& item,
                                                           std::size_t index);
  void Show(const Ref<IHallOfFameItemDecorator>& item, const Prefabs::HallOfFameItemProperties& place);

  ComponentBuilder<HallOfFameItemView, IHallOfFameItemDecorator> rows_;
};

}  // namespace Veltro
